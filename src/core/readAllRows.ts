import type { Answer, Client } from './typedTables'

/** A hosted project answers at most this many rows, without saying that there are more. */
const MOST_ROWS = 1000

interface Rows<Row> extends PromiseLike<Answer<Row[]> & { count: number | null }> {
  order: (column: 'id') => Rows<Row>
  range: (from: number, to: number) => Rows<Row>
  setHeader: (name: string, value: string) => Rows<Row>
}

/** What is read, chosen and ordered: `(client) => client.from('users').select('id, email').order('email')`. */
export type RowsQuestion<Row> = (client: Client) => Rows<Row>

/** Reads a table to its end, however many rows it holds. */
export async function readAllRows<Row extends { id: string }>(client: Client, question: RowsQuestion<Row>) {
  const readPage = (from: number) =>
    question(client)
      // Otherwise rows of the same rank could move from one page to the next.
      .order('id')
      .range(from, from + MOST_ROWS - 1)
      .setHeader('Prefer', 'count=exact')
  const first = await readPage(0)
  const others = Math.ceil((first.count ?? 0) / MOST_ROWS) - 1
  const rest = Array.from({ length: Math.max(0, others) }, (_, index) => (index + 1) * MOST_ROWS)
  const pages = [first, ...(await Promise.all(rest.map(readPage)))]
  const failed = pages.find(({ error }) => error)
  if (failed) return failed
  // A row that was added meanwhile pushes one onto the next page, where it comes again.
  const rows = new Map(pages.flatMap(({ data }) => data ?? []).map((row) => [row.id, row]))
  return { data: [...rows.values()], error: null }
}
