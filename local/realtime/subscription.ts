import type { Change } from './changes.ts'
import { filterSql, idsIn } from './filter.ts'
import type { PublishedTable } from './tables.ts'

/** What a subscriber asks for, in the client library's words. */
export interface Wish {
  event: string
  schema: string
  table?: string
  filter?: string
}

export interface Subscription {
  /** Under which the subscriber is told. */
  id: number
  wish: Wish
  tables: PublishedTable[]
  ids: [column: string, id: string][]
}

let lastId = 0

/** Refuses what nobody would ever be told of. */
export function subscribe(wish: Wish, published: PublishedTable[]): Subscription {
  const tables = published.filter(
    ({ schema, table }) => schema === wish.schema && table === (wish.table ?? table),
  )
  if (!tables.length) throw new Error(`${wish.schema}.${wish.table ?? '*'} is not published for live rows`)
  if (wish.filter) for (const table of tables) filterSql(table, wish.filter)
  return { id: ++lastId, wish, tables, ids: idsIn(wish.filter ?? '') }
}

/**
 * Whether the subscriber is told, or their own rights need to be asked. Ids decide nearly every subscription: comparing
 * them here spares asking the database for everyone else. Whoever listens to deletions hears of all of them: nothing is
 * left to compare, and only the key is told.
 */
export const concerns = ({ wish, tables, ids }: Subscription, { type, row }: Change, table: PublishedTable) =>
  ['*', type].includes(wish.event) &&
  tables.includes(table) &&
  (type === 'DELETE' || ids.every(([column, id]) => row[column] === id))
