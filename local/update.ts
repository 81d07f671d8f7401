import { cpSync, existsSync, renameSync, rmSync } from 'node:fs'
import { join } from 'node:path'
import { type Database, openDatabaseBeside } from './postgres/database.ts'
import { type Migration, migrate } from './postgres/migrations.ts'
import { CannotStart } from './settings.ts'

/** Where an update works, and where the records wait until their copy has taken their place. */
const workshopOf = (records: string) => `${records}-update`
const waitingOf = (records: string) => join(workshopOf(records), 'before')

/** Runs files on a copy of the records, and opens it in their place once it is whole. */
export async function update(root: string, records: string, missing: Migration[]): Promise<Database> {
  console.log('Updating the records…')
  const copy = join(workshopOf(records), 'copy')
  try {
    for (const end of ['', '.key']) cpSync(records + end, copy + end, { recursive: true })
    const database = await openDatabaseBeside(root, copy)
    await migrate(database, missing).finally(database.close)
    renameSync(records, waitingOf(records))
    renameSync(copy, records)
    // On a disk that is full by now it would not open.
    const updated = await openDatabaseBeside(root, records)
    const before = `${records}-until-${new Date().toISOString().replaceAll(':', '.')}`
    renameSync(waitingOf(records), before)
    recover(records)
    console.log(`The records are up to date. As they were before, they lie in ${before}.`)
    return updated
  } catch (error) {
    recover(records)
    const reason = error instanceof Error ? error.message : String(error)
    throw new CannotStart(`The records could not be updated, and are as they were. ${reason}`)
  }
}

/** Takes back what an update left that broke off. */
export function recover(records: string) {
  if (existsSync(waitingOf(records))) {
    rmSync(records, { recursive: true, force: true })
    renameSync(waitingOf(records), records)
  }
  rmSync(workshopOf(records), { recursive: true, force: true })
}
