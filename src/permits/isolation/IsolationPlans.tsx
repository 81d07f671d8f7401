/*
 * Lists the page's isolation plans in a fold and lets those who may write add, edit and move them
 * from one status to the next. The list component holds which plan is being edited and shows a
 * single editor above the lines. Each line offers just the steps that fit its plan's status and
 * runs them through `page.act`. The plans themselves come from `page`; nothing here keeps a copy
 * of the list.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { FailureText } from '@/core/FailureText'
import { TranslatedText } from '@/core/TranslatedText'
import { typedText } from '@/core/typedText'
import { useTranslatedText } from '@/core/useTranslatedText'
import { AskingButton } from '@/ui/AskingButton'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { Fold } from '@/ui/Fold'
import { Line, Lines } from '@/ui/Lines'
import { NotLoaded } from '@/ui/NotLoaded'
import { Note } from '@/ui/Note'
import { Stack } from '@/ui/Stack'
import { StatusBadge } from '@/ui/StatusBadge'
import { TextField } from '@/ui/TextField'
import { KnownPlaces } from '../card/KnownPlaces'
import type { IsolationPlan } from '../permitRecords'
import { permitRepository } from '../permitRepository'
import type { PermitPage } from '../usePermitPage'
import { ISOLATION_BADGES } from './isolationBadges'
import { IsolationPlanEditor } from './IsolationPlanEditor'

/** For `openFold`. */
export const ISOLATION_PLANS = 'isolation-plans'

/** The energies that are locked away, point by point. */
export function IsolationPlans({ page }: { page: PermitPage }) {
  const { t } = useTranslation('permits')
  // Null means no editor, an empty object a new plan, and a plan with an id the one being edited.
  const [edited, setEdited] = useState<Partial<IsolationPlan> | null>(null)
  const { plans, arePlansRead, plansFailure, canWrite } = page
  // A failure counts only while no plans have been read. Once they have, the list stays in view
  // even if a later reading fails.
  const isLost = !arePlansRead && plansFailure !== ''
  // Counts every plan that is not released, so planned and lost ones are included.
  const locked = plans.filter(({ status }) => status !== 'RELEASED').length
  // The title shows a dash until the plans are read, as a 0 would claim that there are none. The
  // editor is keyed by the plan's id: choosing another plan while one is open mounts it anew,
  // where otherwise it would keep the first plan's values.
  return (
    <Fold
      id={ISOLATION_PLANS}
      heading="h2"
      title={t('iso.title', { replace: { count: arePlansRead ? locked : '—' } })}
      summary={isLost ? t('unread') : undefined}
    >
      {canWrite && !edited && (
        <ButtonRow>
          <Button variant="ghost" onClick={() => setEdited({})}>
            {t('iso.add')}
          </Button>
        </ButtonRow>
      )}
      {edited && (
        <Card>
          <IsolationPlanEditor key={edited.id} plan={edited} page={page} onClose={() => setEdited(null)} />
        </Card>
      )}
      {isLost && (
        <NotLoaded onTryAgain={page.reload}>
          <FailureText>{plansFailure}</FailureText>
        </NotLoaded>
      )}
      {arePlansRead && plans.length === 0 && <Note>{t('iso.none')}</Note>}
      <Lines>
        {plans.map((plan) => (
          <Line key={plan.id} name={plan.title}>
            <IsolationPlanLine plan={plan} page={page} onEdit={() => setEdited(plan)} />
          </Line>
        ))}
      </Lines>
    </Fold>
  )
}

interface IsolationPlanLineProps {
  plan: IsolationPlan
  page: PermitPage
  onEdit: () => void
}

/**
 * PLANNED and LOST offer applying, editing and releasing. APPLIED offers verifying, reporting a
 * loss and releasing, and VERIFIED the last two of these. A released plan is only shown.
 */
