import type { Change } from './changes.ts'
import { type Condition, isAboutAnother, readFilter } from './filter.ts'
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
  /** What a row must be like, for each table that is followed. */
  conditions: Map<PublishedTable, Condition[]>
}

let lastId = 0

/** Refuses what nobody would ever be told of. */
export function subscribe(wish: Wish, tables: PublishedTable[]): Subscription {
  const followed = tables.filter(
    ({ schema, table }) => schema === wish.schema && table === (wish.table ?? table),
  )
  if (!followed.length) throw new Error(`${wish.schema}.${wish.table ?? '*'} is not published for live rows`)
  return {
    id: ++lastId,
    wish,
    conditions: new Map(followed.map((table) => [table, readFilter(wish.filter, table.columns)])),
  }
}

/** Whether the subscriber's own rights need to be asked. */
export const concerns = ({ wish, conditions }: Subscription, change: Change, table: PublishedTable) =>
  ['*', change.type].includes(wish.event) &&
  !(conditions.get(table)?.some((condition) => isAboutAnother(condition, change.row)) ?? true)
