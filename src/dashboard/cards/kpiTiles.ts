import type texts from '@/locales/en'
import type { DashboardData } from '../fetchDashboard'
import { assetCountOf, countOf, daysSinceLti } from './figures'
import type { IconName } from './icons'

export type Tone = 'warn' | 'danger'

export interface KpiTile {
  key: keyof typeof texts.dashboard.kpi
  page: string
  icon: IconName
  /** What the tile turns to when there is anything to count. */
  tone?: Tone
  /** Without it, the count named as the tile. Null when there is nothing to say. */
  read?: (data: DashboardData) => number | null
}

const REGISTER = '/permits?view=REGISTER'

const assets = (name: string) => (data: DashboardData) => assetCountOf(data, name)
const count = (name: string) => (data: DashboardData) => countOf(data, name)

/** The indicator strip, from its start to its end. */
export const DASHBOARD_KPI_TILES: readonly KpiTile[] = [
  { key: 'daysSinceLti', page: '/hse', icon: 'safetyRecord', read: daysSinceLti },
  { key: 'onSiteNow', page: '/settings/norva-time', icon: 'site' },
  { key: 'permitsActive', page: '/permits', icon: 'permit' },
  { key: 'permitsHandoverRequired', page: REGISTER, icon: 'permit', tone: 'danger' },
  { key: 'permitsNearExpiry', page: REGISTER, icon: 'clock', tone: 'warn' },
  { key: 'permitsSuspended', page: REGISTER, icon: 'blocked', tone: 'danger' },
  { key: 'permitsPendingReview', page: REGISTER, icon: 'approval', tone: 'warn' },
  { key: 'permitsContractorBlocked', page: REGISTER, icon: 'contractor', tone: 'danger' },
  { key: 'criticalControlsFailing', page: '/critical-controls', icon: 'criticalControl', tone: 'danger' },
  { key: 'riskAcceptancesPending', page: REGISTER, icon: 'riskAcceptance', tone: 'warn' },
  { key: 'observationsOpen', page: '/observations', icon: 'observation', tone: 'warn' },
  { key: 'incidentsOpen', page: '/incidents', icon: 'warning', tone: 'warn' },
  { key: 'incidents30', page: '/incidents', icon: 'incident' },
  { key: 'awaitingAuthority', page: '/incidents', icon: 'emergency', tone: 'danger' },
  { key: 'emergenciesOpen', page: '/emergency', icon: 'emergency', tone: 'danger' },
  { key: 'capaOpen', page: '/corrective-actions', icon: 'wrench' },
  { key: 'capaOverdue', page: '/corrective-actions', icon: 'clock', tone: 'danger' },
  { key: 'myApprovals', page: '/moc', icon: 'approval', tone: 'warn' },
  { key: 'assetsActive', page: '/assets', icon: 'site' },
  {
    key: 'assetsBlocked',
    page: '/assets?status=BLOCKED',
    icon: 'blocked',
    tone: 'danger',
    read: assets('blockedAssets'),
  },
  {
    key: 'inspectionsOverdue',
    page: '/assets?status=INSPECTION_OVERDUE',
    icon: 'overdueInspection',
    tone: 'danger',
    read: assets('overdueInspections'),
  },
  {
    key: 'calibrationsDue',
    page: '/assets?status=CALIBRATION_DUE',
    icon: 'gauge',
    tone: 'warn',
    read: assets('calibrationsDueWithin30Days'),
  },
  {
    key: 'certificatesExpired',
    page: '/assets?status=CERTIFICATE_EXPIRED',
    icon: 'certificate',
    tone: 'danger',
    read: assets('expiredCertificates'),
  },
  { key: 'workersActive', page: '/workers', icon: 'worker' },
  {
    key: 'credentialsExpiring',
    page: '/workers',
    icon: 'worker',
    tone: 'warn',
    read: count('credentialsExpiring30'),
  },
  { key: 'credentialsExpired', page: '/workers', icon: 'worker', tone: 'danger' },
  { key: 'toolboxThisMonth', page: '/toolbox-talks', icon: 'toolboxTalk' },
  { key: 'mocOpen', page: '/moc', icon: 'change' },
  { key: 'mocTemporaryOverdue', page: '/moc', icon: 'change', tone: 'danger' },
  {
    key: 'chemicalsGaps',
    page: '/chemicals',
    icon: 'chemical',
    tone: 'warn',
    read: (data) => countOf(data, 'chemicalsInUse') - countOf(data, 'chemicalsCompliant'),
  },
  { key: 'contractorDocsExpired', page: '/contractors', icon: 'contractor', tone: 'danger' },
  { key: 'drillsOverdue', page: '/emergency-preparedness', icon: 'drill', tone: 'danger' },
]

export const valueOfTile = ({ key, read = count(key) }: KpiTile, data: DashboardData) => read(data)
