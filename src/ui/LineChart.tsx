import styles from './charts/charts.module.css'
import type { ChartSeries, SeriesChartProps } from './charts/chartSeries'
import { SeriesChart } from './charts/SeriesChart'

/** The places in `values` that hold one, in runs without a gap. */
function runsOf(values: ChartSeries['values']): number[][] {
  const runs: number[][] = [[]]
  for (const [index, value] of values.entries()) {
    if (typeof value === 'number') runs.at(-1)!.push(index)
    else runs.push([])
  }
  return runs.filter((run) => run.length > 0)
}

/** How series go on over their categories. A missing value breaks its line. */
export function LineChart({
  categories,
  series,
  height = 220,
  format = (value) => value.toFixed(2),
}: SeriesChartProps) {
  return (
    <SeriesChart categories={categories} series={series} height={height} format={format}>
      {({ centerOf, heightOf }) =>
        series.map(({ label, color, values }) => (
          <g key={label}>
            {runsOf(values).map((run) => (
              <g key={run[0]}>
                {run.length > 1 && (
                  <polyline
                    points={run.map((at) => `${centerOf(at)},${heightOf(values[at]!)}`).join(' ')}
                    fill="none"
                    stroke={color}
                    strokeWidth={2.5}
                    strokeLinejoin="round"
                  />
                )}
                {run.map((at) => (
                  <circle
                    key={at}
                    cx={centerOf(at)}
                    cy={heightOf(values[at]!)}
                    r={at === categories.length - 1 ? 5 : 3.5}
                    fill={color}
                    className={styles.dot}
                  >
                    <title>{`${label} · ${categories[at]}: ${format(values[at]!)}`}</title>
                  </circle>
                ))}
              </g>
            ))}
          </g>
        ))
      }
    </SeriesChart>
  )
}
