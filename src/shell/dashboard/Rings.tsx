import { useTranslation } from 'react-i18next'
import { RingGauge } from '@/ui/RingGauge'
import type { DashboardData } from '../fetchDashboard'
import styles from './dashboard.module.css'
import { useRings } from './useRings'

/** Keeps the rings' place while the figures are on their way. */
const NOTHING = { kpis: {} } as DashboardData

export function Rings({ data }: { data: DashboardData | null }) {
  const { t } = useTranslation('dashboard')
  const rings = useRings(data ?? NOTHING)
  return (
    <section>
      <h2 className={styles.heading}>{t('ringsTitle')}</h2>
      <div className={styles.rings}>
        {rings.map((ring) => (
          <RingGauge
            key={ring.label}
            size={100}
            {...ring}
            {...(!data && { value: 0, display: '…', hint: undefined })}
          />
        ))}
      </div>
    </section>
  )
}
