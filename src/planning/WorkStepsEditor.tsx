/*
 * Shows the steps of a job, as an editable list or as plain numbered text. Either way the context
 * factors are loaded here and named in the reader's language before they are passed on.
 */
import { useTranslation } from 'react-i18next'
import { textIn } from '@/core/translations'
import { useLoaded } from '@/core/useLoaded'
import type { WorkStep } from './methodStatementRecords'
import { methodStatementRepository } from './methodStatementRepository'
import { EditableSteps } from './methodStatements/EditableSteps'
import { StepText } from './methodStatements/StepText'
import styles from './methodStatements/statement.module.css'

interface WorkStepsEditorProps {
  steps: readonly WorkStep[]
  /** Gets the whole list after every change. */
  onChange?: (steps: WorkStep[]) => void
  canEdit: boolean
}

/** A job step by step, each with what it involves. */
export function WorkStepsEditor({ steps, onChange, canEdit }: WorkStepsEditorProps) {
  const { i18n } = useTranslation(['methodStatements', 'policies'])
  const { value } = useLoaded(() => methodStatementRepository.listContextFactors())
  // Empty until the factors have arrived, so the steps appear without waiting for them.
  const factors = (value ?? []).map((factor) => ({
    ...factor,
    name: textIn(i18n.language, factor.nameEn, factor.nameAr),
  }))
  // Editing takes both the permission and a handler; with canEdit but no onChange the steps are
  // read-only.
  if (canEdit && onChange) return <EditableSteps steps={steps} factors={factors} onChange={onChange} />
  return (
    <ol className={styles.texts}>
      {steps.map((step, place) => (
        <StepText key={step.id ?? place} step={step} place={place} factors={factors} />
      ))}
    </ol>
  )
}
