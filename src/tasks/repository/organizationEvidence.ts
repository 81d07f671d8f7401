import { readAllRows } from '@/core/readAllRows'
import { ok } from '@/core/serviceResult'
import type { SafetyActivityKey } from '../activities'
import { lookUp } from './lookUp'
import type { OrganizationEvidence } from './records'
import { evidence } from './services'
import { FILE_COLUMNS } from './taskEvidence'

interface EvidenceRow extends Pick<OrganizationEvidence, 'id' | 'fileUrl' | 'fileKind' | 'capturedAt'> {
  entityType: string
  entityId: string
  capturedBy: string | null
}

/** Every file of the organisation that the caller may see, newest first, with its task and whoever added it. */
export const listOrganizationEvidence = () =>
  evidence.attempt<OrganizationEvidence[]>(async (client) => {
    const files = await evidence.ask<EvidenceRow[]>(() =>
      readAllRows<EvidenceRow>((from, to) =>
        client
          .from('safety_evidence')
          .select(`${FILE_COLUMNS}, entityType:entity_type, entityId:entity_id, capturedBy:captured_by`, {
            count: 'exact',
          })
          .order('captured_at', { ascending: false })
          .order('id')
          .range(from, to),
      ),
    )
    if (!files.success) return files
    const taskOf = ({ entityType, entityId }: EvidenceRow) => (entityType === 'TASK' ? entityId : null)
    const [tasks, people] = await Promise.all([
      lookUp<{ id: string; title: string; activityKey: SafetyActivityKey }>(
        evidence,
        'safety_tasks',
        'id, title, activityKey:activity_key',
        files.data.map(taskOf),
      ),
      lookUp<{ id: string; fullName: string }>(
        evidence,
        'users',
        'id, fullName:full_name',
        files.data.map(({ capturedBy }) => capturedBy),
      ),
    ])
    if (!tasks.success) return tasks
    if (!people.success) return people
    return ok(
      files.data.map((file) => {
        const task = tasks.data.get(taskOf(file))
        return {
          id: file.id,
          fileUrl: file.fileUrl,
          fileKind: file.fileKind,
          capturedAt: file.capturedAt,
          taskId: task?.id ?? null,
          taskTitle: task?.title ?? null,
          activityKey: task?.activityKey ?? null,
          capturedByName: people.data.get(file.capturedBy)?.fullName ?? null,
        }
      }),
    )
  })
