import { randomBytes } from 'node:crypto'
import { existsSync, mkdirSync, readFileSync, readdirSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { type Database, openDatabaseBeside } from './postgres/database.ts'
import { type Migration, listRun, migrate, readMigrations } from './postgres/migrations.ts'
import { seed } from './postgres/seed.ts'
import { CannotStart, type Settings, originOf } from './settings.ts'
import { seedFiles } from './storage/seedFiles.ts'
import type { Keys } from './tokens.ts'
import { recover, update } from './update.ts'

/** What a data folder remembers of its first start. */
interface Installation extends Keys {
  demonstration: { password: string; accounts: string[] }
}

const MEMORY = 'installation.json'
/** Becomes the memory when the records are whole: whoever finds it finds the remains of a start that broke off. */
const UNFINISHED = `${MEMORY}.new`

export async function openInstallation(settings: Settings): Promise<Installation & { database: Database }> {
  const migrations = readMigrations(settings.root, settings.source)
  const memory = join(settings.folder, MEMORY)
  const kept = existsSync(memory) && (JSON.parse(readFileSync(memory, 'utf8')) as Installation)
  const database = kept && (await openRecords(settings, migrations, kept))
  if (database) return { ...kept, database }
  clear(settings.folder)
  return install(settings, migrations, memory)
}

/** Opens the records that are there, up to date; none when they have to begin afresh. */
async function openRecords({ root, folder, source }: Settings, migrations: Migration[], kept: object) {
  // Made before anybody noted what they have run.
  if ('madeWith' in kept) return
  const records = join(folder, 'records')
  recover(records)
  if (!existsSync(records)) return
  const database = await openDatabaseBeside(root, records)
  const run = await listRun(database)
  const changed = run.find(({ name, sql }) => migrations.find((file) => file.name === name)?.sql !== sql)
  const missing = migrations.filter(({ name }) => run.every((file) => file.name !== name))
  if (!changed && missing.length === 0) return database
  await database.close()
  if (source === 'schemas') return
  if (changed) {
    throw new CannotStart(
      `The records in ${folder} are of another version: its ${changed.name} is missing here, or was changed. Nothing happened to them. Start that version, or choose another DATA_DIR.${wayBack(folder)}`,
    )
  }
  return update(root, records, missing)
}

/** How the records from before the last update take the place of those that are there. */
function wayBack(folder: string): string {
  const times = readdirSync(folder).flatMap((name) => /^records-until-(.+)/.exec(name)?.[1] ?? [])
  const time = times.toSorted().at(-1)
  if (!time) return ''
  return ` To go on without what was written since ${time}, rename records to records-since-${time}, and then records-until-${time} to records.`
}

/** What lies in the folder from earlier starts. */
const MADE = /^(installation\.json|records(\.key|-(until|since)-.+)?|files|mails)$/

/** Sets earlier records aside, and removes those that were never whole. The folder may hold other things, which stay. */
function clear(folder: string) {
  const found = readdirSync(folder).filter((name) => MADE.test(name))
  // Somebody who goes back from an update has forgotten the second name.
  const renamed = found.filter((name) => name.startsWith('records-'))
  if (renamed.length > 0 && !found.includes('records')) {
    throw new CannotStart(
      `${folder} has no folder records any more. Rename ${renamed.join(' or ')} to records, or choose another DATA_DIR.`,
    )
  }
  if (existsSync(join(folder, UNFINISHED)) && !found.includes(MEMORY)) {
    for (const name of found) rmSync(join(folder, name), { recursive: true })
    return
  }
  if (found.length === 0) return
  const aside = join(folder, `until-${new Date().toISOString().replaceAll(':', '.')}`)
  mkdirSync(aside)
  for (const name of found) renameSync(join(folder, name), join(aside, name))
  console.log(`The records were made with other SQL. They now lie in ${aside}; starting with fresh ones.`)
}

async function install(settings: Settings, migrations: Migration[], memory: string) {
  console.log('Making the records…')
  const password = settings.demoPassword ?? randomBytes(9).toString('base64url')
  const keys: Keys = {
    secret: randomBytes(32).toString('base64url'),
    serviceKey: `sb_secret_${randomBytes(32).toString('base64url')}`,
  }
  const unfinished = join(settings.folder, UNFINISHED)
  writeFileSync(unfinished, '', { mode: 0o600 })
  const { database, accounts } = await make(settings, migrations, password, keys)
  const installation: Installation = { ...keys, demonstration: { password, accounts } }
  writeFileSync(unfinished, JSON.stringify(installation, null, 2))
  renameSync(unfinished, memory)
  return { ...installation, database }
}

async function make(settings: Settings, migrations: Migration[], password: string, keys: Keys) {
  const { folder, root } = settings
  const database = await openDatabaseBeside(root, join(folder, 'records'))
  try {
    await migrate(database, migrations)
    const accounts = await seed(database, root, password)
    await seedFiles({ ...keys, database, folder, origin: originOf(settings) }, root)
    return { database, accounts }
  } catch (error) {
    await database.close()
    throw error
  }
}
