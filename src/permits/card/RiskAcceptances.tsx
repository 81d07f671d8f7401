/*
 * Lists the risk acceptances of a permit and lets people ask for one, decide on it or withdraw it.
 * The outer component works out which blocker codes can be accepted and whether a new request may
 * be made, then hands these codes to the form. Each acceptance is drawn by an inner component with
 * its own note, which sends decisions through page.act. The two share the page, whose rights and
 * busy key govern the buttons.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { ACCEPTABLE_BLOCK_CODES } from '@/planning/criticalControlRepository'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { DotLine } from '@/ui/DotLine'
import { Fold } from '@/ui/Fold'
import { FromTo } from '@/ui/FromTo'
import { Note } from '@/ui/Note'
import { showWhole } from '@/ui/showWhole'
import { StatusBadge } from '@/ui/StatusBadge'
import { TextField } from '@/ui/TextField'
import { isLive, type RiskAcceptance } from '../permitRecords'
import { riskAcceptanceService } from '../riskAcceptanceService'
import { AcceptanceForm } from './AcceptanceForm'
import type { PermitPart } from './PermitCard'

/**
 * Translates the status of an acceptance into one that StatusBadge is given; the wording still
 * comes from the acceptance's own status. Withdrawn and expired therefore look the same but read
 * differently. The const assertion keeps the literal types of the values.
 */
const BADGES = {
  PROPOSED: 'PENDING',
  APPROVED: 'VALID',
  REJECTED: 'REJECTED',
  WITHDRAWN: 'CANCELLED',
  EXPIRED: 'CANCELLED',
} as const

/** What may be let go for a while, because somebody other than the requester takes it upon them. */
export function RiskAcceptances({ permit, page }: PermitPart) {
  const { t } = useTranslation('criticalControls')
  const [isAsking, setAsking] = useState(false)
  const { id, riskAcceptances, blockers, status } = permit
  // Several blockers can carry the same code, so the Set leaves one of each before the filter.
  // Blockers A, A and B, with A alone acceptable, give [A]. The cast widens the list to strings,
  // since includes on a list of literals would not take just any code.
  const acceptable = [...new Set(blockers.map(({ code }) => code))].filter((code) =>
    (ACCEPTABLE_BLOCK_CODES as readonly string[]).includes(code),
  )
  // Nothing to show and nothing to ask for means no fold at all. This return has to stay below the
  // hooks, which React needs to run in the same order on each render.
  if (riskAcceptances.length === 0 && acceptable.length === 0) return null
  const isWaiting = riskAcceptances.some((one) => one.status === 'PROPOSED')
  // One proposal waiting for a decision blocks a further request, even for other codes. The button
  // also needs an acceptable code, a live permit and the right to write.
  const mayAsk = acceptable.length > 0 && isLive(status) && page.canWrite && !isWaiting
  // A count of zero is passed as undefined, so that the summary does not read 0. The fold starts
  // open while a proposal waits.
  return (
    <Fold title={t('acceptance.title')} summary={riskAcceptances.length || undefined} startsOpen={isWaiting}>
      <Note>{t('acceptance.hint')}</Note>
      {riskAcceptances.map((acceptance) => (
        <Acceptance key={acceptance.id} acceptance={acceptance} page={page} />
      ))}
      {mayAsk && !isAsking && (
        <ButtonRow>
          <Button variant="ghost" onClick={() => setAsking(true)}>
            {t('acceptance.request')}
          </Button>
        </ButtonRow>
      )}
      {isAsking && (
        <div ref={showWhole}>
          <AcceptanceForm permitId={id} codes={acceptable} page={page} onClose={() => setAsking(false)} />
        </div>
      )}
    </Fold>
  )
}

/**
 * Draws one acceptance. It is keyed by the acceptance's id in the list above, so a note being
 * typed stays with its own entry when others come or go.
 */
function Acceptance({ acceptance, page }: { acceptance: RiskAcceptance } & Pick<PermitPart, 'page'>) {
  const { t } = useTranslation('criticalControls')
  const [note, setNote] = useState('')
  const { id, status, requestedBy } = acceptance
  const isMine = requestedBy === page.me?.id
  // Whoever asked cannot approve or reject their own request, even with the right to manage.
  const mayDecide = status === 'PROPOSED' && page.canManage && !isMine
  // Wider than mayDecide: whenever deciding is allowed, so is withdrawing, which is why the
  // decision buttons can sit inside this block. For an approved acceptance, a manager who did not
  // request it may withdraw it but no longer decide.
  const mayWithdraw = ['PROPOSED', 'APPROVED'].includes(status) && (isMine || page.canManage)
  // Gives the props that a button spreads. The busy key joins decision and id, so with three
  // buttons on one acceptance just the pressed one shows as loading.
  const decide = (decision: 'APPROVE' | 'REJECT' | 'WITHDRAW') => ({
    loading: page.busy === `${decision} ${id}`,
    onClick: () => page.act(`${decision} ${id}`, () => riskAcceptanceService.decide(id, decision, note)),
  })
  // Approving and rejecting wait for a note that is more than spaces; withdrawing goes without
  // one. All three send the same note, as it was typed.
  return (
    <section>
      <StatusBadge status={BADGES[status]}>{t(`acceptance.status.${status}`)}</StatusBadge>{' '}
      <DotLine>
        {acceptance.blockerCodes
          .map((code) => codeText('criticalControls', 'acceptance.code', code))
          .join('، ')}
        <FromTo from={page.when(acceptance.effectiveFrom)} to={page.when(acceptance.expiresAt)} />
      </DotLine>
      <p>
        <DotLine>
          {`${t('acceptance.reason')}: ${acceptance.reason}`}
          {`${t('acceptance.riskImpact')}: ${acceptance.riskImpact}`}
          {`${t('acceptance.compensating')}: ${acceptance.compensatingControls}`}
          {acceptance.scope && `${t('acceptance.scope')}: ${acceptance.scope}`}
          {acceptance.reviewDate && `${t('acceptance.reviewDate')}: ${acceptance.reviewDate}`}
        </DotLine>
      </p>
      <Note>
        <DotLine>
          {t('acceptance.requestedBy', {
            name: acceptance.requestedByName,
            at: page.when(acceptance.createdAt),
          })}
          {acceptance.decidedAt &&
            t('acceptance.decidedBy', {
              name: acceptance.decidedByName,
              at: page.when(acceptance.decidedAt),
            })}
          {acceptance.decisionNote}
        </DotLine>
      </Note>
      {mayWithdraw && (
        <>
          <TextField
            name={`acceptance-${id}`}
            label={t('acceptance.decisionNote')}
            value={note}
            onChange={({ target }) => setNote(target.value)}
          />
          <ButtonRow areApart>
            {mayDecide && (
              <>
                <Button disabled={note.trim() === ''} {...decide('APPROVE')}>
                  {t('acceptance.approve')}
                </Button>
                <Button variant="danger" disabled={note.trim() === ''} {...decide('REJECT')}>
                  {t('acceptance.reject')}
                </Button>
              </>
            )}
            <Button variant="ghost" {...decide('WITHDRAW')}>
              {t('acceptance.withdraw')}
            </Button>
          </ButtonRow>
        </>
      )}
      {status === 'PROPOSED' && isMine && <Note>{t('acceptance.awaitingOther')}</Note>}
    </section>
  )
}
