/*
 * Shows one thing a contractor sent through the portal and, while it waits for review, lets a
 * manager accept or reject it. The summary from the hook names the line and fills its details.
 * Note and activity are local drafts that decide turns into a review call, made through the
 * panel's run so that the lists are read again afterwards. A submission that has been decided
 * shows the reviewer and the review note in place of the fields.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { formatShortDate } from '@/core/formatShortDate'
import { type PortalSubmission, portalService } from '@/core/portalService'
import { OpenFile } from '@/organisation/OpenFile'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { DotLine } from '@/ui/DotLine'
import { Line } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { Notice } from '@/ui/Notice'
import { SelectField } from '@/ui/SelectField'
import { StatusBadge } from '@/ui/StatusBadge'
import { TextField } from '@/ui/TextField'
import { activityOptions } from '@/work/activityOptions'
import type { RunInPortal } from './PortalAdminPanel'
import { SUBMISSION_BADGES } from './submissionBadges'
import { useSubmissionSummary } from './useSubmissionSummary'

interface SubmissionLineProps {
  submission: PortalSubmission
  canManage: boolean
  /**
   * The key of the running operation, or null. It is compared with the decision and this
   * submission's id, so only the pressed button shows as loading.
   */
  busy: string | null
  run: RunInPortal
}

export function SubmissionLine({ submission, canManage, busy, run }: SubmissionLineProps) {
  const { t, i18n } = useTranslation(['registers', 'workforce'])
  const summarize = useSubmissionSummary()
  const [note, setNote] = useState('')
  // Can be filled only for a CREDENTIAL, as the select isn't shown for other kinds; those send
  // null.
  const [activityKey, setActivityKey] = useState('')
  const { id, status, kind, submittedBy, filePath, reviewedBy, reviewedAt, reviewNote } = submission
  // Null is accepted because reviewedAt may be missing, unlike the creation date.
  const date = (at: string | null) => formatShortDate(at, i18n.language)
  // One trimmed value serves both the rejection button and the call, so a note of spaces counts as
  // no note.
  const typed = note.trim()
  // A list of short texts. They are joined for the line's name and shown one by one in the
  // details, where each text is its own key and so has to differ from the others.
  const summary = summarize(submission)
  // Returns a handler and doesn't run anything itself, which is why the buttons call it while
  // rendering. Empty drafts become null: accepting with a note of "  " and no activity sends null
  // for both. Rejecting needs a note, since its button is disabled while the trimmed text is
  // empty.
  const decide = (decision: 'ACCEPT' | 'REJECT') => () =>
    run(`${decision} ${id}`, () => portalService.review(id, decision, typed || null, activityKey || null))

  // Each barred entry gets a danger notice with worker, credential and reason, whatever the status
  // of the submission. Its id and status are renamed on the way in, so they don't hide those of
  // the submission that the buttons and fields use. The review fields need both PENDING_REVIEW and
  // canManage; without the right, a waiting submission can still be read.
  return (
    <Line
      name={[t(`contractors.portal.kinds.${kind}`), ...summary].join(' · ')}
      end={
        <StatusBadge status={SUBMISSION_BADGES[status]}>
          {t(`contractors.portal.states.${status}`)}
        </StatusBadge>
      }
    >
      <DotLine>
        {date(submission.createdAt)}
        {t(`contractors.portal.kinds.${kind}`)}
        {summary.map((part) => (
          <bdi key={part}>{part}</bdi>
        ))}
        {submittedBy && t('contractors.portal.by', { name: submittedBy })}
        {filePath && <OpenFile path={filePath}>{t('open')}</OpenFile>}
      </DotLine>
      {status !== 'PENDING_REVIEW' && (
        <Note>
          <DotLine>
            {t('contractors.portal.reviewed', { name: reviewedBy ?? '', date: date(reviewedAt) })}
            {reviewNote}
          </DotLine>
        </Note>
      )}
      {submission.barred.map(({ id: lostId, status: lost, worker, credential, reason }) => (
        <Notice key={lostId} tone="danger" title={t(`workforce:cred.states.${lost}`)}>
          <DotLine>
            {worker}
            {credential}
            {reason}
          </DotLine>
        </Notice>
      ))}
      {status === 'PENDING_REVIEW' && canManage && (
        <>
          {kind === 'CREDENTIAL' && (
            <>
              <SelectField
                name={`activity-${id}`}
                label={t('workforce:cred.activity')}
                options={activityOptions('—')}
                value={activityKey}
                onChange={({ target }) => setActivityKey(target.value)}
              />
              <Note>{t('workforce:cred.activityHint')}</Note>
            </>
          )}
          <TextField
            name={`note-${id}`}
            label={t('contractors.portal.note')}
            value={note}
            onChange={({ target }) => setNote(target.value)}
          />
          <ButtonRow areApart>
            <Button size="sm" loading={busy === `ACCEPT ${id}`} onClick={decide('ACCEPT')}>
              {t('contractors.portal.accept')}
            </Button>
            <Button
              size="sm"
              variant="danger"
              disabled={typed === ''}
              loading={busy === `REJECT ${id}`}
              onClick={decide('REJECT')}
            >
              {t('contractors.portal.reject')}
            </Button>
          </ButtonRow>
        </>
      )}
    </Line>
  )
}
