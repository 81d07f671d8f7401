/*
 * Edits one work step: its texts, activities, context factors and place in the order. The step
 * belongs to the caller, so edits go out through `onChange` as partial changes, and moving or
 * removing it is only requested. On each render the texts typed so far are matched against the
 * factors, and the matches appear as buttons that put a factor on the step through the same toggle
 * as the full list.
 */
import { ArrowDown, ArrowUp, Trash2 } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { suggestFactors } from '../factorSuggest'
import { ACTIVITY_KEYS, type SafetyActivityKey } from '@/work/activities'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Chips } from '@/ui/Chips'
import { Fold } from '@/ui/Fold'
import { FormGrid } from '@/ui/FormGrid'
import { goAlong } from '@/ui/goAlong'
import { IconButton } from '@/ui/IconButton'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import type { WorkStep } from '../methodStatementRecords'
import { toggled } from '@/ui/toggled'
import type { StepProps } from './StepContext'
import styles from './statement.module.css'

interface StepFieldsProps extends StepProps {
  /**
   * Passed in because the component knows its own place but not how many steps there are.
   */
  isLast: boolean
  /** It was added just now, to be written at once. */
  isNew: boolean
  onChange: (changes: Partial<WorkStep>) => void
  /**
   * Takes the target place, counted from 0, not a distance.
   */
  onMove: (to: number) => void
  onRemove: () => void
}

export function StepFields({
  step,
  place,
  factors,
  isLast,
  isNew,
  onChange,
  onMove,
  onRemove,
}: StepFieldsProps) {
  const { t } = useTranslation('methodStatements')
  const { description, equipment, notes, activityKeys, contextFactors } = step
  // Description, equipment and notes are searched as one text, and `filter(Boolean)` leaves out
  // the empty ones. The location takes no part. The keys already on the step go along as the third
  // argument.
  const suggested = suggestFactors(
    [description, equipment, notes].filter(Boolean).join(' '),
    factors,
    contextFactors,
  )
  // The place is part of the input name, so that steps on one page do not share names: the
  // equipment of the third step is `step2-equipment`. A missing value becomes an empty string,
  // which keeps the input controlled.
  const field = (name: 'description' | 'equipment' | 'location' | 'notes') => ({
    name: `step${place}-${name}`,
    value: step[name] ?? '',
    onChange: ({ target }: { target: { value: string } }) => onChange({ [name]: target.value }),
  })
  // Sends the whole new list of keys, not the one key, and serves both the suggestion buttons and
  // the chips.
  const toggleFactor = (key: string) => onChange({ contextFactors: toggled(contextFactors, key) })

  // The name on a suggestion button is looked up with `!`, so `suggestFactors` must return only
  // keys found in `factors`; any other would throw here. The first step cannot move up, which
  // keeps -1 from being requested, and `isLast` does the same at the other end.
  return (
    <>
      <Textarea {...field('description')} label={t('stepDescriptionLabel')} rows={2} autoFocus={isNew} />
      {suggested.length > 0 && (
        <div className={styles.suggested}>
          {t('suggestedLabel')}:
          {suggested.map(({ key, matched }) => (
            <Button
              key={key}
              size="sm"
              variant="ghost"
              title={matched.join('، ')}
              onClick={() => toggleFactor(key)}
            >
              + {factors.find((factor) => factor.key === key)!.name}
            </Button>
          ))}
        </div>
      )}
      <div>
        <p className={styles.caption}>{t('stepContextLabel')}</p>
        <Chips
          name={`step${place}-activity`}
          label={t('stepContextLabel')}
          options={ACTIVITY_KEYS.map((value) => ({ value, label: codeText('policies', 'activity', value) }))}
          chosen={activityKeys}
          onToggle={(key) => onChange({ activityKeys: toggled(activityKeys, key as SafetyActivityKey) })}
        />
      </div>
      <div>
        <p className={styles.caption}>{t('stepFactorsLabel')}</p>
        <Fold title={`${t('allFactorsLabel')} (${contextFactors.length})`}>
          <Chips
            name={`step${place}-factor`}
            label={t('allFactorsLabel')}
            options={factors.map(({ key, name, sourceTitle }) => ({
              value: key,
              label: name,
              title: sourceTitle,
            }))}
            chosen={contextFactors}
            onToggle={toggleFactor}
          />
        </Fold>
      </div>
      <FormGrid columns={3}>
        <TextField {...field('equipment')} label={t('stepEquipmentLabel')} />
        <TextField {...field('location')} label={t('stepLocationLabel')} />
        <TextField {...field('notes')} label={t('stepNotesLabel')} />
      </FormGrid>
      <ButtonRow>
        <IconButton
          label={t('moveUp')}
          disabled={place === 0}
          onClick={(event) => goAlong(event, () => onMove(place - 1))}
        >
          <ArrowUp size={18} aria-hidden />
        </IconButton>
        <IconButton
          label={t('moveDown')}
          disabled={isLast}
          onClick={(event) => goAlong(event, () => onMove(place + 1))}
        >
          <ArrowDown size={18} aria-hidden />
        </IconButton>
        <IconButton label={t('removeStep')} onClick={onRemove}>
          <Trash2 size={18} aria-hidden />
        </IconButton>
      </ButtonRow>
    </>
  )
}
