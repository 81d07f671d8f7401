import { type Cell, cellText } from '@/documents/readWorkbook'

interface Column {
  name: string
  /** How many cells say something of the column's kind. */
  filled: number
  /** How many are blank. */
  empty: number
}

export type ColumnProfile =
  | (Column & { kind: 'number'; sum: number; min: number; max: number; mean: number })
  | (Column & { kind: 'date'; from: string; to: string })
  | (Column & { kind: 'text'; distinct: number; top: { value: string; count: number }[] })

export interface TableProfile {
  headers: string[]
  /** How many, without the headers. */
  rows: number
  columns: ColumnProfile[]
  /** The first rows, as text. */
  preview: string[][]
}

const PREVIEW_ROWS = 5
const MOST_FREQUENT = 5
/** How much of a column has to be of one kind to be called so. */
const SHARE_OF_KIND = 0.8

const dayOf = (date: Date) => date.toISOString().slice(0, 10)

const isDate = (cell: Cell): cell is Date => cell instanceof Date && !Number.isNaN(cell.valueOf())

const withLatinDigits = (text: string) =>
  text.replace(/[٠-٩]/g, (digit) => String(digit.charCodeAt(0) - 0x660))

/** A number as people write it. A comma parts thousands when three digits follow, otherwise it begins the decimals. */
export function numberIn(cell: Cell): number | null {
  if (typeof cell === 'number') return Number.isFinite(cell) ? cell : null
  if (typeof cell !== 'string') return null
  const text = withLatinDigits(cell.trim())
    .replace(/,(?=\d{3}(?!\d))/g, '')
    .replace(',', '.')
  return /^-?\d+(\.\d+)?%?$/.test(text) ? parseFloat(text) : null
}

const YEAR_FIRST = /^(\d{4})-(\d{1,2})-(\d{1,2})/
const YEAR_LAST = /^(\d{1,2})[/-](\d{1,2})[/-](\d{2}|\d{4})$/

/** The calendar day that a cell names. A short date begins with its day; with its month only where that cannot be. */
export function dayIn(cell: Cell): string | null {
  if (isDate(cell)) return dayOf(cell)
  if (typeof cell !== 'string') return null
  const text = withLatinDigits(cell.trim())
  const yearFirst = YEAR_FIRST.exec(text)
  if (yearFirst) return dayFrom(Number(yearFirst[1]), Number(yearFirst[2]), Number(yearFirst[3]))
  const yearLast = YEAR_LAST.exec(text)
  if (!yearLast) return null
  const [one, other, given] = yearLast.slice(1).map(Number) as [number, number, number]
  const year = given < 100 ? 2000 + given : given
  return other > 12 ? dayFrom(year, one, other) : dayFrom(year, other, one)
}

function dayFrom(year: number, month: number, day: number): string | null {
  const date = new Date(Date.UTC(year, month - 1, day))
  return date.getUTCMonth() === month - 1 && date.getUTCDate() === day ? dayOf(date) : null
}

function profileColumn(name: string, cells: Cell[]): ColumnProfile {
  const given = cells.filter((cell) => cellText(cell))
  const empty = cells.length - given.length
  const isMostly = (found: unknown[]) => found.length > 0 && found.length >= SHARE_OF_KIND * given.length

  const numbers = given.flatMap((cell) => numberIn(cell) ?? [])
  if (isMostly(numbers)) {
    const sum = numbers.reduce((total, value) => total + value, 0)
    const min = numbers.reduce((least, value) => Math.min(least, value))
    const max = numbers.reduce((most, value) => Math.max(most, value))
    return { kind: 'number', name, filled: numbers.length, empty, sum, min, max, mean: sum / numbers.length }
  }
  const days = given.flatMap((cell) => dayIn(cell) ?? []).toSorted()
  if (isMostly(days)) {
    return { kind: 'date', name, filled: days.length, empty, from: days[0]!, to: days.at(-1)! }
  }
  const counts = new Map<string, number>()
  for (const text of given.map(cellText)) counts.set(text, (counts.get(text) ?? 0) + 1)
  const top = [...counts]
    .map(([value, count]) => ({ value, count }))
    .toSorted((one, other) => other.count - one.count)
    .slice(0, MOST_FREQUENT)
  return { kind: 'text', name, filled: given.length, empty, distinct: counts.size, top }
}

/** What stands in a table whose first row names its columns. */
export function profileTable(table: readonly (readonly Cell[])[]): TableProfile {
  const [names = [], ...rows] = table
  const width = table.reduce((widest, { length }) => Math.max(widest, length), 0)
  const headers = Array.from({ length: width }, (_, place) => cellText(names[place]) || `#${place + 1}`)
  return {
    headers,
    rows: rows.length,
    columns: headers.map((name, place) =>
      profileColumn(
        name,
        rows.map((row) => row[place]),
      ),
    ),
    preview: rows.slice(0, PREVIEW_ROWS).map((row) => headers.map((_, place) => cellText(row[place]))),
  }
}
