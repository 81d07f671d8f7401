import type { UserProfile } from '@/core/currentUserService'
import { canWriteRecords, isOwnerOrAdmin } from '@/core/roles'
import type { LiftPlan, LiftPlanAction } from '../liftPlanService'

interface OfferedAction {
  action: LiftPlanAction
  needsNote: boolean
}

const isOpen = ({ status }: LiftPlan) => status === 'DRAFT' || status === 'REJECTED'

/** Of an approved plan only the permit can still be chosen, until that is approved. */
export const mayEdit = (plan: LiftPlan, profile: UserProfile | null) =>
  (isOpen(plan) || plan.lacksPermit) && canWriteRecords(profile?.roleKey)

/** The steps that somebody may take with a plan. Its author judges nothing. */
export function offeredActions(plan: LiftPlan, profile: UserProfile | null): OfferedAction[] {
  const { status, createdBy } = plan
  const isApprover = isOwnerOrAdmin(profile)
  const isJudge = createdBy !== profile?.id && (isApprover || profile?.roleKey === 'supervisor')
  const steps: (OfferedAction | false)[] = [
    isOpen(plan) && { action: 'SUBMIT', needsNote: false },
    status === 'SUBMITTED' && isJudge && { action: 'REVIEW', needsNote: true },
    status === 'REVIEWED' && isJudge && isApprover && { action: 'APPROVE', needsNote: false },
    (status === 'SUBMITTED' || (status === 'REVIEWED' && isApprover)) &&
      isJudge && { action: 'REJECT', needsNote: true },
    ['SUBMITTED', 'REVIEWED', 'APPROVED'].includes(status) && { action: 'REVISE', needsNote: true },
  ]
  return canWriteRecords(profile?.roleKey) ? steps.filter((step) => step !== false) : []
}
