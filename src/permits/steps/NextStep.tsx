import { useEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Notice } from '@/ui/Notice'
import { showWhole } from '@/ui/showWhole'
import { StatusBadge } from '@/ui/StatusBadge'
import type { PermitPart } from '../card/PermitCard'
import { Warnings } from '../card/Warnings'
import { PERMIT_BADGES } from '../permitBadges'
import { isLive, type PermitAction, type PermitStep, realBlockers } from '../permitRecords'
import { permitRepository } from '../permitRepository'
import { showPermit } from '../showPermit'
import { stopCalls } from '../urgentCalls'
import { Conditions } from './Conditions'
import { StepForm } from './StepForm'
import { formOf, type PermitForm } from './stepKind'
import { namesConditions, warnsFirst } from './stepKinds'
import { TurnedDown } from './TurnedDown'

/** Buttons whose words say more than the action alone: who comes next, or what signing means. */
const ROUTE_WORDS = ['SUBMIT', 'REVISE', 'AREA_SIGN', 'CSO_SIGN', 'APPROVE', 'RETURN', 'REASSIGN'] as const
type RouteWord = (typeof ROUTE_WORDS)[number]
const isRouteWord = (action: string): action is RouteWord => ROUTE_WORDS.includes(action as RouteWord)

const VARIANTS: Partial<Record<PermitStep, 'ghost' | 'danger'>> = {
  SUSPEND: 'danger',
  REJECT: 'danger',
  RETURN: 'ghost',
  REASSIGN: 'ghost',
  MATERIAL_CHANGE: 'ghost',
  REQUEST_HANDOVER: 'ghost',
  RENEW: 'ghost',
  SCOPE: 'ghost',
  HAND_BACK: 'ghost',
  CANCEL: 'ghost',
}

interface NextStepProps extends PermitPart {
  onFillIn: () => void
}

/** Whose turn it is, and what the reader can do with the permit now. */
export function NextStep({ permit, page, onFillIn }: NextStepProps) {
  const { t } = useTranslation(['permits', 'shell'])
  const [form, setForm] = useState<PermitForm | null>(null)
  const { id, currentStage, currentAssignee, currentAssigneeName, status, requestedBy, renewedTo } = permit
  const nominee = permit.responsibilities.find(({ role }) => role === permit.handoverRole)?.nomineeName
  const isMyStep = currentStage !== null && currentAssignee === page.me?.id
  const stops = stopCalls.useCalls().waiting
  // Its form says at first that it is being sent.
  const isStopping = form !== 'suspend' && stops.some(({ content }) => content.permitId === id)
  const offers = isStopping ? [] : permit.steps
  const blockers = realBlockers(permit)
  const isComplete = blockers.length === 0
  // What a hazard is linked to may come after the permit was sent.
  const lacksLink = blockers.some(({ code }) => code === 'LINKED_DOCUMENT_MISSING')
  const mayFillIn = requestedBy === page.me?.id && (status === 'DRAFT' || lacksLink)

  const words = (action: PermitStep) => {
    // "Cancel" alone would be taken for the way out of this card.
    if (action === 'CANCEL') return t('route.form.cancel')
    return isRouteWord(action) ? t(`route.act.${action}`) : t(`act.${action}`)
  }
  const variantOf = (step: PermitStep) => {
    // It would be refused: nothing looks as if work could begin.
    if (!isComplete && ['PRESTART', 'START'].includes(step)) return 'ghost'
    // Nobody else is led to it: work that was stopped begins again when its officer says so.
    if (step === 'RESUME' && permit.officer?.id !== page.me?.id) return 'ghost'
    return VARIANTS[step]
  }
  function handlePress({ step, refusal }: (typeof offers)[number]) {
    const opens = formOf(step)
    // Nobody may renew it any longer.
    if (step === 'RENEW' && refusal) page.setError(refusal)
    else if (opens) setForm(opens)
    else void page.act(`${step}-${id}`, () => permitRepository.transition(id, step as PermitAction))
  }

  // Whoever measured bad air, or saw a barrier fail, must not go on reading its form.
  const isStopped = status === 'SUSPENDED'
  const wasStopped = useRef(isStopped)
  useEffect(() => {
    if (isStopped && !wasStopped.current) showPermit(id)
    wasStopped.current = isStopped
  }, [isStopped, id])

  function handleClose() {
    setForm(null)
    showPermit(id)
  }

  const isOpen = form !== null && offers.some(({ step }) => formOf(step) === form)

  return (
    <>
      {isStopping && <Notice tone="danger" title={t('shell:offline.stopWaits')} />}
      {/* An open form begins with these. */}
      {!(isOpen && warnsFirst(form, permit)) && <Warnings permit={permit} page={page} />}
      {!isOpen && <TurnedDown permit={permit} />}
      {currentStage && (
        <Notice
          tone={isMyStep ? 'warning' : 'info'}
          title={[t(`route.stage.${currentStage}`), isMyStep && t('route.yourStep')]
            .filter(Boolean)
            .join(' · ')}
        >
          {t('route.waitingFor', { name: currentAssigneeName ?? '—' })}
          {!isMyStep && !page.canManage && <div>{t('route.away')}</div>}
        </Notice>
      )}
      {status === 'HANDOVER_REQUIRED' && (
        <Notice tone="danger" title={t('life.graceEnds', { date: page.when(permit.graceEndsAt) })}>
          {permit.handoverRole && t(`route.role.${permit.handoverRole}`)}
          {nominee && <span>{t('route.waitingFor', { name: nominee })}</span>}
        </Notice>
      )}
      {/* The next shift has a permit only once this one is filled in, signed and started. */}
      {renewedTo && (isLive(status) || status === 'EXPIRED') && (
        <Notice tone={renewedTo.status === 'DRAFT' ? 'warning' : 'info'}>
          <span>
            <Link to={`/permits?focus=${renewedTo.id}`}>
              {t('life.renewedTo', { number: renewedTo.permitNumber })}
            </Link>{' '}
            <StatusBadge status={PERMIT_BADGES[renewedTo.status]}>
              {t(`status.${renewedTo.status}`)}
            </StatusBadge>
          </span>
        </Notice>
      )}
      {isOpen ? (
        <div ref={showWhole}>
          <StepForm
            key={form}
            form={form}
            permit={permit}
            page={page}
            onReturn={offers.some(({ step }) => step === 'RETURN') ? () => setForm('return') : undefined}
            onClose={handleClose}
          />
        </div>
      ) : (
        <ButtonRow areApart>
          {mayFillIn && (
            <Button variant={isComplete ? 'ghost' : 'primary'} onClick={onFillIn}>
              {t('wizard.open')}
            </Button>
          )}
          {offers
            // What is missing in a draft is entered in its form.
            .filter(({ step }) => step !== 'SUBMIT' || isComplete)
            .map((offer) => (
              <Button
                key={offer.step}
                variant={variantOf(offer.step)}
                size={offer.step === 'CANCEL' ? 'sm' : 'md'}
                loading={page.busy === `${offer.step}-${id}`}
                onClick={() => handlePress(offer)}
              >
                {words(offer.step)}
              </Button>
            ))}
        </ButtonRow>
      )}
      {/* Above them a long one would push "Stop work" off a phone's screen. */}
      {!(isOpen && namesConditions(form, permit)) && <Conditions permit={permit} />}
    </>
  )
}
