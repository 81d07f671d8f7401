import { readFile } from 'node:fs/promises'
import { inject, test as base } from 'vitest'
import { type Caller, type Database, openDatabase, SIGNED_OUT } from '../../local/postgres/database.ts'
import { Person } from './person.ts'
import { RESTORE_ROWS } from './rows.ts'

/** Who can be tried: everybody of the demonstration, and two whom it does not know. */
const EMAILS = {
  owner: 'owner@demo.example',
  admin: 'admin@demo.example',
  employee: 'employee@demo.example',
  supervisor: 'supervisor@demo.example',
  reviewer: 'reviewer@demo.example',
  viewer: 'viewer@demo.example',
  workSupervisor: 'work.supervisor@demo.example',
  portal: 'portal@demo.example',
  /** Owns another organisation, and must see and change nothing of this one. */
  neighbour: 'owner@neighbour.example',
}
export type Position = keyof typeof EMAILS | 'unknown' | 'nobody'

const signedInAs = (sub: string): Caller => ({
  role: 'authenticated',
  claims: { role: 'authenticated', sub },
})

async function knowCallers({ postgres }: Database): Promise<Record<Position, Caller>> {
  const { rows } = await postgres.query<{ email: string; id: string }>('select email, id from auth.users')
  const ids = new Map(rows.map(({ email, id }) => [email, id]))
  const known = Object.entries(EMAILS).map(([position, email]) => [position, signedInAs(ids.get(email)!)])
  /** Has an account and belongs nowhere. */
  const unknown = signedInAs(crypto.randomUUID())
  return { ...Object.fromEntries(known), unknown, nobody: SIGNED_OUT }
}

/**
 * A test on the real SQL, with the demonstration as its seed left it.
 *
 *     test('only the owner renames a site', async ({ as }) => {
 *       await as('owner').call('save_site', { p_id: id, p_name: 'North' })
 *       expect(await as('viewer').refusal('save_site', { p_id: id, p_name: 'South' })).toBe('…')
 *     })
 */
export const test = base
  .extend('snapshot', { scope: 'worker' }, inject('snapshot'))
  .extend('callers', { scope: 'worker' }, async ({ snapshot }, { onCleanup }) => {
    const database = await openDatabase(undefined, new Blob([await readFile(snapshot)]))
    await database.postgres.exec(RESTORE_ROWS)
    onCleanup(database.close)
    return { database, known: await knowCallers(database) }
  })
  .extend('database', async ({ callers }, { onCleanup }) => {
    const { database } = callers
    onCleanup(async () => {
      await database.postgres.query('select pg_stat_force_next_flush()')
      await database.postgres.exec(RESTORE_ROWS)
    })
    return database
  })
  .extend(
    'as',
    ({ callers, database }) =>
      (position: Position) =>
        new Person(database, callers.known[position], callers.known.neighbour),
  )
