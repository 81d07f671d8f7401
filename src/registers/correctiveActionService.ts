import { backendService } from '@/core/backendService'
import type { WrittenRecord } from '@/core/useAskOfWriter'
import { ok, type ServiceResult } from '@/core/serviceResult'

/** What may raise an action. */
export type ActionSource =
  | 'FINDING'
  | 'INCIDENT'
  | 'OTHER'
  | 'DRILL'
  | 'MOC'
  | 'WORKER_REPORT'
  | 'ASSURANCE'
  | 'OBSERVATION'
  | 'SHIFT_INSPECTION'

export const CAPA_STATUSES = ['OPEN', 'IN_PROGRESS', 'DONE', 'VERIFIED', 'CANCELLED'] as const
export type ActionStatus = (typeof CAPA_STATUSES)[number]

/** Where an action may go from each status, in the order in which the moves are offered. */
export const CAPA_TRANSITIONS: Record<ActionStatus, Exclude<ActionStatus, 'OPEN'>[]> = {
  OPEN: ['IN_PROGRESS', 'DONE', 'CANCELLED'],
  IN_PROGRESS: ['DONE', 'CANCELLED'],
  DONE: ['VERIFIED', 'IN_PROGRESS'],
  VERIFIED: [],
  CANCELLED: [],
}

export interface CorrectiveAction {
  id: string
  sourceType: ActionSource
  /** The record that raised it; none for OTHER. */
  sourceId: string | null
  title: string
  description: string | null
  priority: 'LOW' | 'MEDIUM' | 'HIGH' | 'CRITICAL'
  actionType: 'CORRECTIVE' | 'PREVENTIVE'
  projectId: string | null
  assignedUserId: string | null
  dueDate: string | null
  status: ActionStatus
  completionNote: string | null
  createdBy: string | null
  createdAt: string
  completedBy: string | null
  completedAt: string | null
  verifiedBy: string | null
  verifiedAt: string | null
  /** What somebody else judged later. */
  effectiveness: 'EFFECTIVE' | 'INEFFECTIVE' | null
  /** What it said, to be sent back with the word that it was done. */
  seen: WrittenRecord['seen']
}

/** What has become of it: one that was verified has not always helped. */
export const outcomeOf = ({ status, effectiveness }: Pick<CorrectiveAction, 'status' | 'effectiveness'>) =>
  effectiveness === 'INEFFECTIVE' ? effectiveness : status

/** Still to be done, and its day has passed. */
export const isOverdue = ({ status, dueDate }: Pick<CorrectiveAction, 'status' | 'dueDate'>, today: string) =>
  (status === 'OPEN' || status === 'IN_PROGRESS') && dueDate !== null && dueDate < today

export type ActionDetails = Partial<
  Pick<
    CorrectiveAction,
    'title' | 'description' | 'assignedUserId' | 'dueDate' | 'priority' | 'actionType' | 'projectId'
  >
>

interface NewCorrectiveAction extends Pick<CorrectiveAction, 'sourceType' | 'sourceId' | 'title'> {
  description?: string
  assignedUserId?: string
  dueDate?: string
}

const backend = backendService({
  unavailable: 'Service unavailable.',
  refused: 'The request was not completed.',
})

/** With more ids the address becomes too long for servers. */
const SOURCES_IN_ONE_QUESTION = 100

/** What has to be done so that something does not happen again, whatever raised it. */
class CorrectiveActionService {
  /** Newest first: all of them, or those that these records have raised. */
  async listCorrectiveActions(sourceIds?: string[]): Promise<ServiceResult<CorrectiveAction[]>> {
    if (!sourceIds) return this.read()
    const found: CorrectiveAction[] = []
    for (let from = 0; from < sourceIds.length; from += SOURCES_IN_ONE_QUESTION) {
      const some = await this.read(sourceIds.slice(from, from + SOURCES_IN_ONE_QUESTION))
      if (!some.success) return some
      found.push(...some.data)
    }
    return ok(found)
  }

  private read(sourceIds?: string[]) {
    return backend.list<CorrectiveAction>((client) => {
      const rows = client.from('safety_corrective_actions').select(
        `id, sourceType:source_type, sourceId:source_id, title, description, priority, actionType:action_type,
         projectId:project_id, assignedUserId:assigned_user_id, dueDate:due_date, status,
         completionNote:completion_note, createdBy:created_by, createdAt:created_at, completedBy:completed_by,
         completedAt:completed_at, verifiedBy:verified_by, verifiedAt:verified_at, effectiveness, seen:edits`,
      )
      return (sourceIds ? rows.in('source_id', sourceIds) : rows).order('created_at', { ascending: false })
    })
  }

  create({ sourceType, sourceId, title, description, assignedUserId, dueDate }: NewCorrectiveAction) {
    return backend.callOnce<{ correctiveActionId: string }>('create_norva_site_safety_corrective_action', {
      p_source_type: sourceType,
      p_source_id: sourceId,
      p_title: title,
      p_description: description || null,
      p_assigned_user_id: assignedUserId || null,
      p_due_date: dueDate || null,
    })
  }

  /** Changes only the given fields. */
  changeDetails(id: string, fields: ActionDetails) {
    return backend.act('update_norva_site_safety_corrective_action_details', { p_id: id, p_fields: fields })
  }

  move({ id, seen }: Pick<CorrectiveAction, 'id' | 'seen'>, status: ActionStatus, note = '') {
    return backend.act('update_norva_site_safety_corrective_action_status', {
      p_id: id,
      p_status: status,
      p_note: note || null,
      p_seen: seen,
    })
  }
}

export const correctiveActionService = new CorrectiveActionService()
