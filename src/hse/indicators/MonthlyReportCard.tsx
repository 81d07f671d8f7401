/*
 * Prepares the report of one month, previews it and saves it as PDF or Excel. Preparing comes
 * first: it fills the report state, and the save buttons appear only with it. The preview and both
 * files are made from that same object, so they show the same figures.
 */
import { lazy, Suspense, useState } from 'react'
import { useTranslation } from 'react-i18next'
import type { useAction } from '@/core/useAction'
import { PaperPreview } from '@/documents/PaperPreview'
import { downloadBlob } from '@/documents/downloadBlob'
import { whileMaking } from '@/documents/whileMaking'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { FormGrid } from '@/ui/FormGrid'
import { LoadingState } from '@/ui/LoadingState'
import { TextField } from '@/ui/TextField'
import { hseRepository } from '../hseRepository'
import type { MonthlyHseReport } from '../indicatorRecords'
import styles from './indicators.module.css'
import { NotCounted } from './NotCounted'

/**
 * React's lazy expects a default export, so the named component is wrapped as one. Its code is
 * loaded when a report is first shown.
 */
const MonthlyReport = lazy(async () => ({
  default: (await import('../documents/MonthlyReport')).MonthlyReport,
}))

interface MonthlyReportCardProps {
  projectId: string | null
  today: string
  action: ReturnType<typeof useAction>
}

/** A month's safety work as a paper and as a workbook. */
export function MonthlyReportCard({ projectId, today, action }: MonthlyReportCardProps) {
  const { t } = useTranslation(['hsePages', 'common'])
  // The month field takes year and month only: "2030-12-31" gives "2030-12". The current month is
  // just the start value.
  const [month, setMonth] = useState(today.slice(0, 7))
  // Stays as it is while another month is being chosen, until that one is prepared.
  const [report, setReport] = useState<MonthlyHseReport | null>(null)

  // The repository is given the first day of the month, so "2030-12" is sent as "2030-12-01". The
  // button is disabled without a month, which keeps a bare "-01" from being sent.
  const handlePrepare = () =>
    action.run('month', () => hseRepository.monthlyReport(`${month}-01`, projectId), {
      failed: t('loadError'),
      done: setReport,
    })
  // Returns the click handler, so calling it while rendering starts nothing. Each type has its own
  // key, and only the button that was pressed shows that it is loading.
  const save = (type: 'pdf' | 'xlsx') => () =>
    action.run(
      `month ${type}`,
      () =>
        whileMaking(async () => {
          // The code that makes the files is loaded at the first click, not with the page.
          const { makeMonthlyReport, makeMonthlyWorkbook } = await import('../documents/makeHsePapers')
          const file = await (type === 'pdf' ? makeMonthlyReport : makeMonthlyWorkbook)(report!)
          // Named after the month in the report, since the field may already show another.
          downloadBlob(file, `hse-monthly-${report!.month}.${type}`)
        }),
      { failed: t('common:genericError') },
    )

  return (
    <Card title={t('report.monthlyTitle')}>
      <div className={styles.card}>
        <FormGrid columns={4} alignItems="end">
          <TextField
            name="month"
            type="month"
            label={t('report.month')}
            value={month}
            onChange={({ target }) => setMonth(target.value)}
          />
          <ButtonRow>
            <Button sends disabled={!month} loading={action.busy === 'month'} onClick={handlePrepare}>
              {t('report.prepare')}
            </Button>
          </ButtonRow>
        </FormGrid>
        {report && (
          <>
            <NotCounted {...report.kpis} />
            <ButtonRow>
              <Button variant="ghost" loading={action.busy === 'month pdf'} onClick={save('pdf')}>
                PDF
              </Button>
              <Button variant="ghost" loading={action.busy === 'month xlsx'} onClick={save('xlsx')}>
                Excel
              </Button>
            </ButtonRow>
            <PaperPreview>
              <Suspense fallback={<LoadingState />}>
                <MonthlyReport report={report} />
              </Suspense>
            </PaperPreview>
          </>
        )}
      </div>
    </Card>
  )
}
