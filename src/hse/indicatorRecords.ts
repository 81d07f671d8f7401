import type { IncidentClass, IncidentStatus } from './incidentRecords'
import type { Workforce } from './manHoursRecords'

/** How often people were hurt, against the hours that were worked. */
interface Indicators {
  /** Only accepted ones. */
  manHours: number
  /** Those that still wait for review. */
  pendingHours: number
  lti: number
  recordables: number
  /** Rates are null without accepted hours. */
  ltifr: number | null
  trir: number | null
  /** Incidents of each class that occurred. */
  byClassification: Record<string, number>
  hipo: number
  lostDays: number
  /** Null when there has been none. */
  daysSinceLastLti: number | null
  lastLtiAt: string | null
  /** What was left out, because it names no project; null where all projects count. */
  withoutProject: { incidents: number; assets: number; openActions: number } | null
}

export interface HseKpiMonth {
  /** YYYY-MM */
  month: string
  hours: number
  lti: number
  recordables: number
  nearMisses: number
  ltifr: number | null
  trir: number | null
}

export interface HseKpis extends Indicators {
  monthly: HseKpiMonth[]
}

export interface MonthlyHseReport {
  /** YYYY-MM */
  month: string
  organizationName: string
  /** None for all projects. */
  projectName: string | null
  kpis: Indicators
  /** From the year's first day to the month's last. */
  ytd: Indicators
  manHoursByWorkforce: {
    workforce: Workforce
    contractor: string | null
    hours: number
    headcount: number | null
  }[]
  incidents: {
    occurredAt: string
    classification: IncidentClass
    isHipo: boolean
    isSerious: boolean
    description: string
    status: IncidentStatus
    rootCause: string | null
  }[]
  inspections: { total: number; failed: number }
  findings: { opened: number; closed: number; criticalOpen: number }
  correctiveActions: { open: number; overdue: number; completed: number }
  assets: {
    blocked: number
    inspectionOverdue: number
    certificateExpired: number
    calibrationExpired: number
  }
}

/** What an employer reports to the authority twice a year. */
export interface StatisticsPack {
  year: number
  half: 1 | 2
  organizationName: string
  from: string
  to: string
  dueBy: string
  manHours: number
  maxDailyHeadcount: number | null
  injuredPersons: number
  lostDays: number
  /** Incidents of each class that occurred. */
  injuries: Record<string, number>
  seriousAccidents: {
    occurredAt: string
    classification: IncidentClass
    description: string
    authorityNotifiedAt: string | null
    authorityReference: string | null
    notifiedWithin24h: boolean
  }[]
  occupationalIllness: { occurredAt: string; description: string; authorityNotifiedAt: string | null }[]
}
