import type { Database } from '../../local/postgres/database.ts'
import type { Arguments } from './calling.ts'

/** A function that requests can name. */
export interface Known {
  name: string
  /** Its arguments' names and types. */
  takes: Record<string, string>
}

export async function functionsOf({ postgres }: Database): Promise<Known[]> {
  const { rows } = await postgres.query<Known>(
    `select proname as name, coalesce((
       select json_object_agg(argument, type::regtype)
       from unnest(proargnames, proargtypes::oid[]) as taken (argument, type) where type is not null
     ), '{}') as takes
     from pg_proc where pronamespace = 'public'::regnamespace order by name`,
  )
  return rows
}

/** A call that names nothing, which tells what a function asks before it looks at anything. */
export const withNothing = ({ takes }: Known): Arguments =>
  Object.fromEntries(Object.keys(takes).map((argument) => [argument, null]))
