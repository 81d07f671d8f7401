/*
 * Loads the figures of a period and shows them as tiles, rings, charts and a table of months. The
 * actions and the asset figures come from the parent and join the loaded ones in the rings. The
 * last figures that arrived are kept in state and stand in whenever the current request has no
 * value.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { AssetKpis } from '@/assets/assetRecords'
import type { CorrectiveAction } from '@/registers/correctiveActionService'
import { FailureText } from '@/core/FailureText'
import { formatNumber } from '@/core/formatNumber'
import { fail } from '@/core/serviceResult'
import { useLoaded } from '@/core/useLoaded'
import { Fold } from '@/ui/Fold'
import { LoadingState } from '@/ui/LoadingState'
import { Note } from '@/ui/Note'
import { NotLoaded } from '@/ui/NotLoaded'
import { Notice } from '@/ui/Notice'
import { RingBand } from '@/ui/RingBand'
import { RingGauge } from '@/ui/RingGauge'
import { Table } from '@/ui/Table'
import { hseRepository } from '../hseRepository'
import type { HseKpis } from '../indicatorRecords'
import { countActionsOf } from './countActionsOf'
import { IndicatorCharts } from './IndicatorCharts'
import styles from './indicators.module.css'
import { IndicatorTiles } from './IndicatorTiles'
import { NotCounted } from './NotCounted'
import { ringsOf } from './ringsOf'

interface IndicatorsProps {
  /** None for all. */
  projectId: string | null
  /**
   * Either end may be empty; then nothing is asked of the repository.
   */
  from: string
  to: string
  today: string
  /** None until they are read, as `assetKpis`. */
  actions: CorrectiveAction[] | null
  assetKpis: AssetKpis | null
}

/** The figures of a period. While others are on their way or do not come, the last ones stay, and look like it. */
export function Indicators({ projectId, from, to, today, actions, assetKpis }: IndicatorsProps) {
  // Without both ends of the period the load fails at once, and so takes the same way to the page
  // as a request that failed. A change of project or period asks again.
  const { t } = useTranslation('hsePages')
  const asked = useLoaded(
    async () => (from && to ? hseRepository.kpis(projectId, from, to) : fail('A VALID PERIOD IS REQUIRED')),
    [projectId, from, to],
  )
  const [last, setLast] = useState<HseKpis | null>(null)
  // React allows a component to set its own state while rendering, provided that a condition ends
  // it. Here the next render finds both values equal and stops; without the comparison it would go
  // on without end.
  if (asked.value && asked.value !== last) setLast(asked.value)

  // Fresh figures come before kept ones.
  const kpis = asked.value ?? last
  // False when nothing failed, which React draws as nothing and which lets the line below fall
  // through to the loading state.
  const failure = asked.failure !== '' && (
    <NotLoaded onTryAgain={asked.reload}>
      <FailureText>{asked.failure}</FailureText>
    </NotLoaded>
  )
  // Only before the first figures does a failure take the whole place. Later it stands above the
  // kept ones. The hooks have to stay above this return, since React needs them in the same order
  // at each render.
  if (!kpis) return failure || <LoadingState />
  // Null stays null, so the rings can tell actions that were not read from a count of zero.
  const counted = actions && countActionsOf(actions, { projectId, from, to, today })
  // The figures are marked as past whenever they are not those of the current request. No accepted
  // hours at all bring a warning, because rates cannot be worked out from them.
  return (
    <>
      {failure}
      <div className={styles.indicators} aria-busy={asked.loading} data-past={asked.value === null}>
        <NotCounted {...kpis} />
        <IndicatorTiles kpis={kpis} />
        {kpis.manHours === 0 && <Notice tone="warning">{t('kpi.noHours')}</Notice>}
        <section>
          <h3>{t('dash.ringsTitle')}</h3>
          <RingBand>
            {ringsOf(kpis, counted, assetKpis).map((ring) => (
              <RingGauge key={ring.label} size={100} {...ring} />
            ))}
          </RingBand>
        </section>
        <IndicatorCharts kpis={kpis} />
        <Months kpis={kpis} />
        <Note>{t('kpi.definitions')}</Note>
      </div>
    </>
  )
}

/**
 * The numbers behind the monthly charts, folded away. The month identifies a row, so it may occur
 * only once in the list.
 */
function Months({ kpis }: { kpis: HseKpis }) {
  const { t, i18n } = useTranslation('hsePages')
  const number = (value: number | null, digits?: number) => formatNumber(value, i18n.language, digits)
  return (
    <Fold title={t('kpi.monthly')}>
      <Table
        getRowId={({ month }) => month}
        data={kpis.monthly}
        columns={[
          {
            key: 'month',
            header: t('report.month'),
            render: ({ month }) => <span className={styles.month}>{month}</span>,
          },
          { key: 'hours', header: t('kpi.manHours'), render: ({ hours }) => number(hours, 0) },
          { key: 'lti', header: t('kpi.lti'), render: ({ lti }) => number(lti) },
          {
            key: 'recordables',
            header: t('kpi.recordables'),
            // Counts and rates leave the digits to the formatter; only the hours ask for none.
            render: ({ recordables }) => number(recordables),
          },
          { key: 'nearMisses', header: t('kpi.nearMisses'), render: ({ nearMisses }) => number(nearMisses) },
          { key: 'ltifr', header: 'LTIFR', render: ({ ltifr }) => number(ltifr) },
          { key: 'trir', header: 'TRIR', render: ({ trir }) => number(trir) },
        ]}
      />
    </Fold>
  )
}
