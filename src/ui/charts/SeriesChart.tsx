import type { ReactNode } from 'react'
import { ChartFrame, type ChartPlaces } from './ChartFrame'
import { ChartLegend } from './ChartLegend'
import styles from './charts.module.css'
import type { ChartSeries, SeriesChartProps } from './chartSeries'
import { niceAxisMax } from './niceAxisMax'

interface Props extends Required<SeriesChartProps> {
  children: (places: ChartPlaces) => ReactNode
}

const isPresent = (value: number | null | undefined) => typeof value === 'number'

/** The legend over the frame, whose axis fits all values. */
export function SeriesChart({ categories, series, height, format, children }: Props) {
  const values = series.flatMap((one) => one.values).filter(isPresent)
  const told = ({ label, values: own }: ChartSeries) =>
    `${label}: ${categories.flatMap((name, at) => (isPresent(own[at]) ? `${name} ${format(own[at])}` : [])).join(', ')}`
  return (
    <div className={styles.chart}>
      <ChartLegend series={series} />
      <ChartFrame
        categories={categories}
        max={niceAxisMax(Math.max(0, ...values), values.every(Number.isInteger))}
        height={height}
        format={format}
        label={series.map(told).join('. ')}
      >
        {children}
      </ChartFrame>
    </div>
  )
}
