import { spawnSync } from 'node:child_process'
import { mkdirSync, mkdtempSync, readdirSync, rmSync, statSync, symlinkSync, writeFileSync } from 'node:fs'
import { readFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openInstallation } from './installation.ts'
import { occupy } from './occupation.ts'
import type { Settings } from './settings.ts'

let root: string
let settings: Settings

beforeEach(() => {
  root = mkdtempSync(join(tmpdir(), 'installation-'))
  for (const folder of ['supabase/migrations', 'data']) mkdirSync(join(root, folder), { recursive: true })
  symlinkSync(resolve('local'), join(root, 'local'))
  writeFileSync(join(root, 'supabase/migrations/1.sql'), 'create table notes (text text);')
  writeFileSync(join(root, 'supabase/seed.sql'), `insert into notes values ('from the seed')`)
  settings = { root, port: 0, host: '127.0.0.1', folder: join(root, 'data'), demoPassword: undefined }
})
afterEach(() => rmSync(root, { recursive: true }))

/** Opens the records, notes something, and answers all notes. */
async function note(text: string) {
  const { database, secret, serviceKey, demonstration } = await openInstallation(settings)
  await database.postgres.query('insert into notes values ($1)', [text])
  const { rows } = await database.postgres.query<{ text: string }>('select text from notes')
  await database.close()
  return { notes: rows.map((row) => row.text), keys: [secret, serviceKey, demonstration.password] }
}

test('keeps records, keys and password until the migrations change, and then sets them aside', async () => {
  const first = await note('one')
  const second = await note('two')
  expect(second).toEqual({ notes: ['from the seed', 'one', 'two'], keys: first.keys })
  expect(statSync(join(settings.folder, 'installation.json')).mode & 0o777).toBe(0o600)

  writeFileSync(join(root, 'supabase/migrations/2.sql'), 'create table more ();')
  writeFileSync(join(settings.folder, 'mine.txt'), 'somebody put this here')
  const third = await note('three')
  expect(third.notes).toEqual(['from the seed', 'three'])
  expect(third.keys).not.toEqual(first.keys)
  const aside = readdirSync(settings.folder).find((name) => name.startsWith('until-'))!
  expect(readdirSync(join(settings.folder, aside)).toSorted()).toEqual([
    'installation.json',
    'records',
    'records.key',
  ])
  expect(await readFile(join(settings.folder, 'mine.txt'), 'utf8')).toBe('somebody put this here')
})

test('begins again after a first start that broke off', async () => {
  const seed = join(root, 'supabase/seed.sql')
  const whole = await readFile(seed)
  writeFileSync(seed, `${whole.toString()}; insert into nowhere values (1)`)
  await expect(openInstallation(settings)).rejects.toThrow('nowhere')
  writeFileSync(seed, whole)
  expect((await note('one')).notes).toEqual(['from the seed', 'one'])
  expect(readdirSync(settings.folder).toSorted()).toEqual(['installation.json', 'records', 'records.key'])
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
