// A table says once, in its first rows, what each column holds. A limit that is taken out of it alone would not tell the
// company's value from the law's, so each value is written with the name of its column.

/** What stands in one cell, and how far it reaches: in points or in columns. */
export interface Cell {
  text: string
  start: number
  end: number
}

/** In letters. What is longer is text that was laid out in a table. */
export const LONGEST_NAME = 60

const HOLDS_NUMBER = /\p{Nd}/u
const VALUE = /^[^\p{L}\p{Nd}]*\p{Nd}[\p{Nd}.,٫\s/-]*[^\s\p{Nd}]{0,12}$/u
const BARE_NUMBER = /^[^\p{L}\p{Nd}%°]*\p{Nd}[\p{Nd}.,٫]*$/u
const UNIT_BEHIND = /\s*[([]([^()[\]\p{Nd}]{1,12})[)\]]$/u
const UNIT_COLUMN = /^(units?|(وحدة|الوحدة).*)$/i

/** One row is one sentence, or the value would be parted from what it is for. An inch keeps its point. */
const asPhrase = (text: string) =>
  text.length > LONGEST_NAME ? text : text.replace(/(?<!\p{Nd}\s?in)[.;؛](?=\s|$)/gu, '')

/** How far two cells are from standing above each other; the less, the more they overlap. */
const distance = (one: Cell, other: Cell) => Math.max(one.start, other.start) - Math.min(one.end, other.end)

const nearest = (cell: Cell, cells: Cell[]) =>
  cells.reduce((best, other) => (distance(cell, other) < distance(cell, best) ? other : best))

const isName = ({ text }: Cell) => text.length <= LONGEST_NAME && !VALUE.test(text)

const holdsNumber = (row: Cell[]) => row.slice(1).some(({ text }) => HOLDS_NUMBER.test(text))

/** The names of the columns, which may stand in two rows, and how many rows they take. */
function findNames([first, second]: Cell[][]): { names: Cell[]; count: number } | undefined {
  if (!first || first.length < 2 || !first.every(isName)) return undefined
  const below = second?.filter(({ text }) => text) ?? []
  const isSecond = below.length > 1 && below.every((cell) => isName(cell) && distance(cell, first[0]!) >= 0)
  if (!isSecond) return { names: first, count: 1 }
  const names = below.map((cell) => ({ ...cell, text: `${nearest(cell, first).text} ${cell.text}` }))
  return { names: [first[0]!, ...names], count: 2 }
}

const textOf = (row: Cell[]) => row.map(({ text }) => text).join('\t')

/**
 * The rows of a table, each as a line of text, and what its columns are called. `before` names them when the table began
 * on the page before.
 */
export function readTable(rows: Cell[][], before?: Cell[]): { lines: string[]; names?: Cell[] } {
  const own = findNames(rows)
  const count = own?.count ?? 0
  // The first row of a table with two columns can be like all others: "Approved by", and who did.
  const isNamed = own && (own.names.length > 2 || rows.slice(count).every(holdsNumber))
  const names = isNamed ? own.names : before
  const first = isNamed ? count : 0
  return {
    lines: rows.map((row, place) => (names && place >= first ? readRow(row, names) : textOf(row))),
    names,
  }
}

function readRow(row: Cell[], names: Cell[]): string {
  const [subject] = names
  const unitCell = row.find((cell) => UNIT_COLUMN.test(nearest(cell, names).text))
  const unitOfRow = unitCell?.text ?? UNIT_BEHIND.exec(row[0]!.text)?.[1]
  return row
    .map((cell, place) => {
      const text = asPhrase(cell.text)
      const name = nearest(cell, names)
      const isSubject = name === subject || (place === 0 && !VALUE.test(text))
      if (isSubject || !HOLDS_NUMBER.test(text)) return text
      const unit = UNIT_BEHIND.exec(name.text)?.[1] ?? unitOfRow
      const value = unit && BARE_NUMBER.test(text) ? `${text} ${unit}` : text
      return `${asPhrase(name.text.replace(UNIT_BEHIND, ''))}: ${value}`
    })
    .join('\t')
}
