import { useTranslation } from 'react-i18next'
import type { TaskContextEntry } from '../taskRepository'
import styles from './detail.module.css'
import { formatContextValue } from './formatContextValue'
import { TaskCard, type ListCardProps } from './TaskCard'

/** What was entered when the task was planned. */
export function ContextCard({ context, ...card }: ListCardProps & { context: TaskContextEntry[] }) {
  const { t } = useTranslation('tasks')
  if (!context.length && card.unread.context === undefined) return null
  return (
    <TaskCard {...card} list="context" title={t('contextTitle')}>
      <dl className={styles.context}>
        {context.map(({ fieldKey, fieldValue }) => (
          <div key={fieldKey}>
            <dt>
              <bdi>{fieldKey}</bdi>
            </dt>
            <dd>
              <bdi>{formatContextValue(fieldValue)}</bdi>
            </dd>
          </div>
        ))}
      </dl>
    </TaskCard>
  )
}
