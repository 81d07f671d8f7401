import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { canWriteRecords } from '@/core/roles'
import { DashboardCard } from './DashboardCard'
import styles from './dashboard.module.css'
import { ICONS } from './icons'
import { PageButton } from './PageButton'

const DASHBOARD_QUICK_ACTIONS = [
  { key: 'incident', page: '/incidents', icon: 'incident' },
  { key: 'emergency', page: '/emergency', icon: 'emergency' },
  { key: 'inspection', page: '/assets', icon: 'site' },
  { key: 'toolbox', page: '/toolbox-talks', icon: 'toolboxTalk' },
  { key: 'capa', page: '/corrective-actions', icon: 'wrench' },
  { key: 'moc', page: '/moc', icon: 'change' },
  { key: 'reports', page: '/reports', icon: 'certificate' },
  { key: 'hse', page: '/hse', icon: 'gauge' },
] as const

export function QuickActionsCard() {
  const { t } = useTranslation('dashboard')
  const { profile } = useAuth()
  if (!canWriteRecords(profile?.roleKey)) return null
  return (
    <DashboardCard title={t('quick.title')}>
      <div className={styles.quickActions}>
        {DASHBOARD_QUICK_ACTIONS.map(({ key, page, icon }) => {
          const Icon = ICONS[icon]
          return (
            <PageButton key={key} page={page} className={styles.quickAction}>
              <Icon size={20} aria-hidden color="#16a34a" />
              {t(`quick.${key}`)}
            </PageButton>
          )
        })}
      </div>
    </DashboardCard>
  )
}
