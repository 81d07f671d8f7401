/*
 * Shows one lift plan with its gaps, calculations and decisions, and offers the steps that the
 * signed-in person may take. Failed calculations and doubts about the plan do not disable a step:
 * they stand in a notice above the buttons and are joined into the question that comes before an
 * approval. The steps share one typed note, which is kept for each plan and cleared once a step is
 * done. Steps and printing run through the caller's `action`, told apart by keys made of a name
 * and the plan's id.
 */
import { useTranslation } from 'react-i18next'
import { apart } from '@/core/apart'
import { useAuth } from '@/core/auth'
import { codeText } from '@/core/codeText'
import { formatMoment } from '@/core/formatMoment'
import type { useAction } from '@/core/useAction'
import { useAskOfWriter } from '@/core/useAskOfWriter'
import { useTyped } from '@/core/useTyped'
import { AttachmentsCard } from '@/organisation/endingCards'
import { AskingButton } from '@/ui/AskingButton'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { Notice } from '@/ui/Notice'
import { StatusBadge } from '@/ui/StatusBadge'
import { TextField } from '@/ui/TextField'
import { doubtsAboutSling } from '../engineering/doubtAbout'
import { resultBadge, resultText } from '../engineering/resultBadge'
import { type LiftPlan, type LiftPlanAction, liftPlanService } from '../liftPlanService'
import { describeLiftPlanGap } from './describeLiftPlanGap'
import { doubtsAboutPlan } from './doubtsAboutPlan'
import { failedRuns } from './failedRuns'
import { mayEdit, offeredActions } from './liftPlanActions'
import { PlanWords } from './PlanWords'
import { printLiftPlan } from './printLiftPlan'

/**
 * `satisfies` makes a new action without a label a type error, while `as const` keeps the exact
 * keys for `t`.
 */
const LABELS = {
  SUBMIT: 'plan.submit',
  REVIEW: 'plan.review',
  REJECT: 'plan.reject',
  APPROVE: 'plan.approve',
  REVISE: 'plan.revise',
} as const satisfies Record<LiftPlanAction, string>

/** In green the Arabic for "Mark reviewed" would read as the plan's state. */
const VARIANTS = {
  SUBMIT: 'primary',
  REVIEW: 'ghost',
  REJECT: 'danger',
  APPROVE: 'primary',
  REVISE: 'ghost',
} as const satisfies Record<LiftPlanAction, string>

interface LiftPlanDetailsProps {
  plan: LiftPlan
  /**
   * Belongs to the caller. Its `busy` key holds the step and the plan's id, so a button shows
   * loading for its own plan and step only.
   */
  action: ReturnType<typeof useAction>
  /** Hears of the plan's new revision, where there is one now. */
  onChanged: (revisionId?: string | null) => Promise<unknown>
  onEdit: () => void
}

