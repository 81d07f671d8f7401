import { CELL, HEADER, TITLE } from './cellStyles'
import { DocumentRegister } from './DocumentRegister'
import { ExportHeading } from './ExportHeading'
import { makePdf, type OnPage } from './pdf'
import { downloadBlob } from './downloadBlob'
import { sheetName, type WorkbookCell, writeWorkbook } from './writeWorkbook'

export type ExportCell = string | number | null

/** A register as it leaves the application. Its texts are in the interface language. */
export interface ExportTable {
  title: string
  /** The organisation, and which records were chosen. */
  subtitle: string
  columns: string[]
  /** Cells in the columns' order. */
  rows: ExportCell[][]
  /** Without extension. */
  fileName: string
  rtl: boolean
  generatedAt: string
}

/** More columns than this need the page's long side. */
const COLUMNS_OF_A_PORTRAIT = 6

const isWide = ({ columns }: ExportTable) => columns.length > COLUMNS_OF_A_PORTRAIT

/** As wide as its longest entry near the top, within reason. */
function columnWidth(header: string, place: number, rows: ExportCell[][]) {
  const lengths = rows.slice(0, 200).map((row) => String(row[place] ?? '').length)
  return Math.min(60, Math.max(10, header.length + 2, 0.9 * Math.max(0, ...lengths)))
}

const styled = (value: ExportCell = null): WorkbookCell => ({ value: value ?? '', style: CELL })

/** Saves the table as a workbook whose numbers can be added up. */
export async function exportTableXlsx(table: ExportTable): Promise<void> {
  const { title, subtitle, generatedAt, columns, rows, rtl, fileName } = table
  // A heading that begins in the other script would run off the sheet.
  const alignment = { horizontal: rtl ? 'right' : 'left' } as const
  const widths = columns.map((column, place) => columnWidth(column, place, rows))
  const file = await writeWorkbook({
    name: sheetName(title),
    isRightToLeft: rtl,
    widths,
    pageSetup: { orientation: isWide(table) ? 'landscape' : 'portrait' },
    rows: [
      [{ value: title, style: { ...TITLE, alignment } }],
      [{ value: subtitle, style: { alignment } }],
      [{ value: generatedAt, style: { alignment } }],
      [],
      columns.map((value) => ({ value, style: HEADER })),
      ...rows.map((row) => columns.map((_, place) => styled(row[place]))),
    ],
  })
  downloadBlob(file, `${fileName}.xlsx`)
}

/** Saves the table as a document, with the columns' titles on every page. */
export async function exportTablePdf(table: ExportTable, onPage?: OnPage): Promise<void> {
  const { title, columns, rows, fileName } = table
  const content = (
    <article>
      <ExportHeading {...table} />
      <DocumentRegister
        columns={columns}
        rows={rows.map((cells, at) => ({ id: String(at), cells: cells.map((cell) => cell ?? '') }))}
      />
    </article>
  )
  const file = await makePdf(content, title, isWide(table) ? 'A4_LANDSCAPE' : 'A4', onPage)
  downloadBlob(file, `${fileName}.pdf`)
}
