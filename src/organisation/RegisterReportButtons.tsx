/*
 * Draws the export buttons of a page and gives them a save function that fetches the report code
 * only when it is called. Saving picks the page's loader by its id, gives it the names it needs
 * and passes the result on to be written.
 */
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import type { OnPage } from '@/documents/pdf'
import { ExportButtons, type ReportFormat } from './ExportButtons'
import type { LoadReport, ReportId } from './reportTable'
import { useSharedOnly } from './useSharedOnly'

interface RegisterReportButtonsProps<Id extends ReportId> {
  reportId: Id
  /** Fetches the area's registers, of which one has this name. */
  registers: () => Promise<Record<Id, LoadReport>>
}

/**
 * Saves a page's whole register as a file:
 * `actions={<RegisterReportButtons reportId="permits" registers={() => import('./permitReports')} />}`.
 */
export function RegisterReportButtons<Id extends ReportId>({
  reportId,
  registers,
}: RegisterReportButtonsProps<Id>) {
  const { t } = useTranslation('reports')
  const { profile } = useAuth()
  const sharedOnly = useSharedOnly(reportId)

  const save = async (format: ReportFormat, onPage: OnPage) => {
    // The three fetches run together, and if one fails nothing is saved. The computed key takes a
    // single loader from the registers: with the id 'permits', load is their permits entry.
    const [{ [reportId]: load }, { loadNames }, { saveReport }] = await Promise.all([
      registers(),
      import('./loadNames'),
      import('./saveReport'),
    ])
    const { names } = await loadNames()
    // Says what the report covers, always all projects and all time here.
    const scope = [profile?.organizationName ?? '', sharedOnly, t('allProjects'), t('allTime')]
    await saveReport(reportId, await load(names), scope, format, onPage)
  }

  return <ExportButtons reportId={reportId} save={save} />
}
