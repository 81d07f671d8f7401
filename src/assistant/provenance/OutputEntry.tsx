/*
 * Shows one AI output as an entry: a line with its badge, type, provider and model, an excerpt,
 * and a note that calls it a suggestion and names who reviewed it. The entry opens nothing itself.
 * Its button calls onOpen, and once the parent passes children they take the place of the button.
 */
import type { ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { codeText } from '@/core/codeText'
import { formatMoment } from '@/core/formatMoment'
import { TranslatedText } from '@/core/TranslatedText'
import { Button } from '@/ui/Button'
import { DotLine } from '@/ui/DotLine'
import { Note } from '@/ui/Note'
import { StatusBadge } from '@/ui/StatusBadge'
import type { AiOutputRecord } from '../aiProvenanceService'
import { AI_PROVIDER_LABELS } from '@/integrations/aiProviders'
import styles from './OutputEntry.module.css'

interface OutputEntryProps {
  output: AiOutputRecord
  isOpening: boolean
  /**
   * The button stays while children is null or undefined. A child of false would remove it and
   * show nothing in its place.
   */
  onOpen: () => void
  /** What it was based on, once that was opened. */
  children?: ReactNode
}

function Badge({ output: { reviewDecision, safetyCritical } }: Pick<OutputEntryProps, 'output'>) {
  const { t } = useTranslation('aiProvenance')
  // A decision outweighs safetyCritical: once somebody has decided, the entry no longer asks for a
  // review. Only REJECTED has its own colour, so EDITED looks VALID and differs by its text.
  if (reviewDecision) {
    return (
      <StatusBadge status={reviewDecision === 'REJECTED' ? 'REJECTED' : 'VALID'}>
        {t(`decision.${reviewDecision}`)}
      </StatusBadge>
    )
  }
  // Without a decision, a safety-critical output is shown as waiting for review, and the rest as
  // not critical.
  return safetyCritical ? (
    <StatusBadge status="PENDING">{t('needsReview')}</StatusBadge>
  ) : (
    <StatusBadge status="NA">{t('notCritical')}</StatusBadge>
  )
}

/** Something that an AI model wrote, with who asked for it and who answers for it. */
export function OutputEntry({ output, isOpening, onOpen, children }: OutputEntryProps) {
  const { t, i18n } = useTranslation('aiProvenance')
  const moment = (at: string | null | undefined) => formatMoment(at, i18n.language, 'short')
  // A provider without an entry in AI_PROVIDER_LABELS is shown by its code. The reviewer's name
  // and note are read only once there is a decision, and a missing name leaves a gap in the
  // sentence.
  const { provider, model, riskAssessmentId, reviewerName, reviewNote } = output
  const name = codeText('aiProvenance', 'type', output.responseType)
  return (
    <article className={styles.entry} aria-label={name}>
      <p>
        <DotLine>
          <Badge output={output} />
          <b>{name}</b>
          {`${AI_PROVIDER_LABELS[provider] ?? provider} / ${model}`}
          {codeText('aiProvenance', 'validation', output.validationStatus)}
          {t('sources', { count: output.sourceCount })}
          {output.requestedByName}
          {moment(output.createdAt)}
          {riskAssessmentId && <Link to={`/risk-assessments/${riskAssessmentId}`}>{t('openRa')}</Link>}
        </DotLine>
      </p>
      <TranslatedText as="div" text={output.excerpt} />
      <Note>
        <DotLine>
          <>
            {t('label')}: <b>{t('aiSuggestion')}</b>
          </>
          {t('noAuthority')}
          {output.promptVersion}
          {output.reviewDecision && (
            <>
              {t('reviewedBy', { name: reviewerName ?? '', at: moment(output.reviewedAt) })}
              {reviewNote && `: ${reviewNote}`}
            </>
          )}
        </DotLine>
      </Note>
      {children ?? (
        <Button size="sm" variant="ghost" loading={isOpening} onClick={onOpen}>
          {t('openSources')}
        </Button>
      )}
    </article>
  )
}
