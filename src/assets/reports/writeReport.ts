/*
 * Turns a finished report table into a file in the chosen format. The branches take what they need
 * from the same table: CSV only the columns and rows, a workbook also the title as its sheet name,
 * and a PDF the title and the organization as well.
 */
import i18next from 'i18next'
import { isArabic } from '@/core/translations'
import { CELL, HEADER } from '@/documents/cellStyles'
import { sheetName, writeWorkbook } from '@/documents/writeWorkbook'
import { writeCsv } from '@/documents/writeCsv'
import type { AssetReport } from './buildAssetReports'

/** Every format in which a report leaves the application. */
export const REPORT_FORMATS = ['pdf', 'xlsx', 'csv'] as const
export type ReportFormat = (typeof REPORT_FORMATS)[number]

/** As wide as its longest text, within reason. */
const widthOf = (texts: string[]) =>
  Math.min(
    60,
    texts.reduce((widest, text) => Math.max(widest, text.length + 2), 12),
  )

/**
 * Each width looks at the heading and at the cell with the same index in every row. A longest text
 * of 20 characters gives 22, 'Yes' gives the minimum of 12, and 100 characters stop at 60.
 */
const writeReportWorkbook = ({ columns, rows }: AssetReport, title: string) =>
  writeWorkbook({
    name: sheetName(title),
    isRightToLeft: isArabic(i18next.language),
    widths: columns.map((column, place) => widthOf([column, ...rows.map((row) => row[place] ?? '')])),
    rows: [
      columns.map((value) => ({ value, style: HEADER })),
      ...rows.map((row) => row.map((value) => ({ value, style: CELL }))),
    ],
  })

export async function writeReport(
  report: AssetReport,
  format: ReportFormat,
  title: string,
  organization: string,
): Promise<Blob> {
  if (format === 'csv') return writeCsv([report.columns, ...report.rows])
  if (format === 'xlsx') return writeReportWorkbook(report, title)
  // Loaded only when a PDF is asked for, so the other formats do not wait for it.
  const { makeReportPdf } = await import('./AssetReportDocument')
  return makeReportPdf({ ...report, title, organization })
}
