/*
 * Filters corrective actions by the day they were raised and by project, then splits the rest into
 * closed and open. Cancelled ones drop out first, so they weigh on no figure, not even the total.
 */
import { type CorrectiveAction, isOverdue } from '@/registers/correctiveActionService'
import { localDay } from '@/core/localMoment'

interface Chosen {
  projectId: string | null
  from: string
  to: string
  today: string
}

export interface ActionCounts {
  total: number
  closed: number
  open: number
  overdue: number
}

/** What has become of the actions that were raised in a period, of one project or of all. */
export function countActionsOf(actions: readonly CorrectiveAction[], chosen: Chosen): ActionCounts {
  const { projectId, from, to, today } = chosen
  const counted = actions.filter((action) => {
    // The local day, compared as text with both ends included: one raised on the last day still
    // counts.
    const day = localDay(action.createdAt)
    return (
      action.status !== 'CANCELLED' &&
      from <= day &&
      day <= to &&
      (projectId === null || action.projectId === projectId)
    )
  })
  // Open is what remains: of 5 counted with 3 closed, 2 are open.
  const closed = counted.filter(({ status }) => status === 'DONE' || status === 'VERIFIED').length
  return {
    total: counted.length,
    closed,
    open: counted.length - closed,
    overdue: counted.filter((action) => isOverdue(action, today)).length,
  }
}
