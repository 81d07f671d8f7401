/*
 * Lays out one month's safety report as a paper: a header, then tables of indicators, hours by
 * workforce, incidents, and inspections with what followed from them. The figures come ready from
 * `report`; nothing is summed here, only formatted through the helpers of `paperHead`. The clock
 * is read for the time of making and for the day printed beside the asset counts. Tables with a
 * fixed set of lines go through `toRows`, while hours and incidents give their rows ids of their
 * own.
 */
import { useTranslation } from 'react-i18next'
import { now } from '@/core/clock'
import { DocumentHeader } from '@/documents/DocumentHeader'
import { DocumentRegister } from '@/documents/DocumentRegister'
import { DocumentSection } from '@/documents/DocumentSection'
import type { MonthlyHseReport } from '../indicatorRecords'
import { day, madeAt, moment, monthCode, number } from './paperHead'

/**
 * The name is a required part of the tuple because `toRows` takes the id from it; any number of
 * values may follow, so tables of two and of three columns share the type.
 */
type Rows = [name: string, ...values: string[]][]

/**
 * The translated name doubles as the id: `['LTIFR', '1.2', '0.9']` becomes a row with id `LTIFR`
 * and those three cells. Two lines of one table with the same translation would therefore share an
 * id.
 */
const toRows = (rows: Rows) => rows.map((cells) => ({ id: cells[0], cells }))

/** Nobody knows how the assets stood at the end of a past month. */
const ofToday = (item: string) => `${item} (${day(new Date(now()))})`

/** A month's safety work on paper, with the figures of the page. */
export function MonthlyReport({ report }: { report: MonthlyHseReport }) {
  // Keys without a prefix are looked up in `hsePages`, the first of the two; classes and statuses
  // of incidents need the `hse:` prefix.
  const { t } = useTranslation(['hsePages', 'hse'])
  const { kpis, ytd, inspections, findings, correctiveActions, assets } = report
  // Gives the month first and the year to date second, which must stay the order of the column
  // titles. It takes only measures that are plain figures in both `kpis` and `ytd`; near misses
  // sit deeper, under `byClassification`, and are written out by hand.
  const both = (measure: 'manHours' | 'ltifr' | 'trir' | 'lti' | 'recordables' | 'hipo' | 'lostDays') => [
    number(kpis[measure]),
    number(ytd[measure]),
  ]
  // A classification absent from `byClassification` counts as 0, not as unknown. Days since the
  // last lost-time incident have no yearly counterpart, so that cell stays empty. Flags that are
  // false drop out before joining: an incident with `isHipo` but not `isSerious` reads as its
  // class, ` · ` and `HIPO`. Incidents are identified by their place in the list, which is enough
  // for a paper that is laid out once.
  return (
    <article>
      <DocumentHeader
        notes={madeAt()}
        title={`${t('report.monthlyTitle')} - ${monthCode(report.month)}`}
        subject={report.projectName ?? t('report.allProjects')}
        organization={report.organizationName}
      />
      <DocumentSection title={t('report.indicators')} isWhole>
        <DocumentRegister
          columns={[t('report.indicator'), t('report.thisMonth'), t('report.ytd')]}
          rows={toRows([
            [t('kpi.manHours'), ...both('manHours')],
            [t('kpi.lti'), ...both('lti')],
            [t('kpi.recordables'), ...both('recordables')],
            [t('kpi.ltifr'), ...both('ltifr')],
            [t('kpi.trir'), ...both('trir')],
            [
              t('kpi.nearMisses'),
              number(kpis.byClassification.NEAR_MISS ?? 0),
              number(ytd.byClassification.NEAR_MISS ?? 0),
            ],
            [t('kpi.hipo'), ...both('hipo')],
            [t('kpi.lostDays'), ...both('lostDays')],
            [t('kpi.daysSinceLti'), number(kpis.daysSinceLastLti), ''],
          ])}
        />
      </DocumentSection>
      <DocumentSection title={t('report.manHoursTitle')}>
        <DocumentRegister
          none={t('report.none')}
          columns={[
            t('manHours.workforce'),
            t('manHours.contractor'),
            t('manHours.hours'),
            t('manHours.headcount'),
          ]}
          rows={report.manHoursByWorkforce.map(({ workforce, contractor, hours, headcount }) => ({
            id: `${workforce} ${contractor}`,
            cells: [t(`manHours.${workforce}`), contractor ?? '—', number(hours), number(headcount)],
          }))}
        />
      </DocumentSection>
      <DocumentSection title={t('report.incidentsTitle')}>
        <DocumentRegister
          none={t('report.noIncidents')}
          columns={[
            t('report.when'),
            t('incidents.classificationLabel'),
            t('incidents.description'),
            t('report.statusCol'),
            t('rca.rootCause'),
          ]}
          rows={report.incidents.map((incident, place) => ({
            id: String(place),
            cells: [
              moment(incident.occurredAt),
              [
                t(`hse:class.${incident.classification}`),
                incident.isHipo && 'HIPO',
                incident.isSerious && t('report.serious'),
              ]
                .filter(Boolean)
                .join(' · '),
              incident.description,
              t(`hse:status.${incident.status}`),
              incident.rootCause ?? '—',
            ],
          }))}
        />
      </DocumentSection>
      <DocumentSection title={t('report.inspectionsTitle')} isWhole>
        <DocumentRegister
          columns={[t('report.item'), t('report.value')]}
          rows={toRows([
            [t('report.inspectionsDone'), number(inspections.total)],
            [t('report.inspectionsFailed'), number(inspections.failed)],
            [t('report.findingsOpened'), number(findings.opened)],
            [t('report.findingsClosed'), number(findings.closed)],
            [t('report.findingsCriticalOpen'), number(findings.criticalOpen)],
            [t('report.capaOpen'), number(correctiveActions.open)],
            [t('report.capaOverdue'), number(correctiveActions.overdue)],
            [t('report.capaCompleted'), number(correctiveActions.completed)],
            [ofToday(t('report.assetsBlocked')), number(assets.blocked)],
            [ofToday(t('report.assetsInspectionOverdue')), number(assets.inspectionOverdue)],
            [ofToday(t('report.assetsCertificateExpired')), number(assets.certificateExpired)],
            [ofToday(t('report.assetsCalibrationExpired')), number(assets.calibrationExpired)],
          ])}
        />
      </DocumentSection>
      <small>{t('kpi.definitions')}</small>
    </article>
  )
}
