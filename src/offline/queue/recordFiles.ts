import { withPatience } from '@/core/patience'
import { UNANSWERED } from '@/core/serviceResult'
import { attachFile } from '../attachFile'
import { oneTabAtATime } from './oneTabAtATime'
import { announceQueued } from './queueChanges'
import type { RecordFile } from './records'
import { answerOf, byAge, note, openQueue, sendEach, type Queue } from './sending'

/** Those that wait for a record, or for any. A task's own evidence is sent with the task. */
export async function recordFilesIn({ database }: Pick<Queue, 'database'>, record?: string) {
  const evidence = await database.getAllFromIndex('pendingEvidence', 'localTaskId', record)
  return evidence.filter((one): one is RecordFile => one.attached !== undefined).toSorted(byAge)
}

/** What became of a record's files. Those that got no answer go on waiting. */
export interface SentFiles {
  synced: number
  refused: Pick<RecordFile, 'fileName' | 'error'>[]
}

/**
 * Sends what waits for a record. Each record has a lock of its own: an upload that
 * hangs holds up no other record, and no inspection.
 */
export async function sendFilesOf(record: string) {
  const queue = await openQueue()
  const refused: RecordFile[] = []
  const { synced } = await oneTabAtATime(`norva_site_safety_files ${queue.account} ${record}`, async () =>
    sendEach(queue, await recordFilesIn(queue, record), async (waiting) => {
      const { id, file, attached } = waiting
      const answer = await answerOf(attachFile(file, attached), file)
      if (answer.success) {
        await queue.database.delete('pendingEvidence', id)
        return 'synced'
      }
      if (answer.code === UNANSWERED) return 'waiting'
      refused.push({ ...waiting, status: 'failed', error: answer.message })
      await note(queue, 'pendingEvidence', refused.at(-1)!)
      return 'failed'
    }),
  )
  announceQueued()
  return { synced, refused }
}

/** Sends what waits for one record after the other, and begins with the next one when it takes long. */
export async function sendRecordFiles() {
  const files = await recordFilesIn(await openQueue())
  for (const record of new Set(files.map(({ localTaskId }) => localTaskId)))
    await withPatience(sendFilesOf(record))
}
