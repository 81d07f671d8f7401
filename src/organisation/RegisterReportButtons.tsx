import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import type { OnPage } from '@/documents/pdf'
import { whileMaking } from '@/documents/whileMaking'
import { ExportButtons, type ReportFormat } from './ExportButtons'
import type { ReportId } from '@/reports/reportDefinitions'

/** Saves a page's whole register as a file: `actions={<RegisterReportButtons reportId="permits" />}`. */
export function RegisterReportButtons({ reportId }: { reportId: ReportId }) {
  const { t } = useTranslation('reports')
  const { profile } = useAuth()

  const save = async (format: ReportFormat, onPage: OnPage) => {
    // What reads all registers is fetched only now.
    const code = await whileMaking(() =>
      Promise.all([import('@/reports/loadReports'), import('./saveReport')]),
    )
    if (!code.success) return code
    const [{ loadReport }, { saveReport }] = code.data
    const table = await loadReport(reportId)
    if (!table.success) return table
    const scope = [profile?.organizationName ?? '', t('allProjects'), t('allTime')]
    return saveReport(reportId, table.data, scope, format, onPage)
  }

  return <ExportButtons reportId={reportId} save={save} />
}
