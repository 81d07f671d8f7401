import { useTranslation } from 'react-i18next'
import { type ActivityForm, type Entries, readAnswers } from './activityForm'
import { describeUnfinished, findUnfinishedChecks } from './findUnfinishedChecks'
import styles from './UnfinishedChecks.module.css'

/** Names what keeps a check from running, and what the answers still ask for, before the task is created without it. */
export function UnfinishedChecks({ form, entries }: { form: ActivityForm; entries: Entries }) {
  const { t, i18n } = useTranslation(['tasks', 'common'])
  const unfinished = findUnfinishedChecks(form, entries)
  const asked = form.asksFor?.(form.context(readAnswers(form.fields, entries))) ?? {}
  const texts = Object.values(asked).filter((text) => text !== false)
  if (unfinished.length === 0 && texts.length === 0) return null
  return (
    <ul className={styles.list}>
      {unfinished.map((check) => (
        <li key={check.kind}>{describeUnfinished(check, t, i18n.language)}</li>
      ))}
      {texts.map((text) => (
        <li key={text}>{t(text)}</li>
      ))}
    </ul>
  )
}
