import i18next from 'i18next'
import { now } from '@/core/clock'
import { formatMoment } from '@/core/formatMoment'
import { fetchAllTexts, isArabic } from '@/core/translations'
import { exportTablePdf, exportTableXlsx } from '@/documents/exportTable'
import type { OnPage } from '@/documents/pdf'
import type { ReportFormat } from './ExportButtons'
import type { ReportId, ReportTable } from './reportTable'
import { todayIsoDate } from './useOrgLists'

/** Saves a register as a file. `scope` says whose it is, and which records were chosen. */
export async function saveReport(
  id: ReportId,
  { columns, rows }: ReportTable,
  scope: string[],
  format: ReportFormat,
  onPage: OnPage,
) {
  const { t, language } = i18next
  if (!rows.length) throw new Error(t('reports:noRows'))
  // Registers are written with the texts of every area that they come from.
  await fetchAllTexts()
  const table = {
    title: t(`reports:report.${id}.title`),
    subtitle: scope.filter(Boolean).join(' · '),
    columns: columns.map((column) => t(`reports:col.${column}`)),
    rows: rows.map(({ cells }) => cells()),
    fileName: `norva-${id}-${todayIsoDate()}`,
    rtl: isArabic(language),
    generatedAt: t('reports:generatedAt', { date: formatMoment(new Date(now()).toISOString(), language) }),
  }
  await (format === 'xlsx' ? exportTableXlsx(table) : exportTablePdf(table, onPage))
}
