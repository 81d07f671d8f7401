/*
 * Shows the entries made while planning a task as labelled values, and renders nothing when there
 * are none to show. Each entry carries an id from placeOfEntry, so a link can lead to it.
 */
import { useTranslation } from 'react-i18next'
import { placeOfEntry } from '../assessment/assessTask'
import { describeContext } from '../assessment/describeContext'
import type { TaskDetail } from '../taskRepository'
import styles from './detail.module.css'
import { TaskCard, type ListCardProps } from './TaskCard'

/** What was entered when the task was planned. */
export function ContextCard({ task, ...card }: ListCardProps & { task: TaskDetail }) {
  const { t } = useTranslation(['tasks', 'common'])
  // An empty context hides the card only while unread has no entry for it; with one, the card is
  // still rendered.
  if (!task.context.length && card.unread.context === undefined) return null
  // The stored key is printed under the label only where the two differ, to avoid showing the same
  // name twice.
  return (
    <TaskCard {...card} list="context" title={t('contextTitle')}>
      <dl className={styles.context}>
        {describeContext(task, t).map(({ key, label, value }) => (
          <div key={key} id={placeOfEntry(key)}>
            <dt>
              <bdi>{label}</bdi>
            </dt>
            <dd>
              <bdi>{value}</bdi>
              {label !== key && (
                <div className={styles.storedName}>
                  <bdi>{key}</bdi>
                </div>
              )}
            </dd>
          </div>
        ))}
      </dl>
    </TaskCard>
  )
}
