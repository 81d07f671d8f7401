import type { CellStyle, CellValue, WriteSheet } from 'hucre/xlsx'
import { directionOf } from '@/core/directionOf'
import { estimateLineCount } from './estimateLineCount'
import { HIGHEST_ROW } from './spannedCells'
import { withoutUnseen } from './withoutUnseen'

/** A value alone, or with how it looks. */
export type WorkbookCell = CellValue | { value: CellValue; style: CellStyle }

type PrintSettings = Pick<WriteSheet, 'merges' | 'pageSetup' | 'headerFooter' | 'freezePane' | 'rowDefs'>

export interface WorkbookSheet extends PrintSettings {
  name: string
  rows: WorkbookCell[][]
  /** In characters, a number for each column. */
  widths: number[]
  isRightToLeft: boolean
  /** Has only the lines that its cells draw. */
  isWithoutGrid?: boolean
  /** The first and the last row, counted from 1, that stand at the top of every printed page. */
  repeatedRows?: readonly [first: number, last: number]
}

export const XLSX_TYPE = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet'

/** What a spreadsheet program takes as a cell's text; it calls a file with more damaged. */
const LONGEST_TEXT = 32_767

const cut = (text: string) => {
  const whole = withoutUnseen(text)
  // Half of a sign that takes two units would damage the file too.
  return whole.length > LONGEST_TEXT ? whole.slice(0, LONGEST_TEXT).replace(/[\ud800-\udbff]$/, '') : whole
}

const isStyled = (cell: WorkbookCell): cell is { value: CellValue; style: CellStyle } =>
  typeof cell === 'object' && cell !== null && 'style' in cell

/** A sheet's name as spreadsheet programs allow it. */
export const sheetName = (title: string) => title.slice(0, 31).replace(/[\\/?*[\]:]/g, ' ')

/** Some spreadsheet programs let every text run from the left, and its full stop with it, unless the cell says otherwise. */
function inOwnDirection(value: CellValue, style?: CellStyle): CellStyle | undefined {
  if (typeof value !== 'string' || directionOf(value) !== 'rtl') return style
  return { ...style, alignment: { readingOrder: 'rtl', ...style?.alignment } }
}

/** Of a line, in points. */
const LINE = 15

/** Only some programs make a row as high as its texts when they open a file. */
const heightsOf = (rows: WorkbookCell[][], widths: number[]) =>
  new Map(
    rows.flatMap((row, place) => {
      const lines = row.map((cell, column) =>
        isStyled(cell) && cell.style.alignment?.wrapText
          ? estimateLineCount(String(cell.value ?? ''), widths[column]!)
          : 1,
      )
      const height = Math.min(Math.max(1, ...lines) * LINE, HIGHEST_ROW)
      return height > LINE ? [[place, { height }] as const] : []
    }),
  )

/** As wide as its paper, unless a sheet says otherwise. */
const PAGE_SETUP = {
  paperSize: 'a4',
  orientation: 'landscape',
  fitToPage: true,
  fitToWidth: 1,
  fitToHeight: 0,
} as const

function toSheet({ rows, widths, isRightToLeft, isWithoutGrid, ...sheet }: WorkbookSheet): WriteSheet {
  const cells: NonNullable<WriteSheet['cells']> = new Map()
  const values = rows.map((row, line) =>
    row.map((cell, place) => {
      const { value, style } = isStyled(cell) ? cell : { value: cell, style: undefined }
      const kept = typeof value === 'string' ? cut(value) : value
      const look = inOwnDirection(kept, style)
      if (look) cells.set(`${line},${place}`, { value: kept, style: look })
      return kept
    }),
  )
  return {
    rowDefs: heightsOf(rows, widths),
    ...sheet,
    pageSetup: { ...PAGE_SETUP, ...sheet.pageSetup },
    rows: values,
    cells,
    columns: widths.map((width) => ({ width })),
    view: { rightToLeft: isRightToLeft, showGridLines: !isWithoutGrid },
  }
}

const printTitles = ({ name, repeatedRows }: WorkbookSheet) =>
  repeatedRows
    ? [
        {
          name: '_xlnm.Print_Titles',
          scope: name,
          range: `'${name.replaceAll("'", "''")}'!$${repeatedRows.join(':$')}`,
        },
      ]
    : []

/** A spreadsheet file. */
export async function writeWorkbook(...sheets: WorkbookSheet[]): Promise<Blob> {
  const { writeXlsx } = await import('hucre/xlsx')
  const file = await writeXlsx({ sheets: sheets.map(toSheet), namedRanges: sheets.flatMap(printTitles) })
  return new Blob([file as Uint8Array<ArrayBuffer>], { type: XLSX_TYPE })
}
