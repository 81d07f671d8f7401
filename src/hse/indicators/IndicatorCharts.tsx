/*
 * Draws a period's figures as four charts. Three run over the months and share the same labels, so
 * each series has to keep the order of the monthly list. The donut instead splits the incidents of
 * the whole period by class.
 */
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { formatNumber } from '@/core/formatNumber'
import { BarChart } from '@/ui/BarChart'
import { DonutChart } from '@/ui/DonutChart'
import { LineChart } from '@/ui/LineChart'
import { INCIDENT_CLASS_COLORS, OTHER_CLASS_COLOR } from '@/dashboard/incidentColors'
import type { HseKpis } from '../indicatorRecords'
import styles from './indicators.module.css'

/** One measure has one colour in every chart. */
const COLORS = { hours: '#2563eb', lti: '#dc2626', recordables: '#d97706', nearMisses: '#64748b' }

/** 1500 as "2k", so that the axis has room for it. */
export const shortHours = (hours: number) =>
  hours >= 1000 ? `${Math.round(hours / 1000)}k` : String(Math.round(hours))

/** How the figures went on from month to month, and what happened. */
export function IndicatorCharts({ kpis: { monthly, byClassification } }: { kpis: HseKpis }) {
  // The language is needed for the total in the donut, which is formatted here and handed over as
  // text.
  const { t, i18n } = useTranslation(['hsePages', 'hse'])
  // Drops the century to save room: "2030-04" becomes "30-04".
  const categories = monthly.map(({ month }) => month.slice(2))
  const classes = Object.entries(byClassification)
  // The sum starts at 0, so a period without incidents gives 0, where reduce without a start would
  // throw on an empty list. Two classes with 3 and 1 incidents give 4.
  const total = classes.reduce((sum, [, count]) => sum + count, 0)
  // A month without accepted hours has null rates, and they reach the line chart as null: a 0
  // would claim a month without accidents. A class code that has no colour of its own gets the
  // common one, so it still shows in the donut.
  return (
    <div className={styles.charts}>
      <section>
        <h3>{t('dash.hoursChart')}</h3>
        <BarChart
          categories={categories}
          format={shortHours}
          series={[
            { label: t('kpi.manHours'), color: COLORS.hours, values: monthly.map(({ hours }) => hours) },
          ]}
        />
      </section>
      <section>
        <h3>{t('dash.ratesChart')}</h3>
        <LineChart
          categories={categories}
          series={[
            { label: 'LTIFR', color: COLORS.lti, values: monthly.map(({ ltifr }) => ltifr) },
            { label: 'TRIR', color: COLORS.recordables, values: monthly.map(({ trir }) => trir) },
          ]}
        />
      </section>
      <section>
        <h3>{t('dash.leadingLagging')}</h3>
        <BarChart
          categories={categories}
          series={(['nearMisses', 'recordables', 'lti'] as const).map((measure) => ({
            label: t(`kpi.${measure}`),
            color: COLORS[measure],
            values: monthly.map((figures) => figures[measure]),
          }))}
        />
      </section>
      <section>
        <h3>{t('kpi.byClass')}</h3>
        <DonutChart
          data={classes.map(([code, value]) => ({
            label: codeText('hse', 'class', code),
            value,
            color: INCIDENT_CLASS_COLORS[code] ?? OTHER_CLASS_COLOR,
          }))}
          total={formatNumber(total, i18n.language, 0)}
          emptyMessage={t('report.noIncidents')}
        />
      </section>
    </div>
  )
}
