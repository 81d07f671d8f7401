import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { PageLink } from './PageLink'
import { WORK_QUEUE_LINKS } from './sectionLinks'
import styles from './sections.module.css'
import type { DashboardSectionsData } from './sectionsService'

const ALERTS = ['capaOverdue', 'mocImpactsOpen']

export function WorkQueueSection({ queue }: Pick<DashboardSectionsData, 'queue'>) {
  const { t } = useTranslation('dashboard')
  const waiting = Object.entries(queue).filter(([, count]) => count > 0)
  if (waiting.length === 0) return <p>{t('sec.queueEmpty')}</p>
  return (
    <div className={styles.queue}>
      {waiting.map(([key, count]) => (
        <PageLink key={key} page={WORK_QUEUE_LINKS[key] ?? '/'} className={styles.queueTile}>
          <span>{codeText('dashboard', 'sec.q', key)}</span>
          <strong className={ALERTS.includes(key) ? styles.danger : undefined}>{count}</strong>
        </PageLink>
      ))}
    </div>
  )
}
