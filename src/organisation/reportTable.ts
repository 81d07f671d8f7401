import i18next from 'i18next'
import type { ServiceResult } from '@/core/serviceResult'
import { dateLocaleFor } from '@/core/translations'
import type { ExportCell } from '@/documents/exportTable'
import type english from '@/locales/en'

/** Each has its title and its description there. */
export type ReportId = keyof typeof english.reports.report
export type ColumnKey = keyof typeof english.reports.col

/** Whom and what the ids in records stand for; '' for one that is not known. */
export interface Names {
  person: (id: string | null) => string
  project: (id: string | null) => string
}

export interface ReportRow {
  /** When it was, for the filter by period. None on records that have no day. */
  date?: string | null
  /** None on records that belong to no project. Left out where a register knows no projects. */
  projectId?: string | null
  /** Written only when a file is made, in the interface language of that moment. */
  cells: () => ExportCell[]
}

export interface ReportTable {
  columns: ColumnKey[]
  rows: ReportRow[]
}

export type LoadReport = (names: Names) => Promise<ReportTable>

interface Layout<Row> {
  /** All records, whatever a page's own list shows. */
  read: () => Promise<Row[]>
  date?: (row: Row) => string | null
  project?: (row: Row) => string | null
  /** The columns in their order. */
  columns: { [Column in ColumnKey]?: (row: Row, names: Names) => ExportCell | undefined }
}

/** A register as a table: a line for each column says what stands in it. */
export const report =
  <Row>({ read, date, project, columns }: Layout<Row>): LoadReport =>
  async (names) => {
    const cells = Object.values(columns) as Required<Layout<Row>['columns']>[ColumnKey][]
    return {
      columns: Object.keys(columns) as ColumnKey[],
      rows: (await read()).map((row) => ({
        ...(date && { date: date(row) }),
        ...(project && { projectId: project(row) }),
        cells: () => cells.map((cell) => cell(row, names) ?? null),
      })),
    }
  }

/** What a service answered; throws why there is nothing. */
export async function requireData<T>(answer: Promise<ServiceResult<T>>): Promise<T> {
  const { success, data, message } = await answer
  if (!success) throw new Error(message)
  return data
}

const formats = new Map<string, Intl.DateTimeFormat>()

/** Browsers take long to prepare a format, and a register has thousands of dates. */
function write(value: string | null | undefined, options: Intl.DateTimeFormatOptions) {
  if (!value) return ''
  const locale = dateLocaleFor(i18next.language)
  const key = locale + JSON.stringify(options)
  const format = formats.get(key) ?? new Intl.DateTimeFormat(locale, options)
  formats.set(key, format)
  return format.format(new Date(value))
}

/** A day without a time is the same day everywhere. */
export const day = (value: string | null | undefined) =>
  write(value, value?.length === 10 ? { timeZone: 'UTC' } : {})

export const moment = (value: string | null | undefined) =>
  write(value, { dateStyle: 'short', timeStyle: 'short' })

export const yes = (isSo: boolean) => (isSo ? i18next.t('reports:yes') : '')

/** What is known of something, in one cell. */
export const joined = (parts: (string | null | undefined)[], between = ' ') =>
  parts.filter(Boolean).join(between)
