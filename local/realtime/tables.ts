import type { Caller, Database } from '../postgres/database.ts'
import layTriggers from './changes.sql?raw'

export interface Column {
  name: string
  /** As the client library knows it, such as `_text` for a list of texts. */
  type: string
  /** As SQL writes it, such as `text[]`. */
  sqlType: string
  isKey: boolean
  readableBy: Caller['role'][]
}

/** A table of the publication `supabase_realtime`. One without a primary key cannot be followed. */
export interface PublishedTable {
  schema: string
  table: string
  /** As SQL writes it. */
  name: string
  columns: Column[]
}

/** Migrations decide what is published, so this holds until the next start. */
export async function publishTables(database: Database): Promise<PublishedTable[]> {
  await database.postgres.exec(layTriggers)
  const found = await database.postgres.query<PublishedTable>(`
    select schemaname as "schema", tablename as "table", format('%I.%I', schemaname, tablename) as name,
      json_agg(json_build_object(
        'name', attname,
        'type', typname,
        'sqlType', format_type(atttypid, atttypmod),
        'isKey', attnum = any (indkey),
        'readableBy', array(
          select role from unnest('{anon, authenticated, service_role}'::name[]) as role
          where has_column_privilege(role, attrelid, attnum, 'select')
        )
      ) order by attnum) as columns
    from pg_publication_tables
    join pg_attribute on attrelid = format('%I.%I', schemaname, tablename)::regclass and attnum > 0 and not attisdropped
    join pg_type on pg_type.oid = atttypid
    join pg_index on indrelid = attrelid and indisprimary
    where pubname = 'supabase_realtime'
    group by 1, 2`)
  return found.rows
}
