import { useLocation, useSearchParams } from 'react-router'

/**
 * The record that is to be opened: the address names it, `?focus=<id>`, or the link whose page has no such address, by its
 * state `{ record: <id> }`.
 */
export function useFocusedRecord(): string | null {
  const [search] = useSearchParams()
  const { state } = useLocation()
  return search.get('focus') || state?.record || null
}
