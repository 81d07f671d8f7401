import type { CellStyle, CellValue, WriteSheet } from 'hucre/xlsx'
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

/** A spreadsheet file with one sheet. */
export async function writeWorkbook({ rows, widths, isRightToLeft, ...sheet }: WorkbookSheet): Promise<Blob> {
  const { writeXlsx } = await import('hucre/xlsx')
  const cells: NonNullable<WriteSheet['cells']> = new Map()
  const values = rows.map((row, line) =>
    row.map((cell, place) => {
      const { value, style } = isStyled(cell) ? cell : { value: cell, style: undefined }
      const kept = typeof value === 'string' ? cut(value) : value
      if (style) cells.set(`${line},${place}`, { value: kept, style })
      return kept
    }),
  )
  const file = await writeXlsx({
    sheets: [
      {
        ...sheet,
        rows: values,
        cells,
        columns: widths.map((width) => ({ width })),
        view: { rightToLeft: isRightToLeft },
      },
    ],
  })
  return new Blob([file as Uint8Array<ArrayBuffer>], { type: XLSX_TYPE })
}
