import { areAlike, isBelow, joinCells, type ReadLine } from './readLine.ts'
import type { Cell } from './tables.ts'

/** How far lines of one row of a table may stand above each other, as a share of their letters' size. */
const TALLEST = 10
/** Lines that stand this little apart are level, again as a share. */
const LEVEL = 0.5
/** How far an entry's lines may be moved in, in points. Those that begin further on stand in another cell. */
const INDENT = 36

export const isRow = ({ cells }: ReadLine) => cells.length > 1

export const areSideBySide = (one: ReadLine, other: ReadLine) =>
  one.end <= other.start || other.end <= one.start

/**
 * Whether a line begins the next cell of a row whose other cells, written before it, reach down to `bottom`. Cells begin
 * level with each other or have their middle in common.
 */
function isNextCell(line: ReadLine, written: ReadLine[], bottom: number): boolean {
  const drop = line.height - bottom
  const highest = line.height + drop + line.size * LEVEL
  return (
    drop < line.size * TALLEST &&
    written.every((cell) => cell.height < highest && areAlike(line, cell) && areSideBySide(line, cell))
  )
}

/** Whether a line is a further one of the cell that a row ends with. */
function isInLastCell(line: ReadLine, row: ReadLine[]): boolean {
  const [first, last] = [row[0]!, row.at(-1)!]
  const moved = first.isRightToLeft ? first.end - line.end : line.start - first.start
  const isInRow = row.length > 1 || isRow(first)
  return isInRow && isBelow(line, last) && !areSideBySide(line, last) && moved > INDENT
}

const gatherCells = (row: ReadLine[]) =>
  row.reduce<Cell[]>((cells, line, place) => {
    const before = row[place - 1]
    const isSameCell = before && isBelow(line, before) && !areSideBySide(line, before)
    if (!isSameCell) return [...cells, ...line.cells]
    return [...cells.slice(0, -1), joinCells(cells.at(-1)!, line.cells[0]!), ...line.cells.slice(1)]
  }, [])

/** Puts on one line what stands in one row of a table, so that a limit stays beside its name. */
export function gatherRows(lines: ReadLine[]): ReadLine[] {
  const rows: ReadLine[][] = []
  for (const line of lines) {
    let [place, bottom] = [rows.length, Infinity]
    while (place > 0) {
      const written = rows[place - 1]!
      bottom = Math.min(bottom, ...written.map(({ height }) => height))
      if (!isNextCell(line, written, bottom)) break
      place--
    }
    const cells = rows.splice(place).flat()
    const row = rows.at(-1)
    if (cells.length === 0 && row && isInLastCell(line, row)) row.push(line)
    else rows.push([...cells, line])
  }
  return rows.map((row) => {
    const cells = gatherCells(row)
    return { ...row[0]!, text: cells.map(({ text }) => text).join('\t'), cells }
  })
}
