import { useTranslation } from 'react-i18next'
import type { ActivityForm, Entries } from './activityForm'
import { findUnfinishedChecks } from './findUnfinishedChecks'
import styles from './UnfinishedChecks.module.css'

/** Names what keeps a check from running, before the task is created without it. */
export function UnfinishedChecks({ form, entries }: { form: ActivityForm; entries: Entries }) {
  const { t, i18n } = useTranslation(['tasks', 'common'])
  const unfinished = findUnfinishedChecks(form, entries)
  if (unfinished.length === 0) return null
  const list = new Intl.ListFormat(i18n.language)
  return (
    <ul className={styles.list}>
      {unfinished.map(({ kind, fields }) => (
        <li key={kind}>
          {t('stillNeeds', {
            check: t(`check.${kind}`),
            fields: list.format(fields.map((label) => t('fieldNamed', { label: t(label) }))),
          })}
        </li>
      ))}
    </ul>
  )
}
