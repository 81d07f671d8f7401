import type { Caller, Database, Transaction } from '../../local/postgres/database.ts'

/** What a function takes, by name. */
export type Arguments = Record<string, unknown>

export async function callFunction(
  transaction: Transaction,
  name: string,
  args: Arguments,
): Promise<unknown> {
  // A hosted project runs whatever is not volatile read-only.
  await transaction.query(
    `select set_config('transaction_read_only', bool_and(provolatile <> 'v')::text, true)
     from pg_proc where pronamespace = 'public'::regnamespace and proname = $1`,
    [name],
  )
  const given = Object.keys(args).map((argument, index) => `${argument} => $${index + 1}`)
  const { rows } = await transaction.query<{ answer: unknown }>(
    `select public.${name}(${given.join(', ')}) as answer`,
    Object.values(args),
  )
  return rows[0]?.answer
}

const ID = /[0-9a-f]{8}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{12}/g

/** The records that a value names. The id of a capture is the device's own, and names none yet. */
export const idsIn = (value: unknown): string[] =>
  JSON.stringify(value ?? null, (key, part) => (key === 'clientCaptureId' ? undefined : part)).match(ID) ?? []

async function countWrites(transaction: Transaction): Promise<number> {
  const { rows } = await transaction.query<{ writes: number }>(
    'select coalesce(sum(n_tup_ins + n_tup_upd + n_tup_del), 0)::int as writes from pg_stat_xact_user_tables',
  )
  return rows[0]!.writes
}

/** What a call shows to this caller and how many rows it writes. Nothing of it stays. A refused one does nothing. */
export async function tryCall(database: Database, caller: Caller, name: string, args: Arguments) {
  const outcome: { answer: unknown; writes: number } = { answer: undefined, writes: 0 }
  const attempt = database.as(caller, async (transaction) => {
    const before = await countWrites(transaction)
    outcome.answer = await callFunction(transaction, name, args)
    outcome.writes = (await countWrites(transaction)) - before
    await transaction.rollback()
  })
  await attempt.catch(() => {})
  return outcome
}
