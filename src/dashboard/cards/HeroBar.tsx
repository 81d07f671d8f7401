import { RefreshCw } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { dateLocaleFor } from '@/core/translations'
import { DotLine } from '@/ui/DotLine'
import { useRoleLabel } from '@/core/useRoleLabel'
import styles from './Hero.module.css'

const today = (locale: string) =>
  new Date().toLocaleDateString(locale, { weekday: 'long', day: 'numeric', month: 'long', year: 'numeric' })

interface HeroBarProps {
  /** When the figures were loaded last, in milliseconds; 0 before. */
  loadedAt: number
  loading: boolean
  onReload: () => void
}

/** Whose figures these are, and how fresh. */
export function HeroBar({ loadedAt, loading, onReload }: HeroBarProps) {
  const { t, i18n } = useTranslation('dashboard')
  const { profile } = useAuth()
  const role = useRoleLabel(profile)
  const locale = dateLocaleFor(i18n.language)
  const time = new Date(loadedAt).toLocaleTimeString(locale, { hour: '2-digit', minute: '2-digit' })
  return (
    <div className={styles.bar}>
      <p>
        <DotLine>
          <b>{profile?.organizationName}</b>
          {role}
          {today(locale)}
        </DotLine>
      </p>
      <button type="button" className={styles.refresh} onClick={onReload}>
        <RefreshCw size={14} aria-hidden className={loading ? styles.turning : undefined} />
        {loadedAt ? t('updated', { time }) : t('loading')}
      </button>
    </div>
  )
}
