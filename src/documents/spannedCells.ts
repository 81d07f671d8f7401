import type { CellStyle, CellValue } from 'hucre/xlsx'
import type { WorkbookCell, WorkbookSheet } from './writeWorkbook'

export interface SpannedCell {
  value: CellValue
  style: CellStyle
  columns?: number
  rows?: number
}

export interface SpannedRow {
  cells: SpannedCell[]
  /** In points. */
  height?: number
}

/** The highest row that spreadsheet programs show, in points. */
export const HIGHEST_ROW = 409

/** Sets out a form whose cells take several columns or rows. Each takes the next free place of its row, as on a web page. */
export function setOut(lines: readonly SpannedRow[]): Pick<WorkbookSheet, 'rows' | 'merges' | 'rowDefs'> {
  const rows: WorkbookCell[][] = lines.map(() => [])
  const merges: NonNullable<WorkbookSheet['merges']> = []
  for (const [line, { cells }] of lines.entries()) {
    let column = 0
    for (const { value, style, columns: width = 1, rows: height = 1 } of cells) {
      while (rows[line]![column] !== undefined) column += 1
      // The cells behind the first carry its borders.
      for (const row of rows.slice(line, line + height))
        for (let place = column; place < column + width; place += 1) row[place] = { value: null, style }
      rows[line]![column] = { value, style }
      if (width * height > 1)
        merges.push({
          startRow: line,
          startCol: column,
          endRow: line + height - 1,
          endCol: column + width - 1,
        })
    }
  }
  const heights = lines.flatMap(({ height }, line) =>
    height ? [[line, { height: Math.min(height, HIGHEST_ROW) }] as const] : [],
  )
  return { rows, merges, rowDefs: new Map(heights) }
}
