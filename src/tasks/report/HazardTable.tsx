/*
 * Turns hazards or controls into rows of a document table, each with its code as the name and its
 * title and description in the reader's language. Both kinds share one item type, so the report
 * uses this table twice.
 */
import { useTranslation } from 'react-i18next'
import { DocumentTable } from '@/documents/DocumentTable'
import { describeHazard } from '../detail/describeHazard'
import type { TaskHazard } from '../taskRepository'
import styles from './report.module.css'

/** Hazards, or the controls against them. */
export function HazardTable({ items }: { items: TaskHazard[] }) {
  const { t, i18n } = useTranslation('tasks')
  const rows = items.map((item) => {
    const { title, description } = describeHazard(item, i18n.language)
    const content = (
      <>
        <bdi>{title}</bdi>
        {description && (
          <div className={styles.small}>
            <bdi>{description}</bdi>
          </div>
        )}
      </>
    )
    // The item's id identifies the row, so two items with the same code remain two rows.
    return { id: item.id, name: item.code, content }
  })
  return <DocumentTable rows={rows} none={t('report.none')} />
}
