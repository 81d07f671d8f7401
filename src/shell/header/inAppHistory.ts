import type { NavigationType } from 'react-router'

/** One entry of the browser's history; its key stays the same however often it is returned to. */
export interface Visit {
  key: string
  path: string
  /** Its place among all entries of the tab. */
  place: number
}

export interface InAppHistory {
  visits: readonly Visit[]
  position: number
}

export const startHistory = (visit: Visit): InAppHistory => ({ visits: [visit], position: 0 })

/** Follows one move of the router, which says itself whether it was a step through the history. */
export function recordVisit(history: InAppHistory, visit: Visit, move: `${NavigationType}`): InAppHistory {
  const { visits, position } = history
  if (move === 'PUSH') return { visits: [...visits.slice(0, position + 1), visit], position: position + 1 }
  if (move === 'REPLACE') return { visits: visits.with(position, visit), position }
  const reached = visits.findIndex(({ key }) => key === visit.key)
  if (reached >= 0) return { visits, position: reached }
  // A page from before the frame appeared, or from after it when the tab was loaded again in between.
  const at = visit.place > visits[position]!.place ? position + 1 : position
  return { visits: visits.toSpliced(at, 0, visit), position: at }
}

/** Opening a record within a page changes only the query, so it is no place to go back to. */
const hasOtherPage = (visits: readonly Visit[], path: string) => visits.some((visit) => visit.path !== path)

export function reachOf({ visits, position }: InAppHistory) {
  const path = visits[position]?.path ?? ''
  return {
    canGoBack: hasOtherPage(visits.slice(0, position), path),
    canGoForward: hasOtherPage(visits.slice(position + 1), path),
  }
}
