/*
 * Lists evidence files together with the task each belongs to and the name of the person who added
 * it. The files are read first, because the ids in their rows decide which tasks and people to ask
 * for. Those two lookups then run side by side, and the rows are joined to them in memory. A
 * failure in any of the three reads is returned as it stands, so a caller never gets a half-joined
 * list.
 */
import { lookUp, lookUpPeople } from '@/core/lookUp'
import { ok, type ServiceResult } from '@/core/serviceResult'
import type { SafetyActivityKey } from '@/work/activities'
import type { OrganizationEvidence, StoredFile } from './records'
import { evidence } from './services'
import { FILE_COLUMNS } from './taskEvidence'

interface EvidenceRow extends StoredFile {
  entityType: string
  entityId: string
  capturedBy: string | null
}

interface TaskRow {
  id: string
  title: string
  activityKey: SafetyActivityKey
}

const readFiles = () =>
  evidence.list<EvidenceRow>((client) =>
    client
      .from('safety_evidence')
      .select(`${FILE_COLUMNS}, entityType:entity_type, entityId:entity_id, capturedBy:captured_by`)
      .order('captured_at', { ascending: false }),
  )

/** Every file of the organisation that the caller may see, newest first, with its task and whoever added it. */
export async function listOrganizationEvidence(): Promise<ServiceResult<OrganizationEvidence[]>> {
  const files = await readFiles()
  if (!files.success) return files
  // A file of another record gives null, which keeps its id out of the question about tasks.
  const taskIds = files.data.map(({ entityType, entityId }) => (entityType === 'TASK' ? entityId : null))
  const [tasks, people] = await Promise.all([
    lookUp<TaskRow>(evidence, taskIds, (client) =>
      client.from('safety_tasks').select('id, title, activityKey:activity_key'),
    ),
    lookUpPeople(
      evidence,
      files.data.map(({ capturedBy }) => capturedBy),
    ),
  ])
  if (!tasks.success) return tasks
  if (!people.success) return people
  return ok(
    files.data.map(({ entityType, entityId, capturedBy, ...file }) => {
      // The type is checked again so that the id of another record is not looked for among tasks.
      // Without a match the three task fields become null and the file stays listed.
      const task = entityType === 'TASK' ? tasks.data.get(entityId) : undefined
      return {
        ...file,
        taskId: task?.id ?? null,
        taskTitle: task?.title ?? null,
        activityKey: task?.activityKey ?? null,
        capturedByName: people.data.get(capturedBy)?.fullName ?? null,
      }
    }),
  )
}
