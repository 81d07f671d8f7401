/*
 * Turns the two kinds of report data into files: each as a PDF made from its React paper, and the
 * monthly one also as a workbook. These functions run outside React, so they take their texts from
 * the global `i18next` with the namespace written into each key.
 */
import i18next from 'i18next'
import { CELL, HEADER, TITLE } from '@/documents/cellStyles'
import { makePdf } from '@/documents/pdf'
import { sheetName, type WorkbookCell, writeWorkbook } from '@/documents/writeWorkbook'
import type { MonthlyHseReport, StatisticsPack } from '../indicatorRecords'
import { MonthlyReport } from './MonthlyReport'
import { moment, monthCode } from './paperHead'
import { StatisticsPaper } from './StatisticsPaper'

/**
 * The text beside the paper is put together like the heading inside `MonthlyReport`; a change to
 * one belongs in the other too.
 */
export const makeMonthlyReport = (report: MonthlyHseReport) =>
  makePdf(
    <MonthlyReport report={report} />,
    `${i18next.t('hsePages:report.monthlyTitle')} - ${monthCode(report.month)}`,
  )

export const makeStatisticsPaper = (pack: StatisticsPack) =>
  makePdf(
    <StatisticsPaper pack={pack} />,
    i18next.t('hsePages:art260.packTitle', { half: pack.half, year: pack.year }),
  )

/**
 * Each name is a field of both `kpis` and `ytd` and also the end of a translation key under `kpi`.
 * The order here is the order of the rows.
 */
const MEASURES = ['manHours', 'lti', 'recordables', 'ltifr', 'trir', 'hipo', 'lostDays'] as const

const header = (...titles: string[]): WorkbookCell[] => titles.map((value) => ({ value, style: HEADER }))

/**
 * Only null turns into an empty cell; a 0 stays a number, which `||` would have lost.
 */
const row = (...values: (string | number | null)[]): WorkbookCell[] =>
  values.map((value) => ({ value: value ?? '', style: CELL }))

/** The month's figures as numbers, and its incidents. */
export function makeMonthlyWorkbook(report: MonthlyHseReport): Promise<Blob> {
  // i18next binds its methods to the instance, so `t` works when taken off it.
  const { t } = i18next
  const { month, kpis, ytd, organizationName, projectName } = report
  // Both tables share one sheet and its widths: the indicators fill the first three columns, the
  // incidents all five. Without a project name the second row holds the organization alone, with
  // no stray separator.
  return writeWorkbook({
    name: sheetName(month),
    isRightToLeft: i18next.dir() === 'rtl',
    widths: [34, 22, 50, 18, 40],
    rows: [
      [{ value: `${t('hsePages:report.monthlyTitle')} - ${monthCode(month)}`, style: TITLE }],
      [[organizationName, projectName].filter(Boolean).join(' · ')],
      [],
      header(t('hsePages:report.indicator'), t('hsePages:report.thisMonth'), t('hsePages:report.ytd')),
      ...MEASURES.map((measure) => row(t(`hsePages:kpi.${measure}`), kpis[measure], ytd[measure])),
      [],
      header(
        t('hsePages:report.when'),
        t('hsePages:incidents.classificationLabel'),
        t('hsePages:incidents.description'),
        t('hsePages:report.statusCol'),
        t('hsePages:rca.rootCause'),
      ),
      ...report.incidents.map((incident) =>
        row(
          moment(incident.occurredAt),
          t(`hse:class.${incident.classification}`),
          incident.description,
          t(`hse:status.${incident.status}`),
          incident.rootCause,
        ),
      ),
    ],
  })
}
