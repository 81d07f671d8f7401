export interface ChartSeries {
  label: string
  color: string
  /** One for each category, in their order; nothing where there is none. */
  values: readonly (number | null | undefined)[]
}

export interface SeriesChartProps {
  categories: readonly string[]
  series: readonly ChartSeries[]
  height?: number
  /** Writes a value for people. */
  format?: (value: number) => string
}
