/*
 * A form that proposes a written requirement as a rule of the document, tied to one kind of work.
 * The fields live in useFields, and ActionButton sends them through policyService and then clears
 * what was typed.
 */
import { useTranslation } from 'react-i18next'
import { ACTIVITY_KEYS, type SafetyActivityKey } from '@/work/activities'
import { Card } from '@/ui/Card'
import { SelectField } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import styles from '../entries.module.css'
import { policyService } from '@/limits/policyService'
import { ActionButton } from '../rules/ActionButton'

interface ClauseFormProps {
  referenceId: string
}

/** For what a document asks for without a number. */
export function ClauseForm({ referenceId }: ClauseFormProps) {
  const { t } = useTranslation('policies')
  // Serves as the starting values and as the reset after a proposal. The activity is left out, so
  // it stays chosen while several clauses for the same work are entered.
  const empty = { requirementText: '', requirementClause: '' }
  // Holds the activity as a plain string, hence the cast below; its options come from
  // ACTIVITY_KEYS alone.
  const { values, change, field } = useFields({ activity: 'HOT_WORK', ...empty })
  // The clause number may stay empty. The requirement may not, and spaces alone do not count as
  // text.
  return (
    <Card title={t('document.clauseTitle')} note={t('document.clauseSubtitle')}>
      <div className={styles.stack} data-align="end">
        <div className={styles.controls} data-align="end">
          <SelectField
            {...field('activity')}
            label={t('document.activity')}
            options={ACTIVITY_KEYS.map((key) => ({ value: key, label: t(`activity.${key}`) }))}
          />
          <TextField {...field('requirementClause')} label={t('document.clauseRef')} />
        </div>
        <Textarea {...field('requirementText')} rows={2} label={t('document.requirementText')} />
        <ActionButton
          action="propose clause"
          operation={() =>
            policyService.propose({
              referenceId,
              kind: 'CLAUSE',
              activityKey: values.activity as SafetyActivityKey,
              requirementText: values.requirementText,
              clauseRef: values.requirementClause,
              origin: 'MANUAL',
            })
          }
          onDone={() => change(empty)}
          disabled={!values.requirementText.trim()}
        >
          {t('document.propose')}
        </ActionButton>
      </div>
    </Card>
  )
}
