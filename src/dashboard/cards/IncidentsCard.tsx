import { useTranslation } from 'react-i18next'
import { Note } from '@/ui/Note'
import type { DashboardData } from '../fetchDashboard'
import { DashboardCard } from './DashboardCard'
import styles from './dashboard.module.css'
import { IncidentButton } from './IncidentButton'

export function IncidentsCard({ data }: { data: DashboardData | null }) {
  const { t } = useTranslation('dashboard')
  const incidents = data?.recentIncidents ?? []
  return (
    <DashboardCard title={t('recentIncidents')} loading={!data}>
      {incidents.length === 0 ? (
        <Note>{t('noIncidents')}</Note>
      ) : (
        <ul className={styles.entries}>
          {incidents.map((incident) => (
            <li key={incident.id}>
              <IncidentButton incident={incident} />
            </li>
          ))}
        </ul>
      )}
    </DashboardCard>
  )
}
