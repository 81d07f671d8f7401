import { backendService } from '@/core/backendService'

/** Something that somebody has to see to. */
export interface AttentionItem {
  kind: string
  id: string
  title: string
  /** Where the record has a name in each language. */
  titleAr?: string
  due?: string | null
  /** 1 for what cannot wait. */
  sev?: number | null
}

export interface MonthFigures {
  /** YYYY-MM */
  month: string
  incidents: number
  nearMisses: number
  capaOpened: number
  capaClosed: number
  inspections: number
  toolboxAttendees: number
}

export interface RecentIncident {
  id: string
  classification: string
  description: string
  occurredAt: string
  status: string
}

export type Counts = Record<string, number>

export interface DashboardData {
  /** `daysSinceLti` is null while no lost-time injury is recorded. */
  kpis: Record<string, number | null>
  assetKpis?: Counts | null
  monthly: MonthFigures[]
  incidentsByClass: Counts
  assetsByStatus: Counts
  capaByStatus: Counts
  mocByStatus: Counts
  /** The most serious first; of very many, the first. */
  attention: AttentionItem[]
  /** How many there are in all. */
  attentionCount?: number
  attentionByKind?: Counts
  recentIncidents: RecentIncident[]
}

const backend = backendService({ unavailable: 'Service unavailable.' })

/** The state of the organisation's safety work. */
export const fetchDashboard = () => backend.call<DashboardData>('get_norva_site_safety_dashboard')
