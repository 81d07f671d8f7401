/*
 * Shows the main figures of a period as a band of tiles. They are first put in a list with icon,
 * label and hint, then drawn in one pass, so the order of the list is the order on the page.
 */
import {
  Activity,
  Bandage,
  CalendarX,
  Clock,
  Eye,
  HeartPulse,
  type LucideIcon,
  TriangleAlert,
} from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { formatNumber } from '@/core/formatNumber'
import { Tile } from '@/ui/Tile'
import { TileBand } from '@/ui/TileBand'
import type { HseKpis } from '../indicatorRecords'
import styles from './indicators.module.css'

interface Figure {
  icon: LucideIcon
  label: string
  /**
   * Null is passed on to the formatter as it is, so that a rate that cannot be worked out does not
   * read as 0.
   */
  value: number | null
  digits?: number
  /** What the figure stands for, or what is missing in it. */
  hint?: string | false
}

/** What a company is judged by. */
export function IndicatorTiles({ kpis }: { kpis: HseKpis }) {
  const { t, i18n } = useTranslation('hsePages')
  const number = (value: number | null, digits?: number) => formatNumber(value, i18n.language, digits)
  // Hours that wait for review are not part of manHours, so the first tile mentions them in its
  // hint.
  const { pendingHours, byClassification } = kpis
  // The comparison makes the hint false when no hours are pending; a bare 0 would be printed by
  // React. A class that is missing from the record counts as 0 near misses.
  const figures: Figure[] = [
    {
      icon: Clock,
      label: t('kpi.manHours'),
      value: kpis.manHours,
      digits: 0,
      hint: pendingHours > 0 && t('kpi.pending', { hours: number(pendingHours, 0) }),
    },
    { icon: Activity, label: t('kpi.ltifr'), value: kpis.ltifr, hint: t('kpi.ltifrBase') },
    { icon: Activity, label: t('kpi.trir'), value: kpis.trir, hint: t('kpi.trirBase') },
    { icon: HeartPulse, label: t('kpi.lti'), value: kpis.lti },
    { icon: Bandage, label: t('kpi.recordables'), value: kpis.recordables },
    { icon: Eye, label: t('kpi.nearMisses'), value: byClassification.NEAR_MISS ?? 0 },
    { icon: TriangleAlert, label: t('kpi.hipo'), value: kpis.hipo },
    { icon: CalendarX, label: t('kpi.lostDays'), value: kpis.lostDays },
  ]
  // The label is also the React key, so no two figures may share one.
  return (
    <TileBand isPage>
      {figures.map(({ icon, label, value, digits, hint }) => (
        <Tile
          key={label}
          icon={icon}
          value={number(value, digits)}
          label={
            <>
              {label}
              {hint && <small className={styles.hint}>{hint}</small>}
            </>
          }
        />
      ))}
    </TileBand>
  )
}
