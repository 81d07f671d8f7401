import { useTranslation } from 'react-i18next'
import { formatMoment } from '@/core/formatMoment'
import styles from './emergency.module.css'

/** Who took a step, and when; "—" while nobody has. */
export function WhoCell({ name, at }: { name: string | null; at: string | null }) {
  const { i18n } = useTranslation()
  if (!name) return '—'
  return (
    <>
      {name}
      {at && <bdi className={styles.time}>{formatMoment(at, i18n.language, 'short')}</bdi>}
    </>
  )
}
