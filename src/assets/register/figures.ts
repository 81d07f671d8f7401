/*
 * Holds the register's figures as data, together with the check that decides whether an asset
 * passes a filter. An entry says how to read its number from the KPIs and may name a filter to set
 * or a page to open. The filters given here are the values that isShown compares with, so the two
 * have to change together.
 */
import {
  BadgeCheck,
  Ban,
  CalendarClock,
  CalendarX,
  CircleX,
  Gauge,
  ListChecks,
  type LucideIcon,
  ScrollText,
  TriangleAlert,
  Wrench,
} from 'lucide-react'
import type { AssetKpis, AssetListItem, AssetStatus } from '../assetRecords'

/** What the register can be narrowed to: a status, or calibrations that are due whatever the status. */
export type AssetFilter = AssetStatus | 'CALIBRATION_DUE'

/**
 * Null and '' let every asset through. CALIBRATION_DUE looks at the calibration status and takes
 * any that begins with DUE_; other filters must equal the asset's status, so BLOCKED shows only
 * blocked assets.
 */
export const isShown = ({ status, calibrationStatus }: AssetListItem, filter: string | null) =>
  !filter || (filter === 'CALIBRATION_DUE' ? calibrationStatus.startsWith('DUE_') : status === filter)

interface Figure {
  /**
   * The two KPIs left out have no tile under their own name: one is read by calibrationsDue, the
   * other is added into calibrationsExpired.
   */
  key: Exclude<keyof AssetKpis, 'calibrationsDueWithin30Days' | 'calibrationsFailed'> | 'calibrationsDue'
  icon: LucideIcon
  read: (kpis: AssetKpis) => number
  /** How it looks when there are any. */
  tone?: 'warn' | 'danger'
  /** What the register shows once it is pressed; '' is everything. */
  filter?: AssetFilter | ''
  page?: string
}

/** The register's figures, in the order in which they are shown. */
export const FIGURES: readonly Figure[] = [
  { key: 'totalActiveAssets', icon: ListChecks, read: (kpis) => kpis.totalActiveAssets, filter: '' },
  {
    key: 'inspectionsDue',
    icon: CalendarClock,
    read: (kpis) => kpis.inspectionsDue,
    tone: 'warn',
    filter: 'INSPECTION_DUE',
  },
  {
    key: 'overdueInspections',
    icon: CalendarX,
    read: (kpis) => kpis.overdueInspections,
    tone: 'danger',
    filter: 'INSPECTION_OVERDUE',
  },
  { key: 'failedAssets', icon: CircleX, read: (kpis) => kpis.failedAssets, tone: 'danger', filter: 'FAILED' },
  { key: 'blockedAssets', icon: Ban, read: (kpis) => kpis.blockedAssets, tone: 'danger', filter: 'BLOCKED' },
  { key: 'criticalFindings', icon: TriangleAlert, read: (kpis) => kpis.criticalFindings, tone: 'danger' },
  {
    key: 'certificatesExpiringWithin7Days',
    icon: ScrollText,
    read: (kpis) => kpis.certificatesExpiringWithin7Days,
    tone: 'warn',
  },
  {
    key: 'expiredCertificates',
    icon: ScrollText,
    read: (kpis) => kpis.expiredCertificates,
    tone: 'danger',
    filter: 'CERTIFICATE_EXPIRED',
  },
  {
    key: 'openCorrectiveActions',
    icon: BadgeCheck,
    read: (kpis) => kpis.openCorrectiveActions,
    page: '/corrective-actions',
  },
  {
    key: 'calibrationsDue',
    icon: Gauge,
    read: (kpis) => kpis.calibrationsDueWithin30Days,
    tone: 'warn',
    filter: 'CALIBRATION_DUE',
  },
  {
    key: 'calibrationsExpired',
    icon: Wrench,
    // Two expired and one failed calibration show as 3.
    read: (kpis) => kpis.calibrationsExpired + kpis.calibrationsFailed,
    tone: 'danger',
    filter: 'CALIBRATION_EXPIRED',
  },
]
