import type { Database } from '../postgres/database.ts'
import readCatalogue from './catalogue.sql?raw'
import announceChanges from './changes.sql?raw'

/** By name, with their types as SQL writes them. */
export type Columns = Map<string, string>

export interface Table {
  name: string
  columns: Columns
  key: string[]
}

/** A foreign key. */
export interface Reference {
  name: string
  from: string
  to: string
  columns: [own: string, other: string][]
  /** At most one row of `from` means the same row of `to`. */
  isUnique: boolean
}

export interface DatabaseFunction {
  name: string
  isSet: boolean
  isVoid: boolean
  isReading: boolean
  given: [name: string, type: string][]
  /** How many of them have no default. */
  needed: number
  /** Of the rows that it answers; null when it answers plain values. */
  columns: Columns | null
  table: string | null
}

/** Everything that a request may name. What it names is only ever looked up here. */
export interface Catalogue {
  tables: Map<string, Table>
  references: Reference[]
  functions: DatabaseFunction[]
}

const known = new WeakMap<Database, Promise<Catalogue>>()

/** Read once, and again after the schema has changed. */
export function catalogueOf(database: Database): Promise<Catalogue> {
  const catalogue = known.get(database) ?? watch(database).then(() => read(database))
  known.set(database, catalogue)
  return catalogue
}

const watched = new WeakSet<Database>()

async function watch(database: Database): Promise<void> {
  if (watched.has(database)) return
  watched.add(database)
  await database.postgres.exec(announceChanges)
  await database.postgres.listen('catalogue_changed', () => known.delete(database))
}

/** As the database answers it. */
interface Found {
  tables: { name: string; columns: Record<string, string>; key: string[] }[] | null
  references: Reference[] | null
  functions: (Omit<DatabaseFunction, 'columns'> & { columns: Record<string, string> | null })[] | null
}

const columnsOf = (columns: Record<string, string>): Columns => new Map(Object.entries(columns))

async function read(database: Database): Promise<Catalogue> {
  const { rows } = await database.postgres.query<{ catalogue: string }>(readCatalogue)
  const { tables, references, functions } = JSON.parse(rows[0]!.catalogue) as Found
  return {
    tables: new Map(tables?.map((table) => [table.name, { ...table, columns: columnsOf(table.columns) }])),
    references: references ?? [],
    functions: (functions ?? []).map((one) => ({ ...one, columns: one.columns && columnsOf(one.columns) })),
  }
}
