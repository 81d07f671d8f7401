import { spawnSync } from 'node:child_process'
import {
  mkdirSync,
  mkdtempSync,
  readdirSync,
  renameSync,
  rmSync,
  statSync,
  symlinkSync,
  writeFileSync,
} from 'node:fs'
import { readFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openInstallation } from './installation.ts'
import { occupy } from './occupation.ts'
import type { Settings } from './settings.ts'

let root: string
let settings: Settings

/** Adds or changes a file of SQL. */
const write = (path: string, sql: string) => writeFileSync(join(root, 'supabase', path), sql)

beforeEach(() => {
  root = mkdtempSync(join(tmpdir(), 'installation-'))
  for (const folder of ['supabase/migrations', 'supabase/schemas', 'data'])
    mkdirSync(join(root, folder), { recursive: true })
  symlinkSync(resolve('local'), join(root, 'local'))
  write('migrations/1_notes.sql', 'create table notes (text text);')
  write('schemas/1_notes.sql', 'create table notes (text text, colour text);')
  write('seed.sql', `insert into notes values ('from the seed')`)
  const folder = join(root, 'data')
  settings = { root, port: 0, host: '127.0.0.1', folder, demoPassword: undefined, source: 'migrations' }
})
afterEach(() => rmSync(root, { recursive: true }))

/** Opens the records, notes something, and answers all notes, and what else was asked for. */
async function note(text: string, more = `select '' where false`) {
  const { database, secret, serviceKey, demonstration } = await openInstallation(settings)
  await database.postgres.query('insert into notes (text) values ($1)', [text])
  const { rows } = await database.postgres.query<{ text: string }>(
    `select text from notes union all (${more})`,
  )
  await database.close()
  return { notes: rows.map((row) => row.text), keys: [secret, serviceKey, demonstration.password] }
}

const found = () => readdirSync(settings.folder).map((name) => name.replace(/until-.+/, 'until'))

const MADE = ['installation.json', 'records', 'records.key']

test('keeps records, secrets, keys and password through updates, and all as it was where one fails', async () => {
  const { keys } = await note('one')
  expect(statSync(join(settings.folder, 'installation.json')).mode & 0o777).toBe(0o600)
  write(
    'migrations/2_colours.sql',
    `alter table notes add colour text; select vault.create_secret('blue', 'best')`,
  )
  const secret = 'select decrypted_secret as text from vault.decrypted_secrets'
  expect(await note('two', secret)).toEqual({ notes: ['from the seed', 'one', 'two', 'blue'], keys })
  const KEPT = ['installation.json', 'records', 'records-until', 'records.key']
  expect(found()).toEqual(KEPT)

  write('migrations/3_half.sql', `insert into notes values ('from half an update')`)
  write('migrations/4_rest.sql', 'alter table notes add weight int not null')
  await expect(openInstallation(settings)).rejects.toThrow(/as they were\. 4_rest\.sql: .*null values/)
  expect(found()).toEqual(KEPT)
  for (const name of ['3_half', '4_rest']) rmSync(join(root, `supabase/migrations/${name}.sql`))
  // As somebody leaves it who kills an update at its last moment.
  mkdirSync(join(settings.folder, 'records-update'))
  renameSync(join(settings.folder, 'records'), join(settings.folder, 'records-update/before'))
  mkdirSync(join(settings.folder, 'records'))
  expect((await note('three')).notes).toEqual(['from the seed', 'one', 'two', 'three'])
  expect(found()).toEqual(KEPT)

  write('migrations/1_notes.sql', 'create table notes (text text); --')
  await expect(openInstallation(settings)).rejects.toThrow('its 1_notes.sql is missing here, or was changed')
  expect(found()).toEqual(KEPT)

  // The version before the update says how to go back to its records.
  write('migrations/1_notes.sql', 'create table notes (text text);')
  rmSync(join(root, 'supabase/migrations/2_colours.sql'))
  const refusal = await openInstallation(settings).then(() => '', String)
  const [, since, until] = /rename records to (\S+), and then (\S+) to records\.$/.exec(refusal)!
  renameSync(join(settings.folder, 'records'), join(settings.folder, since!))
  await expect(openInstallation(settings)).rejects.toThrow(`Rename ${since} or ${until} to records`)
  renameSync(join(settings.folder, until!), join(settings.folder, 'records'))
  expect((await note('four')).notes).toEqual(['from the seed', 'one', 'four'])
})

test('begins afresh where the code changes, and sets the records aside', async () => {
  settings.source = 'schemas'
  const { keys } = await note('one')
  write('schemas/2_more.sql', 'create table more ();')
  writeFileSync(join(settings.folder, 'mine.txt'), 'somebody put this here')
  const second = await note('two')
  expect(second.notes).toEqual(['from the seed', 'two'])
  expect(second.keys).not.toEqual(keys)
  expect(found()).toEqual(['installation.json', 'mine.txt', 'records', 'records.key', 'until'])
  const aside = readdirSync(settings.folder).find((name) => name.startsWith('until-'))!
  expect(readdirSync(join(settings.folder, aside)).toSorted()).toEqual(MADE)
  expect(await readFile(join(settings.folder, 'mine.txt'), 'utf8')).toBe('somebody put this here')
})

test('begins again after a first start that broke off', async () => {
  const seed = join(root, 'supabase/seed.sql')
  const whole = await readFile(seed)
  writeFileSync(seed, `${whole.toString()}; insert into nowhere values (1)`)
  await expect(openInstallation(settings)).rejects.toThrow('nowhere')
  writeFileSync(seed, whole)
  expect((await note('one')).notes).toEqual(['from the seed', 'one'])
  expect(found()).toEqual(MADE)
})

test('lets one process at a time into the folder, whatever earlier ones left behind', async () => {
  const { folder } = settings
  const ended = spawnSync(process.execPath, ['-e', '']).pid
  // One that crashed, and one whose number a living process bears now.
  for (const pid of [ended, process.pid]) writeFileSync(join(folder, `in-use-by-${pid}-at-1-x`), '')
  const leave = await occupy(folder)
  await expect(occupy(folder)).rejects.toThrow(`in use by process ${process.pid}`)
  expect(readdirSync(folder)).toHaveLength(1)
  leave()
  ;(await occupy(folder))()
  expect(readdirSync(folder)).toEqual([])
})
