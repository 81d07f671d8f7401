/*
 * Offers each asset report as a file in several formats. The sources are read in parts, and a part
 * may be missing: the cards are drawn all the same, but without row counts. Saving does not rely
 * on what is shown; it first has the missing parts completed, builds the report again from the
 * full data, writes it and hands it to the browser as a download.
 */
import { useMemo } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { ok } from '@/core/serviceResult'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { downloadBlob } from '@/documents/downloadBlob'
import { whileMaking } from '@/documents/whileMaking'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { LoadingState } from '@/ui/LoadingState'
import { PageLayout } from '@/ui/PageLayout'
import { todayInUtc } from './documents/paperTexts'
import { completeParts, readParts } from './readParts'
import { ASSET_REPORT_KEYS, type AssetReportKey, buildAssetReports } from './reports/buildAssetReports'
import { REPORT_SOURCES, type ReportInputs } from './reports/reportInputs'
import { REPORT_FORMATS, type ReportFormat, writeReport } from './reports/writeReport'

/**
 * The third format, xlsx, is not here because its label is translated.
 */
const LABELS = { pdf: 'PDF', csv: 'CSV' }

/** What managers ask about all assets, as files. */
export function AssetReportsPage() {
  const { t, i18n } = useTranslation(['assetPages', 'assets'])
  const { profile } = useAuth()
  const { run, busy, error } = useAction()
  // The read itself is reported as a success even when parts are missing; those are null in the
  // value. A change of language reads everything again.
  const { value: inputs } = useLoaded(
    async () => ok(await readParts<ReportInputs>(REPORT_SOURCES)),
    [i18n.language],
  )
  // Missing parts count as empty here, only so that the reports can be built for the cards.
  // Nothing from this result goes into a file.
  const reports = useMemo(
    () =>
      inputs &&
      buildAssetReports({
        assets: inputs.assets ?? [],
        findings: inputs.findings ?? [],
        certificates: inputs.certificates ?? [],
        inspections: inputs.inspections ?? [],
        sites: inputs.sites ?? [],
      }),
    [inputs],
  )
  if (!inputs || !reports) return <LoadingState fullHeight />
  const isWhole = Object.values(inputs).every((part) => part !== null)

  // The key joins format and report, so among all the buttons only the one that was pressed shows
  // as loading.
  const save = (key: AssetReportKey, format: ReportFormat) =>
    run(
      `${format} ${key}`,
      async () => {
        // Receives what the page already has along with the sources. If the data cannot be made
        // complete, the failure ends the action before any file is written, so nobody gets a
        // report with silent gaps.
        const complete = await completeParts<ReportInputs>(REPORT_SOURCES, inputs)
        if (!complete.success) return complete
        return whileMaking(async () => {
          // Built anew from the complete data, as the reports above may rest on empty parts.
          const report = buildAssetReports(complete.data)[key]
          const title = t(`reports.names.${key}`)
          const file = await writeReport(report, format, title, profile?.organizationName ?? '')
          // The day in the name is that of UTC, so shortly after midnight in a zone ahead of it
          // the file still bears the date before.
          downloadBlob(file, `${key}-${todayInUtc()}.${format}`)
        })
      },
      { failed: t('actionError') },
    )

  return (
    <PageLayout title={t('reports.title')} subtitle={t('reports.subtitle')}>
      <ErrorMessage>{error || (inputs.assets ? '' : t('loadError'))}</ErrorMessage>
      {ASSET_REPORT_KEYS.map((key) => (
        <Card
          key={key}
          title={t(`reports.names.${key}`)}
          note={
            <DotLine>
              {t(`reports.descriptions.${key}`)}
              {isWhole && t('reports.rowCount', { count: reports[key].rows.length })}
            </DotLine>
          }
        >
          <ButtonRow>
            {REPORT_FORMATS.map((format) => (
              <Button
                key={format}
                size="sm"
                variant={format === 'pdf' ? 'primary' : 'ghost'}
                loading={busy === `${format} ${key}`}
                onClick={() => save(key, format)}
              >
                {format === 'xlsx' ? t('reports.excel') : LABELS[format]}
              </Button>
            ))}
          </ButtonRow>
        </Card>
      ))}
    </PageLayout>
  )
}
