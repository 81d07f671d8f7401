import { useAuth } from './auth'
import { useInTab } from './useInTab'

/**
 * What somebody has typed and not stored yet, or null. It outlives a reload and a page that was left, until it is changed to
 * null or the tab is closed. Nobody else who signs in there sees it.
 */
export const useTyped = <T>(name: string) => useInTab<T>(`typed ${useAuth().profile?.id} ${name}`)