export function LiftPlanDetails({ plan, action, onChanged, onEdit }: LiftPlanDetailsProps) {
  const { t, i18n } = useTranslation('engineering')
  const { profile } = useAuth()
  const { id, gaps, calculations, status, workingPermits } = plan
  // The plan's id is part of the key, so a note typed for one plan does not turn up under another.
  // Null means that nothing is typed.
  const [typedNote, setNote] = useTyped<string>(`lift plan note ${id}`)
  const note = typedNote ?? ''
  // The note field appears once a step other than SUBMIT is offered. It is marked as required only
  // if all offered steps need a note; otherwise just the buttons that need one stay disabled while
  // it is blank. SUBMIT sends no note, even if one is typed.
  const steps = offeredActions(plan, profile)
  const at = (moment: string | null) => formatMoment(moment, i18n.language)
  // Plain sentences from here on, failed runs before doubts about the plan. They serve as the
  // lines of the notice, as their React keys and as parts of the question.
  const failed = [...failedRuns(calculations).map(describeLiftPlanGap), ...doubtsAboutPlan(plan)]
  const ownWords = useAskOfWriter(plan)
  // SUBMIT and REJECT have no entry and look up undefined, so they bring no question. For an
  // approval the writer's own warning comes first: with two failures the text reads "own · first ·
  // second", and with nothing to say it is empty. A revision asks only if permits are being worked
  // under the plan, and names them.
  const asks = {
    REVIEW: ownWords,
    APPROVE: [ownWords, ...failed].filter(Boolean).join(' · '),
    REVISE: workingPermits.length > 0 && t('plan.stops', { permits: workingPermits.join('، ') }),
  }
  // Only while a decision is due from somebody else does the author read why it is not theirs to
  // take.
  const isAuthor = plan.createdBy === profile?.id && (status === 'SUBMITTED' || status === 'REVIEWED')

  // A load or radius of 0 is still printed, since only null is left out, and a result shows its
  // first five values at most. The approver's line also appears for a note without a name, so that
  // the condition of an approval stays readable.
  return (
    <>
      {gaps.length > 0 && (
        <Notice tone="danger" title={t('plan.incomplete')}>
          <ul>
            {gaps.map((gap) => (
              <li key={`${gap.code} ${gap.field} ${gap.calculator}`}>{describeLiftPlanGap(gap)}</li>
            ))}
          </ul>
        </Notice>
      )}
      <PlanWords plan={plan} />
      <strong>{t('plan.calculations')}</strong>
      {calculations.length === 0 && <Note>{t('plan.noCalcs')}</Note>}
      <Lines>
        {calculations.map((run) => {
          // Judged anew from the entered inputs against this plan's limit: with 45° a leg at 44°
          // is marked. These doubts stand beside the run and are not part of the question before
          // an approval.
          const doubts = doubtsAboutSling(run.slingInputs, plan.minSlingAngleDeg)
          return (
            <Line key={run.id} end={<StatusBadge status={resultBadge(run)}>{resultText(run)}</StatusBadge>}>
              <DotLine>
                <strong>{codeText('engineering', 'calc', run.calculatorKey)}</strong>
                {run.label}
                {run.loadKg !== null && `${t('in.loadMassKg')}: ${run.loadKg}`}
                {run.radiusM !== null && `${t('in.radiusM')}: ${run.radiusM}`}
                {Object.entries(run.result ?? {})
                  .slice(0, 5)
                  .map(([key, value]) => `${codeText('engineering', 'out', key)}: ${value}`)
                  .join(', ')}
                {at(run.computedAt)}
                {doubts.length > 0 && <Emphasis tone="danger">{doubts.join(' ')}</Emphasis>}
              </DotLine>
            </Line>
          )
        })}
      </Lines>
      <Note>
        <DotLine>
          {plan.revisionReason && `r${plan.revision}: ${plan.revisionReason}`}
          {`${t('plan.author')}: ${plan.createdByName}`}
          {plan.reviewedByName &&
            `${t('plan.reviewer')}: ${apart(plan.reviewedByName)} ${at(plan.reviewedAt)} — ${plan.reviewNote ?? ''}`}
          {(plan.approvedByName || plan.approvalNote) &&
            `${t('plan.approver')}: ${[
              plan.approvedByName && `${apart(plan.approvedByName)} ${at(plan.approvedAt)}`,
              plan.approvalNote,
            ]
              .filter(Boolean)
              .join(' — ')}`}
          {plan.rejectionNote && `${t('plan.rejected')}: ${plan.rejectionNote}`}
        </DotLine>
      </Note>
      <AttachmentsCard folds entity="LIFT_PLAN" entityId={id} prefix={plan.planNumber} />
      {isAuthor && <Note>{t('plan.notYou')}</Note>}
      {steps.some(({ action: step }) => step !== 'SUBMIT') && (
        <TextField
          name={`note-${id}`}
          label={t('plan.note')}
          required={steps.every(({ needsNote }) => needsNote)}
          value={note}
          onChange={({ target }) => setNote(() => target.value || null)}
        />
      )}
      {failed.length > 0 && (
        <Notice tone="danger">
          {failed.map((run) => (
            <strong key={run}>{run}</strong>
          ))}
        </Notice>
      )}
      <ButtonRow areApart>
        {steps.map(({ action: step, needsNote }) => (
          <AskingButton
            key={step}
            variant={VARIANTS[step]}
            disabled={needsNote && note.trim() === ''}
            loading={action.busy === `${step} ${id}`}
            asks={asks[step as keyof typeof asks]}
            onClick={() =>
              action.run(
                `${step} ${id}`,
                () => liftPlanService.transition(plan, step, step === 'SUBMIT' ? null : note || null),
                {
                  // Runs on success, so a step that fails leaves the typed note in place for
                  // another try.
                  done: (revisionId) => {
                    setNote(() => null)
                    // The id is null unless the step made a new revision. The promise is returned,
                    // so that whoever runs `done` can wait for the caller's update.
                    return onChanged(revisionId)
                  },
                  reread: onChanged,
                },
              )
            }
          >
            {t(LABELS[step])}
          </AskingButton>
        ))}
      </ButtonRow>
      <ButtonRow>
        {mayEdit(plan, profile) && (
          <Button variant="ghost" onClick={onEdit}>
            {t(plan.lacksPermit ? 'plan.permit' : 'plan.edit')}
          </Button>
        )}
        <Button
          variant="ghost"
          loading={action.busy === `print ${id}`}
          onClick={() => action.run(`print ${id}`, () => printLiftPlan(plan))}
        >
          {t('plan.print')}
        </Button>
      </ButtonRow>
    </>
  )
}
