/*
 * Shows a contractor's current prequalification with its score and validity, and carries both
 * steps of the process: answering the questionnaire and deciding on the answers. Both steps pass
 * through the local run, which gives them a busy key, closes the questionnaire, clears the reason
 * and calls onSaved. The record itself is never changed here: it arrives through links, so the
 * caller has to supply it again after a save.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { formatShortDate } from '@/core/formatShortDate'
import type { ServiceResult } from '@/core/serviceResult'
import { todayIsoDate } from '@/organisation/useOrgLists'
import {
  hseRegistersService,
  type LinkedContractor,
  type Prequalification,
  type PrequalificationQuestion,
} from '@/registers/hseRegistersService'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { DotLine } from '@/ui/DotLine'
import { Fold } from '@/ui/Fold'
import { Note } from '@/ui/Note'
import { StatusBadge } from '@/ui/StatusBadge'
import { TextField } from '@/ui/TextField'
import type { Acting } from '../acting'
import { Questionnaire } from './Questionnaire'

/**
 * Gives each stored status its badge. An APPROVED record past its validity doesn't use this table,
 * as the EXPIRED badge is chosen for it further down.
 */
const BADGES = { SUBMITTED: 'PENDING', APPROVED: 'ACTIVE', REJECTED: 'EXPIRED' }

/**
 * Turns the score into a whole percentage: 45 of 60 gives 75, and 2 of 3 gives 67. The divisor is
 * at least 1, so a maximum of 0 with a score of 0 gives 0 and not NaN.
 */
const percentOf = ({ score, maxScore }: Prequalification) => Math.round((score / Math.max(maxScore, 1)) * 100)

interface PrequalificationPanelProps extends Acting {
  contractorId: string
  /**
   * May be absent, in which case the counts of workers and equipment read 0 and there is no
   * current prequalification.
   */
  links?: LinkedContractor
  questions: PrequalificationQuestion[]
  /**
   * Assessing and deciding are separate rights: this one opens the questionnaire, while canManage
   * shows the reason field with the approve and reject buttons.
   */
  canAssess: boolean
  canManage: boolean
}

/** How well a contractor works by its own answers, and what somebody decided of them. */
export function PrequalificationPanel(props: PrequalificationPanelProps) {
  const { contractorId, links, questions, canAssess, canManage, action, onSaved, failed } = props
  const { t, i18n } = useTranslation('registers')
  const [isAssessing, setAssessing] = useState(false)
  const [reason, setReason] = useState('')
  const current = links?.prequalification

  // The key is the step's name and the contractor id, such as "assess 7" or "APPROVED 7". The
  // loading tests on the buttons and the questionnaire spell the same keys, so they must change
  // together.
  const run = (what: string, operation: () => Promise<ServiceResult<unknown>>) =>
    action.run(`${what} ${contractorId}`, operation, {
      failed,
      // Local state is reset before onSaved, and its result is returned so that the caller's
      // refresh belongs to the same run.
      done: () => {
        setAssessing(false)
        setReason('')
        return onSaved()
      },
    })
  // Approval goes without a note, even if something was typed. Rejection passes the reason, and
  // its button stays disabled while that is blank.
  const decide = (id: string, decision: 'APPROVED' | 'REJECTED', note?: string) =>
    run(decision, () => hseRegistersService.decidePrequalification(id, decision, note))

  // Only an approval can run out, and one without validUntil doesn't. The comparison is strict, so
  // an approval whose last day is today still counts. Both sides are compared as text, which gives
  // the order of the days only while they share the same year-first form.
  const isOver = current?.status === 'APPROVED' && current.validUntil && current.validUntil < todayIsoDate()
  // Stays undefined without a current record, which lets the summary fall back to its "none" text.
  const badge = current && (
    <StatusBadge status={isOver ? 'EXPIRED' : BADGES[current.status]}>
      {t(isOver ? 'contractors.docs.states.EXPIRED' : `contractors.prequal.statuses.${current.status}`)}
    </StatusBadge>
  )
  // The fold starts open when a submitted record waits for somebody who can decide it. The
  // decision fields appear under the same two conditions, so a decided record shows its note but
  // no buttons.
  return (
    <Fold
      title={t('contractors.prequal.title')}
      summary={badge ?? t('contractors.prequal.none')}
      startsOpen={canManage && current?.status === 'SUBMITTED'}
    >
      <DotLine>
        {t('contractors.prequal.linked', { workers: links?.workers ?? 0, equipment: links?.equipment ?? 0 })}
        {current &&
          t('contractors.prequal.score', {
            score: current.score,
            max: current.maxScore,
            pct: percentOf(current),
          })}
        {current?.validUntil &&
          t('contractors.prequal.validUntil', { date: formatShortDate(current.validUntil, i18n.language) })}
      </DotLine>
      {current?.decisionNote && <Note>{current.decisionNote}</Note>}
      {current?.status === 'SUBMITTED' && canManage && (
        <>
          <TextField
            name={`prequal-${contractorId}`}
            label={t('contractors.prequal.reason')}
            value={reason}
            onChange={({ target }) => setReason(target.value)}
          />
          <ButtonRow areApart>
            <Button
              loading={action.busy === `APPROVED ${contractorId}`}
              onClick={() => decide(current.id, 'APPROVED')}
            >
              {t('contractors.prequal.approve')}
            </Button>
            <Button
              variant="ghost"
              disabled={reason.trim() === ''}
              loading={action.busy === `REJECTED ${contractorId}`}
              onClick={() => decide(current.id, 'REJECTED', reason)}
            >
              {t('contractors.prequal.reject')}
            </Button>
          </ButtonRow>
        </>
      )}
      {isAssessing && (
        <>
          <Note>{t('contractors.prequal.hint')}</Note>
          <Questionnaire
            questions={questions}
            submitLabel={t('contractors.prequal.submit')}
            isSending={action.busy === `assess ${contractorId}`}
            onSubmit={(answers) =>
              run('assess', () => hseRegistersService.submitPrequalification(contractorId, answers))
            }
            onCancel={() => setAssessing(false)}
          />
        </>
      )}
      {canAssess && !isAssessing && (
        <ButtonRow>
          <Button variant="ghost" size="sm" onClick={() => setAssessing(true)}>
            {t('contractors.prequal.start')}
          </Button>
        </ButtonRow>
      )}
    </Fold>
  )
}
