import type { SupabaseClient } from '@supabase/supabase-js'

/** A hosted project answers no more rows at once, and does not say that there are others. */
const MOST_ROWS = 1000

const rowsOf = <Row>(client: SupabaseClient, table: string, columns: string) =>
  client.from(table).select<string, Row>(columns, { count: 'exact' })

type Rows<Row> = ReturnType<typeof rowsOf<Row>>

/** Filters and orders what is read: `(rows) => rows.eq('status', 'DRAFT').order('title')`. */
export type Choice<Row> = (rows: Rows<Row>) => Rows<Row>

/** Reads a table to its end, however many rows it holds. */
export async function readAllRows<Row extends { id: string }>(
  client: SupabaseClient,
  table: string,
  columns: string,
  choose: Choice<Row> = (rows) => rows,
) {
  const readPage = (from: number) =>
    choose(rowsOf<Row>(client, table, columns))
      // Without it, rows that are otherwise alike could change places between two pages.
      .order('id')
      .range(from, from + MOST_ROWS - 1)
  const first = await readPage(0)
  const others = Math.ceil((first.count ?? 0) / MOST_ROWS) - 1
  const rest = Array.from({ length: Math.max(0, others) }, (_, index) => (index + 1) * MOST_ROWS)
  const pages = [first, ...(await Promise.all(rest.map(readPage)))]
  // A row that was added meanwhile pushes one onto the next page, where it comes again.
  const rows = new Map(pages.flatMap(({ data }) => data ?? []).map((row) => [row.id, row]))
  return { data: [...rows.values()], error: pages.find(({ error }) => error)?.error ?? null }
}
