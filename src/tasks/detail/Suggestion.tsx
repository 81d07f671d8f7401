import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { isArabic } from '@/core/translations'
import { TranslatedText } from '@/core/TranslatedText'
import { Button } from '@/ui/Button'
import { StatusBadge } from '@/ui/StatusBadge'
import type { RequirementDecision, RequirementSuggestion } from '../taskRepository'
import styles from './detail.module.css'

interface SuggestionProps {
  suggestion: RequirementSuggestion
  isBusy: boolean
  onDecide: (decision: RequirementDecision) => void
}

/** One requirement that may apply, and the decision on it. */
export function Suggestion({ suggestion, isBusy, onDecide }: SuggestionProps) {
  const { t, i18n } = useTranslation(['tasks', 'references'])
  const { status, aiRationale, requirement } = suggestion
  const title = (isArabic(i18n.language) && requirement?.titleAr) || requirement?.title
  return (
    <div className={styles.suggestion}>
      <div className={styles.requirement}>
        <div className={styles.small}>
          {requirement && codeText('references', 'type', requirement.referenceType)}
          {' · '}
          {requirement?.issuingOrganization ? <TranslatedText text={requirement.issuingOrganization} /> : '—'}
        </div>
        <TranslatedText as="div" className={styles.sentence} text={title} />
        <TranslatedText as="div" className={styles.rationale} text={aiRationale} />
      </div>
      <div className={styles.decision}>
        <StatusBadge status={status}>{codeText('tasks', 'suggestionStatus', status)}</StatusBadge>
        {status === 'AI_SUGGESTED' && (
          <>
            <Button size="sm" loading={isBusy} onClick={() => onDecide('ACCEPTED')}>
              {t('acceptAction')}
            </Button>
            <Button size="sm" variant="ghost" loading={isBusy} onClick={() => onDecide('REJECTED')}>
              {t('rejectAction')}
            </Button>
          </>
        )}
      </div>
    </div>
  )
}
