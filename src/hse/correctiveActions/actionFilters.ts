import {
  CAPA_STATUSES,
  type ActionStatus,
  type CorrectiveAction,
  isOverdue,
} from '@/registers/correctiveActionService'
import { localDay } from '@/core/localMoment'

/** What the list may be narrowed to, in the order in which that is offered; all of them without a word. */
export const ACTION_FILTERS = ['ACTIVE', 'OVERDUE', '', ...CAPA_STATUSES] as const
export type ActionFilter = (typeof ACTION_FILTERS)[number]

const ACTIVE: readonly ActionStatus[] = ['OPEN', 'IN_PROGRESS', 'DONE']

interface Wanted {
  filter: ActionFilter
  /** Whether its line says what is searched. */
  isFound: (action: CorrectiveAction) => boolean
  /** Only what this person has to do. */
  assignee?: string
  today: string
}

function passes(action: CorrectiveAction, filter: ActionFilter, today: string) {
  if (filter === 'ACTIVE') return ACTIVE.includes(action.status)
  if (filter === 'OVERDUE') return isOverdue(action, today)
  return filter === '' || action.status === filter
}

export function isShown(action: CorrectiveAction, { filter, isFound, assignee, today }: Wanted) {
  return (
    passes(action, filter, today) &&
    (assignee === undefined || action.assignedUserId === assignee) &&
    isFound(action)
  )
}

/** What the figures above the list say, whatever it is narrowed to. */
export function countActions(actions: readonly CorrectiveAction[], today: string) {
  const count = (isCounted: (action: CorrectiveAction) => boolean) => actions.filter(isCounted).length
  return {
    open: count(({ status }) => status === 'OPEN' || status === 'IN_PROGRESS'),
    overdue: count((action) => isOverdue(action, today)),
    awaiting: count(({ status }) => status === 'DONE'),
    verified: count(
      ({ status, verifiedAt }) =>
        status === 'VERIFIED' && verifiedAt !== null && localDay(verifiedAt).startsWith(today.slice(0, 7)),
    ),
  }
}
