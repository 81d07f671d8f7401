import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { searchHelp } from '../matching/help'
import { findPages } from '../matching/pages'
import { recordPath, subtitleOf, type SearchHit } from '../recordSearch'

export interface SearchRow {
  group: 'pages' | 'help' | 'records' | 'ask'
  label: string
  detail?: string
  /** The page that it opens; the last row asks the assistant instead. */
  to?: string
  /** The help topic to open there. */
  topic?: string
}

const HELP_TOPICS = 3

/** What the quick search shows for a query: pages, help, records, and last the assistant. */
export function useSearchRows(query: string, hits: SearchHit[]): SearchRow[] {
  const { t } = useTranslation(['assistant', 'help', 'shell'])
  if (!query) return []
  return [
    ...findPages(query).map((page) => ({ group: 'pages' as const, ...page })),
    ...searchHelp(query, HELP_TOPICS).map(({ name, body }) => ({
      group: 'help' as const,
      label: name,
      detail: body,
      to: '/help',
      topic: name,
    })),
    ...hits.map((hit) => ({
      group: 'records' as const,
      label: hit.title,
      detail: [codeText('assistant', 'kinds', hit.kind), subtitleOf(hit)].filter(Boolean).join(' · '),
      to: recordPath(hit),
    })),
    { group: 'ask', label: t('search.ask', { q: query }) },
  ]
}
