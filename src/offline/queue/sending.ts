import { sessionHere } from '@/core/authService'
import { backendClient } from '@/core/backendClient'
import { backendService } from '@/core/backendService'
import { isUnheard } from '@/core/isUnheard'
import { fail, type ServiceResult, UNANSWERED } from '@/core/serviceResult'
import {
  accountOnDevice,
  type OfflineDatabase,
  type OfflineStores,
  openOfflineDatabase,
  type WaitingStore,
} from './database'

/** What one account has waiting on this device, while it is being sent. */
export interface Queue {
  account: string
  database: OfflineDatabase
}

/** What the signed-in account has waiting. */
export async function openQueue(): Promise<Queue> {
  const account = accountOnDevice()
  return { account, database: await openOfflineDatabase(account) }
}

export const byAge = (one: { createdAt: string }, other: { createdAt: string }) =>
  one.createdAt < other.createdAt ? -1 : Number(one.createdAt > other.createdAt)

export interface SyncStepResult {
  synced: number
  failed: number
}

/** A record that got no answer is neither sent nor failed: it goes on waiting. */
export type Outcome = keyof SyncStepResult | 'waiting'

export const backend = backendService({ unavailable: 'Service unavailable.' })

const ANSWER_MS = 60_000
/** What the slowest network that is worth waiting for carries: 40 kbit/s. */
const BYTES_PER_MS = 5

const inTime = <T>(work: Promise<T>, otherwise: T, bytes = 0) =>
  Promise.race([
    work,
    new Promise<T>((resolve) => setTimeout(resolve, ANSWER_MS + bytes / BYTES_PER_MS, otherwise)),
  ])

/**
 * Limits a request's time: on a site's network it can hang for ever, and everything else would wait for it. What was refused
 * because its session had ended counts as unanswered.
 */
export async function answerOf<T>(
  request: Promise<ServiceResult<T>>,
  file?: Blob,
): Promise<ServiceResult<T>> {
  const session = sessionHere()
  const answer = await inTime(request, fail('Request timeout', UNANSWERED), file?.size)
  return !answer.success && (await isUnheard(answer, session)) ? fail(answer.message, UNANSWERED) : answer
}

/** Checks that the same person is still signed in, because nobody may send another person's records. */
export async function requireSession(account: string) {
  const answer = await inTime(backendClient.getClient().auth.getSession(), null)
  if (answer?.data.session?.user.id !== account) throw new Error('No authenticated session.')
}

/** Sends one record after another, whatever becomes of each. */
export async function sendEach<Entry>(
  { account }: Queue,
  records: Entry[],
  send: (record: Entry) => Promise<Outcome>,
): Promise<SyncStepResult> {
  const result = { synced: 0, failed: 0 }
  for (const record of records) {
    await requireSession(account)
    const outcome = await send(record)
    if (outcome !== 'waiting') result[outcome]++
  }
  return result
}

/** Stores a record's new state. On a full disk the record keeps its old one. */
export const note = <Name extends 'tasks' | WaitingStore>(
  { database }: Queue,
  store: Name,
  record: OfflineStores[Name]['value'],
) => database.put(store, record).catch(() => {})

/** Sends records that need one request each. One that was taken is removed; a refused one stays, with the reason. */
export async function sendAll<Name extends 'pendingCalculations' | 'pendingEvidence'>(
  queue: Queue,
  store: Name,
  request: (record: OfflineStores[Name]['value']) => Promise<ServiceResult<unknown>>,
  isIncluded: (record: OfflineStores[Name]['value']) => boolean = () => true,
) {
  const records = (await queue.database.getAll(store)).filter(isIncluded)
  return sendEach(queue, records, async (record) => {
    const { success, message } = await request(record)
    if (success) await queue.database.delete(store, record.id)
    else await note(queue, store, { ...record, status: 'failed', error: message })
    return success ? 'synced' : 'failed'
  })
}
