/*
 * Shows the reports from site with three counts on top, a choice between open and all, and one
 * entry for each report that unfolds into its details. Reports and links arrive in one load, while
 * the permits and the people and projects come separately and are passed down where they are
 * needed. The links section appears for owners and admins alone. Changes made in the links or in
 * the details call the same reload, which renews the counts and the list together.
 */
import { CircleAlert, Inbox, MessageSquareText } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { formatMoment } from '@/core/formatMoment'
import { isOwnerOrAdmin } from '@/core/roles'
import { TranslatedText } from '@/core/TranslatedText'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { useOpenRecord } from '@/core/useOpenRecord'
import { useOrgLists } from '@/organisation/useOrgLists'
import { isWorking } from '@/permits/permitRecords'
import { permitRepository } from '@/permits/permitRepository'
import { Choice } from '@/ui/Choice'
import { DotLine } from '@/ui/DotLine'
import { EmptyState } from '@/ui/EmptyState'
import { LoadingState } from '@/ui/LoadingState'
import { NotLoaded } from '@/ui/NotLoaded'
import { PageLayout } from '@/ui/PageLayout'
import { RecordEntry } from '@/ui/RecordEntry'
import { RecordList } from '@/ui/RecordList'
import { StatusBadge } from '@/ui/StatusBadge'
import { Tile } from '@/ui/Tile'
import { TileBand } from '@/ui/TileBand'
import { ReportDetails } from './workerReports/ReportDetails'
import { ReportLinks } from './workerReports/ReportLinks'
import { type WorkerReport, workerReportRepository } from './workerReportRepository'

/**
 * Named by exclusion: a status other than CLOSED and DISMISSED counts as open, so a newly added
 * one would show up in the open view without a change here.
 */
const isOpen = ({ status }: WorkerReport) => status !== 'CLOSED' && status !== 'DISMISSED'

/**
 * Goes by the type and the missing decision, not by the status. The test is for null exactly, so
 * an undefined stopDecision would not count as waiting.
 */
const awaitsDecision = ({ reportType, stopDecision }: WorkerReport) =>
  reportType === 'STOP_WORK_REQUEST' && stopDecision === null

/**
 * The order matters: a stop-work request that is NEW and undecided fits the first two cases, and
 * must get EXPIRED, the more urgent look, rather than PENDING. Once decided, it falls through to
 * its status like other reports.
 */
function toneOf(report: WorkerReport) {
  if (awaitsDecision(report)) return 'EXPIRED'
  if (report.status === 'NEW') return 'PENDING'
  return isOpen(report) ? 'IN_PROGRESS' : 'CLOSED'
}

/** What people reported from site without an account, and what becomes of it. */
export function WorkerReportsPage() {
  const { t, i18n } = useTranslation('participation')
  const { profile } = useAuth()
  const { value, failure, hasAnswered, reload } = useLoaded(() => workerReportRepository.list())
  // Loaded apart from the reports, so the list can show before the permits arrive. Until then the
  // details get null, which differs from an empty array: the first means not known yet, the second
  // that no permit is working.
  const permits = useLoaded(() => permitRepository.listCurrent())
  const lists = useOrgLists({ people: true })
  const action = useAction()
  // A single id is held as open, so unfolding one report folds the one before it, and pressing the
  // open one sets null. An entry is marked as focused if it matches either focusedId or leftId.
  const { focusedId, leftId, openId, setOpenId } = useOpenRecord()
  // Starts with the open reports; ALL adds the closed and the dismissed.
  const [view, setView] = useState<'OPEN' | 'ALL'>('OPEN')
  // Before the first answer both are empty arrays, so the filtering and counting below need no
  // check of their own.
  const { reports = [], links = [] } = value ?? {}
  // Open reports pass in both views, since the first half of the condition lets everything through
  // for ALL.
  const shown = reports.filter((report) => view === 'ALL' || isOpen(report))
  // Counts over all reports and not over those shown, so the tiles stay the same when the view
  // changes. For a NEW report, a CLOSED one and a DISMISSED one, the count of isOpen is 1 in
  // either view.
  const count = (isCounted: (report: WorkerReport) => boolean) => reports.filter(isCounted).length
  // Kept in a variable because the tile uses it twice, as its number and to turn red when it is
  // above zero.
  const waiting = count(awaitsDecision)

  return (
    <PageLayout wide title={t('title')} subtitle={t('subtitle')}>
      <ErrorMessage>{action.error}</ErrorMessage>
      {!hasAnswered && <LoadingState />}
      {failure !== '' && <NotLoaded onTryAgain={reload}>{t('loadError')}</NotLoaded>}
      {value && (
        <>
          <TileBand>
            <Tile
              icon={CircleAlert}
              value={waiting}
              label={t('kpi.stop')}
              tone={waiting > 0 ? 'danger' : 'none'}
            />
            <Tile icon={Inbox} value={count(({ status }) => status === 'NEW')} label={t('kpi.fresh')} />
            <Tile icon={MessageSquareText} value={count(isOpen)} label={t('kpi.open')} />
          </TileBand>
          {isOwnerOrAdmin(profile) && (
            <ReportLinks links={links} projects={lists.projects} action={action} onChanged={reload} />
          )}
          <Choice
            size="sm"
            label={t('filter.label')}
            value={view}
            onChange={setView}
            options={(['OPEN', 'ALL'] as const).map((one) => ({
              value: one,
              label: t(`filter.${one}`),
              tone: 'neutral',
            }))}
          />
          {shown.length === 0 && <EmptyState message={t('empty')} />}
          {shown.length > 0 && (
            <RecordList>
              {shown.map((report) => (
                <RecordEntry
                  key={report.id}
                  isFocused={report.id === focusedId || report.id === leftId}
                  isOpen={report.id === openId}
                  onToggle={() => setOpenId(report.id === openId ? null : report.id)}
                  title={report.trackingCode}
                  state={
                    <StatusBadge status={toneOf(report)} isCall={awaitsDecision(report)}>
                      {t(`type.${report.reportType}`)}
                    </StatusBadge>
                  }
                  about={<TranslatedText text={report.description} />}
                  details={
                    <DotLine>
                      {formatMoment(report.createdAt, i18n.language, 'short')}
                      {t(`status.${report.status}`)}
                      {report.risk && t(`risk.${report.risk}`)}
                      {report.location && <TranslatedText text={report.location} />}
                    </DotLine>
                  }
                >
                  <ReportDetails
                    report={report}
                    projectName={lists.projects.find(({ id }) => id === report.projectId)?.name}
                    people={lists.people}
                    workingPermits={permits.value?.filter(({ status }) => isWorking(status)) ?? null}
                    action={action}
                    onChanged={reload}
                  />
                </RecordEntry>
              ))}
            </RecordList>
          )}
        </>
      )}
    </PageLayout>
  )
}
