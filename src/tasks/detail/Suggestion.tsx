/*
 * Shows one suggested requirement with its rationale and status, and sends an acceptance or
 * rejection to the repository. The component does not change the status itself: onDecided runs
 * after the decision, and a new status arrives through the suggestion prop, which removes the
 * buttons. Busy state and error come from a useAction of its own, so they concern this suggestion
 * alone.
 */
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { ErrorMessage } from '@/core/ErrorMessage'
import { textIn } from '@/core/translations'
import { TranslatedText } from '@/core/TranslatedText'
import { useAction } from '@/core/useAction'
import { Button } from '@/ui/Button'
import { StatusBadge } from '@/ui/StatusBadge'
import { taskRepository, type RequirementDecision, type RequirementSuggestion } from '../taskRepository'
import styles from './detail.module.css'

interface SuggestionProps {
  suggestion: RequirementSuggestion
  canDecide: boolean
  onDecided: () => Promise<void>
}

/** One requirement that may apply, and the decision on it. Others can be decided meanwhile. */
export function Suggestion({ suggestion, canDecide, onDecided }: SuggestionProps) {
  const { t, i18n } = useTranslation(['tasks', 'references'])
  const { run, busy, error } = useAction()
  const { id, status, aiRationale, requirement } = suggestion
  // The requirement can be absent. Optional chaining then yields undefined for both titles, and
  // the small line above shows a dash for the issuer.
  const title = textIn(i18n.language, requirement?.title, requirement?.titleAr)
  // The decision also names the action. Both buttons test only whether busy is null, so while
  // ACCEPTED is under way the reject button shows as loading too, and no opposite decision is
  // offered meanwhile.
  const decide = (decision: RequirementDecision) =>
    run(decision, () => taskRepository.decideRequirement(id, decision), { done: onDecided })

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
        <ErrorMessage>{error}</ErrorMessage>
      </div>
      <div className={styles.decision}>
        <StatusBadge status={status}>{codeText('tasks', 'suggestionStatus', status)}</StatusBadge>
        {canDecide && status === 'AI_SUGGESTED' && (
          <>
            <Button size="sm" loading={busy !== null} onClick={() => decide('ACCEPTED')}>
              {t('acceptAction')}
            </Button>
            <Button size="sm" variant="ghost" loading={busy !== null} onClick={() => decide('REJECTED')}>
              {t('rejectAction')}
            </Button>
          </>
        )}
      </div>
    </div>
  )
}
