/*
 * Draws the zones that have coordinates as circles in an SVG, with a legend below. The two axes
 * are scaled apart, each from its own smallest to its largest value, and then stretched over the
 * drawing inside a margin of 40. The colour comes from plotColour, while the mark beside the count
 * comes from the class of the work.
 */
import { useTranslation } from 'react-i18next'
import { useTranslatedText } from '@/core/useTranslatedText'
import { Card } from '@/ui/Card'
import { classifyZoneWork, plotColour, ZONE_CLASS_COLOURS, type ZoneWorkClass } from './classifyZoneWork'
import type { SiteZone } from './liveSiteService'
import styles from './liveSite.module.css'
import type { PlaceOfWork } from './placesOfWork'

interface Located extends SiteZone {
  latitude: number
  longitude: number
}

/** In degrees: zones closer together than this lie on one point. */
const SMALLEST_SPAN = 0.00001

/** Where a coordinate lies between the smallest and the largest, from 0 to 1. */
function scaleOf(values: number[]) {
  const smallest = Math.min(...values)
  // A single zone, or several at one spot, would otherwise give 0 / 0 and NaN as a position. With
  // the least span they land on 0, the lower left of the plot.
  const span = Math.max(Math.max(...values) - smallest, SMALLEST_SPAN)
  return (value: number) => (value - smallest) / span
}

/** Its card has the whole name: a long one would run across the other zones. */
const LONGEST_NAME = 28

/**
 * A component of its own because it calls a hook, which may not run inside the loop over the
 * zones. A name of 40 characters becomes its first 27 and an ellipsis, 28 at most.
 */
function ZoneName({ zone }: { zone: Located }) {
  const name = useTranslatedText(zone.name) ?? ''
  return name.length > LONGEST_NAME ? `${name.slice(0, LONGEST_NAME - 1).trimEnd()}…` : name
}

/**
 * Classes left out here get no mark, and withMark then drops the gap before the text as well.
 */
const MARKS: Partial<Record<ZoneWorkClass, string>> = { danger: '✕', warn: '!' }

/** Red and green look alike to some. */
const withMark = (work: ZoneWorkClass, text: string | number) => [MARKS[work], text].filter(Boolean).join(' ')

/** The zones that say where they are, with north up. It is not to scale. */
export function ZonePlot({ places }: { places: PlaceOfWork[] }) {
  const { t } = useTranslation('hseRegisters')
  const located = places.filter(
    (place): place is PlaceOfWork & { zone: Located } =>
      place.zone !== null && place.zone.latitude !== null && place.zone.longitude !== null,
  )
  // Has to come before the scales: Math.min of no values is Infinity.
  if (located.length === 0) return null
  const across = scaleOf(located.map(({ zone }) => Number(zone.longitude)))
  const up = scaleOf(located.map(({ zone }) => Number(zone.latitude)))
  return (
    <Card>
      <svg viewBox="0 0 640 320" role="img" aria-label={t('map.title')} className={styles.plot}>
        {located.map(({ zone, permits }) => {
          const x = 40 + 560 * across(Number(zone.longitude))
          // SVG counts y downwards, so the northernmost zone gets 280 - 240 = 40 and the
          // southernmost 280. The circle's radius is half of radiusM, held between 10 and 40: 50
          // gives 25, 200 gives 40, and none counts as 20 and gives 10.
          const y = 280 - 240 * up(Number(zone.latitude))
          const colour = plotColour(zone, permits)
          return (
            <g key={zone.id}>
              <circle
                cx={x}
                cy={y}
                r={Math.max(10, Math.min(40, (zone.radiusM ?? 20) / 2))}
                fill={colour}
                fillOpacity={0.25}
                stroke={colour}
                strokeWidth={2}
              />
              <text x={x} y={y + 4}>
                <ZoneName zone={zone} />
              </text>
              {permits.length > 0 && (
                <text x={x} y={y + 18} className={styles.count}>
                  {withMark(classifyZoneWork(permits), permits.length)}
                </text>
              )}
            </g>
          )
        })}
      </svg>
      <ul className={styles.legend}>
        {(Object.keys(ZONE_CLASS_COLOURS) as ZoneWorkClass[]).map((work) => (
          <li key={work}>
            <span className={styles.swatch} style={{ background: ZONE_CLASS_COLOURS[work] }} />
            {withMark(work, t(`map.legend.${work}`))}
          </li>
        ))}
      </ul>
    </Card>
  )
}
