/*
 * Shows a worker report with the decisions made so far and, for supervising users, the forms for
 * the next ones. The record alone decides which forms appear, so each decision changes the choice
 * once the parent passes in the updated report. The forms share a single triage object from
 * useTriage, built from the report, the action and onChanged. A stop-work request has to be
 * reviewed before the closing form is offered.
 */
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { useAuth } from '@/core/auth'
import { FollowersNote } from '@/core/FollowersNote'
import { formatMoment } from '@/core/formatMoment'
import { isSupervising } from '@/core/roles'
import { TranslatedText } from '@/core/TranslatedText'
import type { useAction } from '@/core/useAction'
import { DotLine } from '@/ui/DotLine'
import { Facts } from '@/ui/Facts'
import { Note } from '@/ui/Note'
import { Stack } from '@/ui/Stack'
import type { WorkerReport } from '../workerReportRepository'
import {
  ActionForm,
  ClosingForm,
  FeedbackForm,
  type People,
  RecordForm,
  RiskForm,
  StopReview,
  type WorkingPermits,
} from './TriageForms'
import { useTriage } from './useTriage'

interface ReportDetailsProps {
  report: WorkerReport
  projectName: string | undefined
  people: People
  workingPermits: WorkingPermits
  action: ReturnType<typeof useAction>
  onChanged: () => Promise<unknown>
}

/** A report with what was decided on it, and the next decisions. */
export function ReportDetails(props: ReportDetailsProps) {
  const { report, projectName, people, workingPermits, action, onChanged } = props
  const { t, i18n } = useTranslation('participation')
  const { profile } = useAuth()
  const { reportType, stopDecision, outcome, correctiveActionId, feedbackPublic } = report
  const triage = useTriage(report, action, onChanged)

  // Passes null through to formatMoment, since the triage label is built even for a report that
  // nobody has triaged yet.
  const moment = (at: string | null) => formatMoment(at, i18n.language, 'short')
  // Joins whatever is known: "Sam" with contact 123 gives "Sam (123)", a contact alone gives
  // "(123)", and neither gives an empty text, which lets the next step fall through.
  const named = [report.reporter, report.reporterContact && `(${report.reporterContact})`]
    .filter(Boolean)
    .join(' ')
  // The first match wins, so the order matters: an anonymous report is called that before anything
  // else, and a hidden identity is announced before a name is tried. Otherwise it would read as if
  // no name had been given.
  const who =
    (report.anonymous && t('anonymous')) ||
    (report.identityHidden && t('identityHidden')) ||
    (named && `${t('reporter')}: ${named}`) ||
    t('noName')
  // Everybody else sees the facts and links but none of the forms.
  const mayTriage = isSupervising(profile)
  // Closed and dismissed reports keep only the feedback form, which is not tied to this check, so
  // an answer can still be given after the end.
  const isOpen = report.status !== 'CLOSED' && report.status !== 'DISMISSED'
  // True only for a stop-work request without a decision. It brings up the review form and puts a
  // note where the closing form would be; any decision, CONTINUE included, lifts this.
  const awaitsReview = reportType === 'STOP_WORK_REQUEST' && stopDecision === null

  // Recording and raising an action are offered independently: an outcome hides the record form, a
  // linked corrective action hides the action form. A new stop-work request thus shows review,
  // risk, record, action and feedback, with the note in place of closing.
  return (
    <Stack>
      <TranslatedText as="div" text={report.description} isRepeated />
      <DotLine>
        {report.linkLabel}
        {projectName}
        {who}
        {report.language === 'ar' ? 'AR' : 'EN'}
      </DotLine>
      <Facts
        facts={[
          [
            t('stopReview'),
            stopDecision && (
              <DotLine>
                {t(`stop.${stopDecision}`)}
                {report.stopPermitId && (
                  <Link to={`/permits?focus=${report.stopPermitId}`}>{report.stopPermitNumber}</Link>
                )}
                {report.stopDecidedByName}
                {moment(report.stopDecidedAt)}
              </DotLine>
            ),
          ],
          [
            t('triagedBy', { name: report.triagedByName, at: moment(report.triagedAt) }),
            report.triagedAt && (report.internalNote ? <TranslatedText text={report.internalNote} /> : '—'),
            true,
          ],
          [
            t('outcomeLabel'),
            outcome && (
              <DotLine>
                {t(`outcome.${outcome}`)}
                {report.observationId && (
                  <Link to={`/observations?focus=${report.observationId}`}>{t('open')}</Link>
                )}
                {report.incidentId && <Link to={`/incidents?focus=${report.incidentId}`}>{t('open')}</Link>}
                {correctiveActionId && (
                  <Link to={`/corrective-actions?focus=${correctiveActionId}`}>{t('capaTitle')}</Link>
                )}
              </DotLine>
            ),
          ],
          [t('feedbackSent'), feedbackPublic && <TranslatedText text={feedbackPublic} />, true],
        ]}
      />
      {isOpen && <FollowersNote />}
      {mayTriage && isOpen && awaitsReview && <StopReview {...triage} workingPermits={workingPermits} />}
      {mayTriage && isOpen && <RiskForm {...triage} />}
      {mayTriage && isOpen && !outcome && <RecordForm {...triage} />}
      {mayTriage && isOpen && !correctiveActionId && <ActionForm {...triage} people={people} />}
      {mayTriage && <FeedbackForm {...triage} />}
      {mayTriage && isOpen && (awaitsReview ? <Note>{t('reviewFirst')}</Note> : <ClosingForm {...triage} />)}
    </Stack>
  )
}
