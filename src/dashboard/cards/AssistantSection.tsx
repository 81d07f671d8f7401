import { useTranslation } from 'react-i18next'
import { formatMoment } from '@/core/formatMoment'
import { DotLine } from '@/ui/DotLine'
import { StatusBadge } from '@/ui/StatusBadge'
import { OpenLink } from './OpenLink'
import styles from './sections.module.css'
import type { AIOutputs } from './sectionsService'

export function AssistantSection({ ai }: { ai: AIOutputs }) {
  const { t, i18n } = useTranslation('dashboard')
  return (
    <>
      <p>
        <StatusBadge status="PENDING">{t('sec.aiSuggestion')}</StatusBadge>{' '}
        <StatusBadge status="PENDING">{t('sec.requiresReview')}</StatusBadge>{' '}
        <StatusBadge status="NA">{t('sec.noAuthority')}</StatusBadge>
      </p>
      <p>
        {t('sec.aiAwaiting')}: <b>{ai.awaitingReview}</b>
      </p>
      {ai.latest.map(({ id, at, type, reviewed, excerpt }) => (
        <p key={id} className={styles.secondary}>
          <DotLine>
            {formatMoment(at, i18n.language, 'short')}
            {type}
            {t(reviewed ? 'sec.aiReviewed' : 'sec.requiresReview')}
            {excerpt}
          </DotLine>
        </p>
      ))}
      <OpenLink page="/ai-provenance" />
    </>
  )
}
