import type { SeriesChartProps } from './charts/chartSeries'
import { SeriesChart } from './charts/SeriesChart'

const GAP = 2

/** Series side by side over their categories. */
export function BarChart({
  categories,
  series,
  height = 220,
  format = (value) => String(Math.round(value)),
}: SeriesChartProps) {
  return (
    <SeriesChart categories={categories} series={series} height={height} format={format}>
      {({ centerOf, heightOf, slotWidth }) => {
        const width = Math.min(28, (slotWidth * 0.7) / series.length)
        return series.map(({ label, color, values }, place) =>
          categories.map((category, index) => {
            const value = values[index]
            if (!value) return null
            return (
              <rect
                key={`${label} ${category}`}
                x={centerOf(index) + width * (place - series.length / 2)}
                y={heightOf(value)}
                width={width - GAP}
                height={Math.max(0, heightOf(0) - heightOf(value))}
                rx={3}
                fill={color}
              >
                <title>{`${label}: ${format(value)}`}</title>
              </rect>
            )
          }),
        )
      }}
    </SeriesChart>
  )
}
