import { expect } from 'vitest'
import type { Database } from '../../local/postgres/database.ts'
import { MEMBERS, type Position, test } from './demonstration.ts'

/** The ids that paths are made of: each member's own, and the organisation's. */
async function findIds({ postgres }: Database): Promise<Record<string, string>> {
  const { rows } = await postgres.query<{ email: string; id: string; organization_id: string }>(
    `select email, id, organization_id from users where email like '%@demo.example'`,
  )
  const members = rows.map(({ email, id }) => [email.split('@')[0]!, id])
  return { ...Object.fromEntries(members), organisation: rows[0]!.organization_id }
}

const fill = (path: string, ids: Record<string, string>) =>
  path.replace(/\{(\w+)\}/g, (_, key: string) => ids[key]!)

const EVERYONE: Position[] = [...MEMBERS, 'portal', 'neighbour', 'unknown', 'nobody']

test.for<[bucket: string, path: string, allowed: Position[]]>([
  ['user-avatars', 'users/{viewer}/avatar-1.png', ['viewer']],
  ['user-avatars', 'users/{viewer}/deeper/avatar-1.png', []],
  ['organization-logos', 'organizations/{organisation}/logo-1.png', ['owner']],
  ['reference-library-sources', '{organisation}/1/law.pdf', ['owner']],
  ['reference-library-sources', 'global/1/law.pdf', []],
  ['task-evidence', '{organisation}/TASK/1/a.png', ['owner', 'admin', 'employee', 'supervisor']],
  ['task-evidence', '{organisation}/TASK/1/deeper/a.png', []],
  ['task-evidence', '{organisation}/NOTHING/1/a.png', []],
  ['task-evidence', '{organisation}/SIGNATURE_CREDENTIAL/{viewer}/a.png', ['viewer']],
  ['task-evidence', '{organisation}/a.png', []],
])('%s takes %s from %o only', async ([bucket, path, allowed], { as, database }) => {
  const name = fill(path, await findIds(database))
  const taken: Position[] = []
  for (const position of EVERYONE) {
    await as(position)
      .addFile(bucket, name)
      .then(
        () => taken.push(position),
        (error) => expect(error.message).toMatch(/violates row-level security|permission denied/),
      )
    await database.postgres.exec('delete from storage.objects')
  }
  expect(taken).toEqual(allowed)
})

test("references' sources are read by colleagues, and global ones by other organisations too", async ({
  as,
  database,
}) => {
  const { organisation } = await findIds(database)
  await database.postgres.query(
    `insert into storage.objects (bucket_id, name) values
     ('reference-library-sources', $1 || '/1/a.pdf'), ('reference-library-sources', 'global/1/a.pdf')`,
    [organisation],
  )
  const count = async (position: Position) =>
    (await as(position).read(`name from storage.objects where bucket_id = 'reference-library-sources'`))
      .length
  expect(await Promise.all(EVERYONE.map(count))).toEqual([2, 2, 2, 2, 2, 2, 0, 0, 1, 0, 0])
})
