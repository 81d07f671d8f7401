/*
 * Shows a name with the time of the step, written in the date style of the reader's language.
 */
import { useTranslation } from 'react-i18next'
import { dateLocaleFor } from '@/core/translations'
import styles from './emergency.module.css'

/** Who took a step, and when; "—" while nobody has. */
export function WhoCell({ name, at }: { name: string | null; at: string | null }) {
  const { i18n } = useTranslation()
  // Without a name the time is left out too, even if `at` is given.
  if (!name) return '—'
  const time =
    at &&
    new Date(at).toLocaleString(dateLocaleFor(i18n.language), { dateStyle: 'short', timeStyle: 'short' })
  return (
    <>
      {name}
      {time && <bdi className={styles.time}>{time}</bdi>}
    </>
  )
}
