/*
 * Shows one machine reading of a document: its status, the fields read, the findings, and the
 * reviewer's verdict once there is one. While it is pending, somebody who may manage also gets a
 * small form for a decision and a note. Both are local state until the button sends them; the
 * reload afterwards brings the new status, which takes the form away.
 */
import i18next from 'i18next'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { apart } from '@/core/apart'
import { formatMoment } from '@/core/formatMoment'
import { Button } from '@/ui/Button'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { FormGrid } from '@/ui/FormGrid'
import { Line } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { SelectField } from '@/ui/SelectField'
import { StatusBadge } from '@/ui/StatusBadge'
import { TextField } from '@/ui/TextField'
import type { Acting } from '../acting'
import { CHECK_DECISIONS, type DocumentExtraction, documentChecks, EXTRACTED_FIELDS } from './documentChecks'

/**
 * DISCREPANCY and REJECTED look alike and differ only by their text.
 */
const BADGES = {
  PENDING_REVIEW: 'PENDING',
  CONFIRMED: 'VALID',
  DISCREPANCY: 'REJECTED',
  REJECTED: 'REJECTED',
}

/** What a rule found. One without a text shows as its code. */
function findingText({ rule, document, registered }: DocumentExtraction['findings'][number]) {
  // The key is put together at run time, so the typed `t` cannot know it; hence the check with
  // `exists` and the cast. A rule that has no text yet thus appears as its bare code rather than
  // as a translation key. A side that is null becomes an empty string in the sentence.
  const key = `registers:contractors.checks.rules.${rule}`
  return i18next.exists(key)
    ? i18next.t(key as never, { document: apart(document ?? ''), registered: apart(registered ?? '') })
    : rule
}

interface DocumentCheckLineProps extends Acting {
  check: DocumentExtraction
  /**
   * Needed for the review form, which also requires the status PENDING_REVIEW; all else on the
   * line shows without it.
   */
  canManage: boolean
}

export function DocumentCheckLine({ check, canManage, action, onSaved, failed }: DocumentCheckLineProps) {
  const { t, i18n } = useTranslation('registers')
  // Starts empty so that a decision has to be picked: the button stays disabled until there is one
  // and the note holds more than blanks.
  const [decision, setDecision] = useState('')
  const [note, setNote] = useState('')
  // The id goes into the names of the inputs and into the busy label, as several pending lines can
  // stand on one page.
  const { id, status, documentName, createdAt, extracted, findings, reviewerName, reviewNote } = check

  // Either way the checks are loaded again: through `done` after a success, through the last line
  // after a failure. Without the latter, a line decided elsewhere would go on offering its form.
  async function handleRecord() {
    // The label matches the one the button compares with action.busy. The action is shared by all
    // lines, so the id is what makes only this line's button show as loading.
    const isSaved = await action.run(`review ${id}`, () => documentChecks.review(id, decision, note), {
      failed,
      done: onSaved,
    })
    // Somebody else may have decided it.
    if (!isSaved) await onSaved()
  }

  return (
    <Line name={documentName}>
      <DotLine>
        <StatusBadge status={BADGES[status]}>{t(`contractors.checks.statuses.${status}`)}</StatusBadge>
        <strong>{documentName}</strong>
        {formatMoment(createdAt, i18n.language, 'short')}
        {t('contractors.checks.noAuthority')}
      </DotLine>
      <Note>
        <DotLine>
          {EXTRACTED_FIELDS.map((field) => (
            <span key={field}>
              {t(`contractors.checks.fields.${field}`)}: <bdi>{extracted[field] || '—'}</bdi>
            </span>
          ))}
        </DotLine>
      </Note>
      {findings.length > 0 ? (
        <Emphasis tone="danger">
          <DotLine>
            {findings.map((finding) => (
              <span key={finding.rule}>{findingText(finding)}</span>
            ))}
          </DotLine>
        </Emphasis>
      ) : (
        <div>{t('contractors.checks.none')}</div>
      )}
      {reviewerName && (
        <div>
          <bdi>{reviewerName}</bdi>: <bdi>{reviewNote}</bdi>
        </div>
      )}
      {canManage && status === 'PENDING_REVIEW' && (
        <>
          <FormGrid>
            <SelectField
              name={`check-decision-${id}`}
              label={t('contractors.checks.decision')}
              value={decision}
              options={[
                { value: '', label: '—' },
                ...CHECK_DECISIONS.map((value) => ({
                  value,
                  label: t(`contractors.checks.statuses.${value}`),
                })),
              ]}
              onChange={({ target }) => setDecision(target.value)}
            />
            <TextField
              name={`check-note-${id}`}
              label={t('contractors.checks.note')}
              value={note}
              onChange={({ target }) => setNote(target.value)}
            />
          </FormGrid>
          <Button
            size="sm"
            disabled={!decision || !note.trim()}
            loading={action.busy === `review ${id}`}
            onClick={() => void handleRecord()}
          >
            {t('contractors.checks.record')}
          </Button>
        </>
      )}
    </Line>
  )
}
