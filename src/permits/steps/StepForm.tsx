import { type ReactNode, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { useTyped } from '@/core/useTyped'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { SelectField } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { Dangers } from '../card/Checks'
import type { PermitPart } from '../card/PermitCard'
import { inHours, toDateTimeLocalValue, toMoment } from '@/core/localMoment'
import {
  CLOSURE_REASONS,
  type Permit,
  type PermitAction,
  type PermitRole,
  STOP_TRIGGERS,
} from '../permitRecords'
import { permitRepository } from '../permitRepository'
import { CandidatePicker } from './CandidatePicker'
import { handoverRoles, nextRole, type PermitForm, roleOfStage, STAGE_ACTION } from './permitSteps'
import { useSignature } from './useSignature'

type Values = Partial<Record<string, string>>

interface FormPlan {
  action: PermitAction | null
  /** What the form sends of what was entered, besides a signature. */
  sends: readonly string[]
  isSigned?: boolean
  /** Whoever signs lets work go on, in spite of its dangers. */
  letsWorkGoOn?: boolean
}

const PLANS: Record<PermitForm, FormPlan> = {
  submit: { action: 'SUBMIT', sends: ['nextUserId'], isSigned: true },
  step: {
    action: 'APPROVE',
    sends: ['nextUserId', 'responsibleUntil', 'reason'],
    isSigned: true,
    letsWorkGoOn: true,
  },
  return: { action: 'RETURN', sends: ['reason'] },
  reject: { action: 'REJECT', sends: ['reason'] },
  reassign: { action: 'REASSIGN', sends: ['reason', 'nextUserId'] },
  renew: { action: 'RENEW', sends: [], isSigned: true },
  resume: { action: 'RESUME', sends: [], isSigned: true, letsWorkGoOn: true },
  cancel: { action: 'CANCEL', sends: ['reason'] },
  suspend: { action: 'SUSPEND', sends: ['reason', 'trigger'] },
  material: { action: 'MATERIAL_CHANGE', sends: ['reason', 'trigger'] },
  handover: { action: 'REQUEST_HANDOVER', sends: ['role', 'nextUserId'] },
  start: { action: 'START', sends: ['windowEnd', 'performerName'], isSigned: true, letsWorkGoOn: true },
  accept: {
    action: 'ACCEPT_HANDOVER',
    sends: ['windowEnd', 'workState', 'hazards', 'controlsState', 'isolationState', 'outstandingActions'],
    isSigned: true,
    letsWorkGoOn: true,
  },
  handback: {
    action: 'HAND_BACK',
    sends: [
      'workStatus',
      'equipmentState',
      'isolationHandling',
      'outstandingActions',
      'areaSafe',
      'closureReason',
      'reason',
      'nextUserId',
    ],
    isSigned: true,
  },
  close: { action: 'CLOSE', sends: ['closureReason', 'reason'], isSigned: true },
  scope: { action: null, sends: ['description', 'area'] },
}

/** What a form proposes when it opens. */
function proposed(form: PermitForm, permit: Permit, roles: PermitRole[]): Values {
  const { handback, maxActiveUntil, validTo } = permit
  const latest = maxActiveUntil && toDateTimeLocalValue(maxActiveUntil)
  const stopped = handback?.workStatus === 'STOPPED' ? 'WORK_STOPPED' : 'WORK_COMPLETED'
  const presets: Partial<Record<PermitForm, Values>> = {
    close: { closureReason: handback?.proposedReason ?? stopped },
    start: {
      windowEnd:
        latest || toDateTimeLocalValue(new Date(Math.min(inHours(8).getTime(), Date.parse(validTo)))),
    },
    accept: { windowEnd: latest || '' },
    suspend: { trigger: STOP_TRIGGERS[0] },
    material: { trigger: 'MATERIAL_CHANGE' },
    handover: { role: roles[0] },
    scope: { description: permit.description, area: permit.area ?? '' },
    handback: {
      workStatus: 'COMPLETED',
      closureReason: 'WORK_COMPLETED',
      nextUserId: permit.approvedBy ?? '',
    },
  }
  return presets[form] ?? {}
}

/** What was entered, as the backend takes it. */
const sentAs: Partial<Record<string, (value: string) => unknown>> = {
  nextUserId: (id) => id || null,
  responsibleUntil: toMoment,
  windowEnd: toMoment,
  areaSafe: (ticked) => ticked === '1',
}

interface StepFormProps extends PermitPart {
  form: PermitForm
  /** Not where the form around it is left by a button of its own. */
  canCancel?: boolean
  onClose: () => void
}

/** What somebody enters, and signs, to take a permit to its next step. */
export function StepForm({ form, permit, page, canCancel = true, onClose }: StepFormProps) {
  const { t } = useTranslation(['permits', 'common'])
  const { id, permitNumber, currentStage } = permit
  const roles = handoverRoles(permit, page)
  const [start] = useState(() => proposed(form, permit, roles))
  const [typed, change] = useTyped<Values>(`${form} ${id}`)
  const values = { ...start, ...typed }
  // When an answer was lost on its way, pressing again asks for the same step and not for another.
  const [request] = useState(() => crypto.randomUUID())
  const signature = useSignature(id, page.me?.organizationId ?? '')
  const { sends, isSigned, letsWorkGoOn, ...plan } = PLANS[form]
  const action = form === 'step' && currentStage ? STAGE_ACTION[currentStage] : plan.action

  const set = (name: string) => (value: string) => change((before) => ({ ...before, [name]: value }))
  const field = (name: string) => ({
    name: `${form}-${name}-${id}`,
    value: values[name] ?? '',
    onChange: ({ target }: { target: { value: string } }) => set(name)(target.value),
  })
  const picker = (role: PermitRole, label: string) => (
    <CandidatePicker
      permitId={id}
      role={role}
      value={values.nextUserId ?? ''}
      onChange={set('nextUserId')}
      label={label}
      isRequired={!['handover', 'reassign'].includes(form)}
    />
  )
  const reason = <Textarea {...field('reason')} label={t('form.reason')} required />
  const closureReason = (
    <SelectField
      {...field('closureReason')}
      label={t('form.closureReason')}
      options={CLOSURE_REASONS.map((value) => ({ value, label: t(`closure.${value}`) }))}
    />
  )
  const windowEnd = (
    <TextField
      {...field('windowEnd')}
      type="datetime-local"
      label={t('form.windowEnd')}
      helperText={t('form.windowHint')}
    />
  )
  const next = nextRole(permit)

  const parts: Partial<Record<PermitForm, ReactNode>> = {
    submit: (
      <>
        <p>{t('route.submitStatement', { number: permitNumber })}</p>
        {picker('AREA_OWNER', t('route.next.AREA_OWNER'))}
      </>
    ),
    step: currentStage && currentStage !== 'CLOSURE_SAFETY' && (
      <>
        <p>{t(`route.statement.${currentStage}`, { number: permitNumber })}</p>
        {next && picker(next, t(`route.next.${next}`))}
        <TextField
          {...field('responsibleUntil')}
          type="datetime-local"
          label={t('route.responsibleUntil')}
          helperText={t('route.responsibleHint')}
        />
        <TextField {...field('reason')} label={t('route.note')} />
      </>
    ),
    reassign: (
      <>
        {picker(roleOfStage(permit), t(`route.next.${roleOfStage(permit)}`))}
        {reason}
      </>
    ),
    suspend: (
      <>
        <SelectField
          {...field('trigger')}
          label={t('form.trigger')}
          options={STOP_TRIGGERS.map((value) => ({ value, label: t(`trigger.${value}`) }))}
        />
        <Textarea {...field('reason')} label={t('form.reason')} />
      </>
    ),
    return: reason,
    reject: reason,
    cancel: reason,
    material: reason,
    renew: <p>{t('route.renewStatement')}</p>,
    resume: <p>{t('route.resumeStatement', { number: permitNumber })}</p>,
    handover: (
      <>
        <SelectField
          {...field('role')}
          label={t('route.handoverRole')}
          options={roles.map((role) => ({ value: role, label: t(`route.role.${role}`) }))}
          // Whoever was chosen may not take the other one.
          onChange={({ target }) => change((before) => ({ ...before, role: target.value, nextUserId: '' }))}
        />
        {values.role && picker(values.role as PermitRole, t('route.incoming'))}
      </>
    ),
    start: (
      <>
        <p>{t('form.startStatement', { number: permitNumber })}</p>
        <FormGrid columns={2}>
          <TextField {...field('performerName')} label={t('form.performerName')} />
          {windowEnd}
        </FormGrid>
      </>
    ),
    accept: (
      <>
        {permit.handoverRole && (
          <p>{t('route.acceptRole', { role: t(`route.role.${permit.handoverRole}`) })}</p>
        )}
        <FormGrid columns={2}>
          <Textarea {...field('workState')} label={t('form.workState')} required />
          <Textarea {...field('hazards')} label={t('form.hazards')} />
          <TextField {...field('controlsState')} label={t('form.controlsState')} />
          <TextField {...field('isolationState')} label={t('form.isolationState')} />
          <TextField {...field('outstandingActions')} label={t('form.outstanding')} />
          {windowEnd}
        </FormGrid>
        <p>{t('form.acceptStatement', { number: permitNumber })}</p>
      </>
    ),
    handback: (
      <>
        <FormGrid columns={2}>
          <SelectField
            {...field('workStatus')}
            label={t('form.workStatus')}
            options={(['COMPLETED', 'STOPPED'] as const).map((value) => ({
              value,
              label: t(`form.work.${value}`),
            }))}
          />
          {closureReason}
          <Textarea {...field('equipmentState')} label={t('form.equipmentState')} required />
          {permit.isolations.length > 0 && (
            <TextField {...field('isolationHandling')} label={t('form.isolationHandling')} required />
          )}
          <TextField {...field('outstandingActions')} label={t('form.outstanding')} />
          <TextField {...field('reason')} label={t('form.note')} />
        </FormGrid>
        {picker('SAFETY_OFFICER', t('route.next.CLOSURE'))}
        <TickField
          name={`safe-${id}`}
          label={t('form.areaSafe')}
          isTicked={values.areaSafe === '1'}
          onChange={(isTicked) => set('areaSafe')(isTicked ? '1' : '')}
        />
      </>
    ),
    close: (
      <FormGrid columns={2}>
        {closureReason}
        <TextField {...field('reason')} label={t('form.note')} />
      </FormGrid>
    ),
    scope: (
      <>
        <Textarea {...field('description')} label={t('field.description')} required />
        <TextField {...field('area')} label={t('field.area')} />
        {permit.status === 'SUSPENDED' && <Note>{t('form.scopeRevision')}</Note>}
      </>
    ),
  }

  const signAs: Partial<Record<PermitForm, string>> = {
    submit: t('signoff.EXECUTOR'),
    renew: t('signoff.EXECUTOR'),
    step: currentStage && currentStage !== 'CLOSURE_SAFETY' ? t(`route.signAs.${currentStage}`) : undefined,
    resume: t('signoff.HSE_SUPERVISOR'),
    close: t('signoff.HSE_SUPERVISOR'),
    handback: t('route.signAs.HANDBACK'),
  }
  const ownTitle = codeText('permits', 'route.form', form)
  const title =
    form === 'step'
      ? codeText('permits', 'route.act', action ?? '')
      : ownTitle === form
        ? codeText('permits', 'form', form)
        : ownTitle

  function handleClose() {
    change(() => null)
    onClose()
  }

  function handleConfirm() {
    const payload = Object.fromEntries(
      sends
        .filter((name) => values[name] !== undefined || name === 'areaSafe')
        .map((name) => [name, (sentAs[name] ?? String)(values[name] ?? '')]),
    )
    const send = (signed: object) =>
      action
        ? permitRepository.transition(id, action, { ...payload, ...signed }, request)
        : permitRepository.updateScope(id, payload)
    return page.act(`form-${id}`, () => (isSigned ? signature.sign(send) : send({})), handleClose)
  }

  return (
    <Card title={title}>
      {letsWorkGoOn && <Dangers permit={permit} />}
      {parts[form]}
      {isSigned && signature.field(signAs[form] ?? t('form.signature'))}
      <ButtonRow areApart>
        <Button
          variant={['suspend', 'reject', 'cancel'].includes(form) ? 'danger' : 'primary'}
          disabled={form === 'submit' && !values.nextUserId}
          loading={page.busy === `form-${id}`}
          onClick={handleConfirm}
        >
          {t(form === 'submit' ? 'route.act.SUBMIT' : 'form.confirm')}
        </Button>
        {canCancel && (
          <Button variant="ghost" onClick={handleClose}>
            {t('common:cancel')}
          </Button>
        )}
      </ButtonRow>
    </Card>
  )
}
