import { backendService, listOf } from '@/core/backendService'
import type { RoleKey } from '@/core/roles'

/** Kinds of record that are private to whoever wrote them, until they are shared. */
export type RecordType = 'TASK' | 'METHOD_STATEMENT' | 'RISK_ASSESSMENT'

/** Kinds of record whose log is shown. */
export type LoggedType =
  | RecordType
  | 'MOC'
  | 'CORRECTIVE_ACTION'
  | 'EQUIPMENT'
  | 'INCIDENT'
  | 'TOOLBOX_TALK'
  | 'PERMIT_RULE'

/** Approved by the author, or by the person chosen to decide. */
export type ApprovalLevel = 'SELF' | 'FINAL'

/** Each includes the one before. */
export type SharePermission = 'VIEW' | 'EDIT' | 'APPROVE'

/** A role's key, or 'owner'. */
type MemberRole = RoleKey | 'owner'

export interface FinalApprover {
  id: string
  name: string
  role: MemberRole
}

export interface RecordShare {
  userId: string
  name: string
  role: MemberRole
  permission: SharePermission
  sharedByName: string | null
}

export interface RecordEvent {
  action: string
  toStatus: string | null
  approvalLevel: ApprovalLevel | null
  /** None for what the system did by itself. */
  actorName: string | null
  actorRole: string | null
  at: string
  note: string | null
}

const backend = backendService({
  unavailable: 'Service unavailable.',
  refused: 'The request was not completed.',
})

const about = (type: string, id: string) => ({ p_record_type: type, p_record_id: id })

/** What every kind of record has in common: who sees it, who approves it, what became of it. */
class GovernanceRepository {
  listShares(type: RecordType, id: string) {
    return backend.call('list_norva_site_safety_record_shares', about(type, id), {
      gives: listOf<RecordShare>,
    })
  }

  share(type: RecordType, id: string, userId: string, permission: SharePermission) {
    const args = { ...about(type, id), p_user_id: userId, p_permission: permission }
    return backend.act('share_norva_site_safety_record', args)
  }

  unshare(type: RecordType, id: string, userId: string) {
    const args = { ...about(type, id), p_user_id: userId }
    return backend.act('unshare_norva_site_safety_record', args)
  }

  listEvents(type: LoggedType, id: string) {
    return backend.call(
      'list_norva_site_safety_record_events',
      { p_type: type, p_id: id },
      { gives: listOf<RecordEvent> },
    )
  }

  deleteRecord(type: RecordType, id: string, reason: string | null) {
    return backend.call('delete_norva_site_safety_record', { p_type: type, p_id: id, p_reason: reason })
  }

  listFinalApprovers() {
    return backend.call('list_norva_site_safety_final_approvers', {}, { gives: listOf<FinalApprover> })
  }

  submitForFinalApproval(type: RecordType, id: string, approverId: string, note: string) {
    const args = { ...about(type, id), p_approver_id: approverId, p_note: note || null }
    return backend.act('submit_norva_site_safety_for_final_approval', args)
  }

  /** A return makes it a draft again and needs a reason. */
  decideRiskAssessment(
    id: string,
    newStatus: 'APPROVED' | 'DRAFT',
    reason: string | null = null,
    seen: object | null = null,
  ) {
    const args = { p_risk_assessment_id: id, p_new_status: newStatus, p_reason: reason, p_seen: seen }
    return backend.act('decide_norva_site_safety_risk_assessment', args)
  }

  setUserRole(userId: string, role: RoleKey) {
    return backend.act('set_norva_site_safety_user_role', { p_user_id: userId, p_role_key: role })
  }
}

export const governanceRepository = new GovernanceRepository()
