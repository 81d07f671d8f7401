import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type Database, openDatabaseBeside, SIGNED_OUT } from './database.ts'

const folder = mkdtempSync(join(tmpdir(), 'database-'))
let database: Database

beforeAll(async () => {
  database = await openDatabaseBeside('.', join(folder, 'records'))
  await database.postgres.exec('create role anon; create table notes (text text)')
})
afterAll(async () => {
  await database.close()
  rmSync(folder, { recursive: true })
})

const ENDLESS = `select count(*) from generate_series(1, 1e12::bigint)`
const note = (text: string) => database.postgres.query('insert into notes values ($1)', [text])

test('a question without end is ended, others are answered, and what was answered is kept', async () => {
  await note('before')
  const endless = database.as(SIGNED_OUT, async (transaction) => {
    await expect(transaction.query(ENDLESS)).rejects.toMatchObject({ code: '57014' })
    // The next engine would answer with every right.
    await transaction.query(`insert into notes values ('in nobody''s name')`)
  })
  const behind = note('behind')
  let otherWork = 0
  const timer = setInterval(() => (otherWork += 1), 10)
  await behind.finally(() => clearInterval(timer))
  // The server went on with it meanwhile.
  expect(otherWork).toBeGreaterThan(10)
  await expect(endless).rejects.toMatchObject({ code: '57P01' })
  const { rows } = await database.postgres.query('select text from notes')
  expect(rows).toEqual([{ text: 'before' }, { text: 'behind' }])
})

test('the engine has the major version that made the records, as hosted projects do: another opens none', async () => {
  const { rows } = await database.postgres.query<{ major: number }>(
    `select current_setting('server_version_num')::int / 10000 as major`,
  )
  expect(readFileSync('supabase/config.toml', 'utf8')).toContain(`major_version = ${rows[0]!.major}\n`)
})

test('a table is read to its end after it grew, and after it was cut short', async () => {
  const lengths = []
  for (const change of [
    `create table marks as select generate_series(1, 5000) as mark`,
    `insert into marks select generate_series(5001, 20000)`,
    `delete from marks where mark > 100`,
    `vacuum marks`,
    `insert into marks select generate_series(101, 3000)`,
  ]) {
    await database.postgres.exec(change)
    const { rows } = await database.postgres.query<{ count: number }>('select count(*) from marks')
    lengths.push(rows[0]!.count)
  }
  expect(lengths).toEqual([5000, 20_000, 100, 100, 3000])
})

test('whoever listens hears of what was said while the database began again', async () => {
  let heard = 0
  await database.postgres.listen('news', () => (heard += 1))
  await database.postgres.exec('notify news')
  expect(heard).toBe(1)
  await expect(database.postgres.exec(ENDLESS, 100)).rejects.toThrow()
  await database.postgres.exec('notify news')
  expect(heard).toBe(3)
})

test('thousands of refusals change nothing', async () => {
  for (let count = 0; count < 15_000; count += 1) {
    await database.postgres.query('select 1 / 0').catch(() => {})
  }
  expect((await database.postgres.query('select 1 as one')).rows).toEqual([{ one: 1 }])
})
