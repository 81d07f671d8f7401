import { useTranslation } from 'react-i18next'
import { Fold } from '@/ui/Fold'
import { RingBand } from '@/ui/RingBand'
import { RingGauge } from '@/ui/RingGauge'
import type { DashboardData } from '../fetchDashboard'
import { Charts } from './Charts'
import { useRings } from './useRings'

/** As `.body` in dashboard.module.css: from here on, what needs attention stands beside the figures. */
const hasRoomBeside = () => window.matchMedia?.('(width >= 1360px)').matches ?? true

/** Keeps the rings' place while the figures are on their way. */
const NOTHING = { kpis: {} } as DashboardData

/**
 * How things go in the long run. Where it would push down what needs somebody now, it starts folded to the figure
 * that is furthest from its aim; so it does while there is nothing to draw.
 */
export function Performance({ data }: { data: DashboardData | null }) {
  const { t } = useTranslation('dashboard')
  const rings = useRings(data ?? NOTHING)
  const [weakest] = rings.filter(({ display }) => display.endsWith('%')).toSorted((a, b) => a.value - b.value)
  const isEmpty = data !== null && !weakest && Object.keys(data.incidentsByClass).length === 0
  return (
    <Fold
      key={String(isEmpty)}
      heading="h2"
      title={t('ringsTitle')}
      summary={isEmpty ? t('chart.none') : weakest && `${weakest.label} ${weakest.display}`}
      startsOpen={!isEmpty && hasRoomBeside()}
    >
      <RingBand>
        {rings.map((ring) => (
          <RingGauge
            key={ring.label}
            size={100}
            {...ring}
            {...(!data && { value: 0, display: '…', hint: undefined })}
          />
        ))}
      </RingBand>
      <Charts data={data} />
    </Fold>
  )
}
