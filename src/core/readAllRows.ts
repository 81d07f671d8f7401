/** A hosted project answers no more rows at once, and does not say that there are others. */
const MOST_ROWS = 1000

interface Page<Row> {
  data: Row[] | null
  error: { message: string } | null
  count: number | null
}

/**
 * Reads a table to its end. `page` asks for the rows from one place to another with `count: 'exact'`, in an order that
 * is stable.
 */
export async function readAllRows<Row extends { id: string }>(
  page: (from: number, to: number) => PromiseLike<Page<Row>>,
) {
  const first = await page(0, MOST_ROWS - 1)
  const others = Math.ceil((first.count ?? 0) / MOST_ROWS) - 1
  const rest = Array.from({ length: Math.max(0, others) }, (_, index) => (index + 1) * MOST_ROWS)
  const pages = [first, ...(await Promise.all(rest.map((from) => page(from, from + MOST_ROWS - 1))))]
  // A row that was added meanwhile pushes one onto the next page, where it comes again.
  const rows = new Map(pages.flatMap(({ data }) => data ?? []).map((row) => [row.id, row]))
  return { data: [...rows.values()], error: pages.find(({ error }) => error)?.error ?? null }
}