function IsolationPlanLine({ plan, page, onEdit }: IsolationPlanLineProps) {
  const { t } = useTranslation('permits')
  // One note serves both verifying and reporting a loss. It lives above the keyed `Stack`, so a
  // change of status does not clear it and the step has to.
  const [note, setNote] = useState('')
  const { id, status, points, permits } = plan
  // The release question needs the title as a string, while the heading can use a component.
  const title = useTranslatedText(plan.title)
  const isNoted = status === 'APPLIED' || status === 'VERIFIED'
  // A lost isolation is handled like a planned one: it can be changed and applied again.
  const isOpen = status === 'PLANNED' || status === 'LOST'
  // Builds the props that the step buttons share. With `needsNote` a button stays disabled until
  // the note holds more than spaces. Props written after the spread win, which is how reporting a
  // loss becomes red.
  const step = (action: 'APPLY' | 'VERIFY' | 'REPORT_LOSS' | 'RELEASE', needsNote = false) => ({
    size: 'sm' as const,
    // In green "Applied" would read as the plan's state.
    variant: 'ghost' as const,
    disabled: needsNote && note.trim() === '',
    loading: page.busy === `${action} ${id}`,
    // The key given to `act` must be the same text as in `loading` above, or the button would not
    // show that it is busy. A step that needs no note sends null even if something is typed, as
    // when an applied plan is released.
    onClick: () =>
      page.act(
        `${action} ${id}`,
        () => permitRepository.transitionIsolation(plan, action, needsNote ? note : null),
        () => setNote(''),
      ),
  })
  // The verification is hidden while the status is APPLIED, so that a plan still waiting for one
  // does not appear verified by an earlier entry.
  return (
    // After each step the keyboard begins at the plan's head again: its next one may need a note first.
    <Stack key={status}>
      <div>
        <StatusBadge status={ISOLATION_BADGES[status]}>{t(`iso.status.${status}`)}</StatusBadge>{' '}
        <DotLine>
          <strong>
            <TranslatedText text={plan.title} />
          </strong>
          {typedText(plan.area)}
          {permits.map((permit) => `${permit.permitNumber} (${t(`status.${permit.status}`)})`).join('، ')}
        </DotLine>
      </div>
      <ul>
        {points.map((point) => (
          <li key={point.tag}>
            <DotLine>
              <bdi>{point.tag}</bdi>
              {t(`iso.types.${point.isolationType}`)}
              {typedText(point.method)}
              {point.lockRef && <bdi>{point.lockRef}</bdi>}
            </DotLine>
          </li>
        ))}
      </ul>
      {plan.verifiedAt && status !== 'APPLIED' && (
        <Note>
          {t('iso.verifiedBy', {
            name: plan.verifiedByName ?? '',
            date: page.when(plan.verifiedAt),
            note: '',
          })}
          <TranslatedText text={plan.verificationNote} />
        </Note>
      )}
      {status === 'LOST' && plan.lostReason && (
        <Emphasis tone="danger">
          {t('iso.lostReason', { reason: '' })}
          <TranslatedText text={plan.lostReason} />
        </Emphasis>
      )}
      <KnownPlaces known={plan.known} />
      {page.canWrite && status !== 'RELEASED' && (
        <>
          {isNoted && (
            <TextField
              name={`iso-note-${id}`}
              label={t('iso.note')}
              value={note}
              onChange={({ target }) => setNote(target.value)}
            />
          )}
          <ButtonRow areApart>
            {isOpen && <Button {...step('APPLY')}>{t('iso.apply')}</Button>}
            {status === 'APPLIED' && <Button {...step('VERIFY', true)}>{t('iso.verify')}</Button>}
            {isNoted && (
              <Button {...step('REPORT_LOSS', true)} variant="danger">
                {t('iso.reportLoss')}
              </Button>
            )}
            {isOpen && (
              <Button size="sm" variant="ghost" onClick={onEdit}>
                {t('iso.edit')}
              </Button>
            )}
            <AskingButton {...step('RELEASE')} asks={`${t('iso.release')}: ${title}`}>
              {t('iso.release')}
            </AskingButton>
          </ButtonRow>
        </>
      )}
    </Stack>
  )
}
