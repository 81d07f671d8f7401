/*
 * Shows the steps of a statement as unfolding entries and lets somebody add, change, move and
 * remove them. The list belongs to the parent: each change builds a new array and passes it to
 * onChange. Only the places of the open and the newly added step are kept here, as indexes, so a
 * change that shifts the steps has to adjust the open place as well.
 */
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { RecordEntry } from '@/ui/RecordEntry'
import type { WorkStep } from '../methodStatementRecords'
import { inOrder, moved, newWorkStep } from '../workSteps'
import { type NamedFactor, StepContext } from './StepContext'
import { StepFields } from './StepFields'
import styles from './statement.module.css'

interface EditableStepsProps {
  steps: readonly WorkStep[]
  factors: NamedFactor[]
  onChange: (steps: WorkStep[]) => void
}

/** The steps as a list in which one at a time unfolds to be changed. */
export function EditableSteps({ steps, factors, onChange }: EditableStepsProps) {
  const { t } = useTranslation('methodStatements')
  // Starts at the first step without a description, so a blank one is ready to be filled in. If
  // there is none, findIndex gives -1, which matches no place and leaves all folded.
  const [open, setOpen] = useState(() => steps.findIndex(({ description }) => description === ''))
  const [added, setAdded] = useState(-1)

  function handleAdd() {
    // The old length serves as the index of the new step: with three steps, the added one gets
    // number 4 and sits at place 3, which is then opened and marked as new.
    onChange([...steps, newWorkStep(steps.length + 1)])
    setOpen(steps.length)
    setAdded(steps.length)
  }

  function handleMove(from: number, to: number) {
    // The open place follows the step to its new position; otherwise its neighbour would unfold
    // instead.
    onChange(moved(steps, from, to))
    setOpen(to)
  }

  function handleRemove(place: number) {
    // toSpliced returns a copy, so the parent's array stays untouched. Everything is folded
    // afterwards, because the removed place now belongs to the step that followed it.
    onChange(inOrder(steps.toSpliced(place, 1)))
    setOpen(-1)
  }

  return (
    <>
      {steps.length > 0 && (
        <div className={styles.list}>
          {steps.map((step, place) => (
            <RecordEntry
              // A step that was never saved has no id, and its place changes.
              key={place}
              title={
                <>
                  {place + 1}. <bdi>{step.description}</bdi>
                </>
              }
              details={<StepContext step={step} factors={factors} />}
              isOpen={place === open}
              onToggle={() => setOpen(place === open ? -1 : place)}
            >
              <StepFields
                step={step}
                place={place}
                factors={factors}
                isLast={place === steps.length - 1}
                isNew={place === added}
                onChange={(changes) => onChange(steps.with(place, { ...step, ...changes }))}
                onMove={(to) => handleMove(place, to)}
                onRemove={() => handleRemove(place)}
              />
            </RecordEntry>
          ))}
        </div>
      )}
      <ButtonRow>
        <Button variant="ghost" onClick={handleAdd}>
          <Plus size={16} aria-hidden />
          {t('addStepAction')}
        </Button>
      </ButtonRow>
    </>
  )
}
