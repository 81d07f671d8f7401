import type { PostgrestFilterBuilder, UnstableGetResult } from '@supabase/postgrest-js'
import type { SupabaseClient } from '@supabase/supabase-js'
import type { DatabaseTables } from './databaseTables'

interface Options {
  PostgrestVersion: '13'
}

interface Schema {
  Tables: Record<never, never>
  Views: DatabaseTables
  Functions: Record<never, never>
}

interface Table<Name extends keyof DatabaseTables, Is extends DatabaseTables[Name] = DatabaseTables[Name]> {
  select: <Columns extends string>(
    columns: Columns,
  ) => PostgrestFilterBuilder<
    Options,
    Schema,
    Is['Row'],
    UnstableGetResult<Schema, Is['Row'], Name, Is['Relationships'], Columns, Options>[],
    Name,
    Is['Relationships'],
    'GET'
  >
  /** Only the few tables that people write themselves take these. */
  upsert: (row: Is['Row']) => PromiseLike<Answer<null>>
  delete: () => { eq: (column: 'id', value: string) => PromiseLike<Answer<null>> }
}

/** The client, which knows the tables: the name of one that is not there, or of a column, fails the type check. */
export interface Client extends Omit<SupabaseClient, 'from'> {
  from: <Name extends keyof DatabaseTables>(table: Name) => Table<Name>
}

/** A value as a table holds it, which knows no closer types such as the names of statuses. */
export type Stored<Value> = Value extends string
  ? string
  : Value extends number
    ? number
    : Value extends boolean
      ? boolean
      : Value extends readonly (infer Item)[]
        ? readonly Stored<Item>[]
        : Value extends object
          ? { [Name in keyof Value]: Stored<Value[Name]> | null }
          : Value

/** What the client answers, with the rows as `Row` declares them. */
export interface Answer<Rows> {
  data: Stored<Rows> | null
  /** Only files and sessions have a status in it, and only files the code of what went wrong. */
  error: { message: string; status?: number; statusCode?: string; hint?: string } | null
  status?: number
}
