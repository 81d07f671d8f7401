import { functions } from './functions/endpoint.ts'
import type { Local } from './http.ts'
import { SIGNED_OUT } from './postgres/database.ts'

const MINUTE = 60_000

/** Does what a hosted project does every minute: reminders, expiries, and what waits to be sent. Answers what ends it. */
export async function startTimer(local: Local): Promise<() => void> {
  await doTimedWork(local)
  await countAgain(local)
  const timer = setInterval(() => {
    doTimedWork(local)
      .then(() => countAgain(local))
      .then(() => Promise.all(SENDERS.map((name) => call(name, local))))
      .catch((error: unknown) => console.error('Timed work failed:', error))
  }, MINUTE)
  return () => clearInterval(timer)
}

async function doTimedWork({ database }: Local): Promise<void> {
  // In a transaction of ours it could not keep what it has done.
  const [answer] = await database.postgres.exec('call private.do_timed_work()', MINUTE)
  for (const failure of answer!.rows[0]!.failures) console.error(failure)
}

/**
 * Lets the database know how full its tables are, as a hosted project does by itself. Without that it takes several times
 * as long to answer once there are some thousand records.
 */
async function countAgain({ database: { postgres } }: Local): Promise<void> {
  const { rows } = await postgres.query<{ name: string }>(
    `select oid::regclass::text as name from pg_class
     where relkind = 'r' and relnamespace <> all ('{pg_catalog, information_schema, pg_toast}'::regnamespace[])
       and (reltuples < 0 or pg_stat_get_mod_since_analyze(oid) > 50 + reltuples / 10)`,
  )
  for (const { name } of rows) await postgres.exec(`analyze ${name}`)
}

/** What these have to do, the database leaves for them. */
const SENDERS = ['send-messages', 'deliver-webhooks']

const call = (name: string, local: Local) =>
  functions(
    new Request(`${local.origin}/functions/v1/${name}`, { method: 'POST', body: '{}' }),
    `/${name}`,
    SIGNED_OUT,
    local,
  )
