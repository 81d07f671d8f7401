import { backendService, listOf } from '@/core/backendService'
import { codeText } from '@/core/codeText'
import { recordPage } from '@/core/recordPages'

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

/** Those whose page learns the record from a link's state, which a conversation does not keep. */
const NAMED_BY_FOCUS = ['INCIDENT', 'CORRECTIVE_ACTION', 'CHEMICAL']

/** The page that shows a record. */
export function recordPath({ kind, id }: Pick<SearchHit, 'kind' | 'id'>) {
  const page = recordPage(kind, id) ?? '/dashboard'
  return NAMED_BY_FOCUS.includes(kind) ? `${page}?focus=${id}` : page
}

/** What stands below a record's name. Changes and corrective actions say how they stand, as a code. */
export const subtitleOf = ({ kind, subtitle }: SearchHit) =>
  subtitle && (kind === 'MOC' || kind === 'CORRECTIVE_ACTION')
    ? codeText('assistant', 'search.status', subtitle)
    : subtitle
