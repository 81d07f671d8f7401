import { backendService, listOf } from '@/core/backendService'
import { codeText } from '@/core/codeText'

/** A record that was found by its name, its number or a word. */
export interface SearchHit {
  kind: string
  id: string
  title: string
  subtitle: string | null
  /** The text that found it says more than its name. */
  isMentioned?: boolean
}

const backend = backendService({ unavailable: 'Search unavailable.' })

export const searchRecords = (query: string, limit: number) =>
  backend.call('search_norva_site_safety', { p_query: query, p_limit: limit }, { gives: listOf<SearchHit> })

const PAGES: Record<string, (id: string) => string> = {
  TASK: (id) => `/tasks/${id}`,
  METHOD_STATEMENT: (id) => `/method-statements/${id}`,
  RISK_ASSESSMENT: (id) => `/risk-assessments/${id}`,
  CLIENT: (id) => `/clients?focus=${id}`,
  PROJECT: () => '/projects',
  SITE: () => '/projects',
  ASSET: (id) => `/assets/${id}`,
  WORKER: (id) => `/workers?focus=${id}`,
  CONTRACTOR: (id) => `/contractors?focus=${id}`,
  INCIDENT: (id) => `/incidents?focus=${id}`,
  MOC: (id) => `/moc?focus=${id}`,
  CORRECTIVE_ACTION: (id) => `/corrective-actions?focus=${id}`,
  CHEMICAL: (id) => `/chemicals?focus=${id}`,
  TOOLBOX_TALK: (id) => `/toolbox-talks?focus=${id}`,
  PERMIT: (id) => `/permits?focus=${id}`,
  LIFT_PLAN: (id) => `/lift-plans?focus=${id}`,
  CRITICAL_CONTROL: (id) => `/critical-controls?focus=${id}`,
  REFERENCE: (id) => `/references/${id}`,
  EMERGENCY_PLAN: () => '/emergency-preparedness',
}

/** The page that shows a record. */
export const recordPath = ({ kind, id }: Pick<SearchHit, 'kind' | 'id'>) => PAGES[kind]?.(id) ?? '/dashboard'

/** What stands below a record's name. Changes and corrective actions say how they stand, as a code. */
export const subtitleOf = ({ kind, subtitle }: SearchHit) =>
  subtitle && (kind === 'MOC' || kind === 'CORRECTIVE_ACTION')
    ? codeText('assistant', 'search.status', subtitle)
    : subtitle
