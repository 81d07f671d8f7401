/*
 * Lays out a finished report as a heading with the current time, a row count and a table, and
 * makes a PDF of it. Texts come from i18next directly, as this runs outside any component.
 */
import i18next from 'i18next'
import { now } from '@/core/clock'
import { formatMoment } from '@/core/formatMoment'
import { DocumentHeader } from '@/documents/DocumentHeader'
import { DocumentRegister } from '@/documents/DocumentRegister'
import { makePdf } from '@/documents/pdf'
import type { AssetReport } from './buildAssetReports'

interface PrintedReport extends AssetReport {
  title: string
  organization: string
}

/** More columns than this need the page's long side. */
const COLUMNS_OF_A_PORTRAIT = 6

export function makeReportPdf({ title, organization, columns, rows }: PrintedReport) {
  // Rows bring no ids, so their position serves as one.
  const content = (
    <article>
      <DocumentHeader
        notes={[formatMoment(new Date(now()).toISOString(), i18next.language)]}
        title={title}
        organization={organization}
      />
      <p>{i18next.t('assetPages:reports.rowCount', { count: rows.length })}</p>
      <DocumentRegister columns={columns} rows={rows.map((cells, at) => ({ id: String(at), cells }))} />
    </article>
  )
  // Six columns still give A4 upright; seven give A4_LANDSCAPE.
  return makePdf(content, title, columns.length > COLUMNS_OF_A_PORTRAIT ? 'A4_LANDSCAPE' : 'A4')
}
