import { randomBytes } from 'node:crypto'
import { existsSync, mkdirSync, readFileSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { type Database, openDatabaseBeside } from './postgres/database.ts'
import { type Migrations, migrate, prepare, readMigrations } from './postgres/migrations.ts'
import { seed } from './postgres/seed.ts'
import { type Settings, originOf } from './settings.ts'
import { seedFiles } from './storage/seedFiles.ts'
import type { Keys } from './tokens.ts'

/** What a data folder remembers of its first start. */
interface Installation extends Keys {
  /** The migrations that made the records. */
  madeWith: string
  demonstration: { password: string; accounts: string[] }
}

const RECORDS = 'records'
const MEMORY = 'installation.json'
/** Becomes the memory when the records are whole: whoever finds it finds the remains of a start that broke off. */
const UNFINISHED = `${MEMORY}.new`

export async function openInstallation(settings: Settings): Promise<Installation & { database: Database }> {
  const migrations = readMigrations(settings.root)
  const memory = join(settings.folder, MEMORY)
  const kept = existsSync(memory) && (JSON.parse(readFileSync(memory, 'utf8')) as Installation)
  if (kept && kept.madeWith === migrations.fingerprint) {
    return { ...kept, database: await openDatabaseBeside(settings.root, join(settings.folder, RECORDS)) }
  }
  clear(settings.folder)
  return install(settings, migrations, memory)
}

/** Sets earlier records aside, and removes those that were never whole. The folder may hold other things, which stay. */
function clear(folder: string) {
  const found = [MEMORY, RECORDS, `${RECORDS}.key`, 'files', 'mails'].filter((name) =>
    existsSync(join(folder, name)),
  )
  if (existsSync(join(folder, UNFINISHED)) && !found.includes(MEMORY)) {
    for (const name of found) rmSync(join(folder, name), { recursive: true })
    return
  }
  if (found.length === 0) return
  const aside = join(folder, `until-${new Date().toISOString().replaceAll(':', '.')}`)
  mkdirSync(aside)
  for (const name of found) renameSync(join(folder, name), join(aside, name))
  console.log(
    `The records were not made with these migrations. They now lie in ${aside}; starting with fresh ones.`,
  )
}

async function install(settings: Settings, migrations: Migrations, memory: string) {
  console.log('Making the records…')
  const password = settings.demoPassword ?? randomBytes(9).toString('base64url')
  const keys: Keys = {
    secret: randomBytes(32).toString('base64url'),
    serviceKey: `sb_secret_${randomBytes(32).toString('base64url')}`,
  }
  const unfinished = join(settings.folder, UNFINISHED)
  writeFileSync(unfinished, '', { mode: 0o600 })
  const { database, accounts } = await make(settings, migrations, password, keys)
  const installation: Installation = {
    ...keys,
    madeWith: migrations.fingerprint,
    demonstration: { password, accounts },
  }
  writeFileSync(unfinished, JSON.stringify(installation, null, 2))
  renameSync(unfinished, memory)
  return { ...installation, database }
}

async function make(settings: Settings, migrations: Migrations, password: string, keys: Keys) {
  const { folder, root } = settings
  const database = await openDatabaseBeside(root, join(folder, RECORDS))
  try {
    await prepare(database, migrations)
    await migrate(database, migrations)
    const accounts = await seed(database, root, password)
    await seedFiles({ ...keys, database, folder, origin: originOf(settings) }, root)
    return { database, accounts }
  } catch (error) {
    await database.close()
    throw error
  }
}
