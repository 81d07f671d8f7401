import { useTranslation } from 'react-i18next'
import type { Permit } from '../permitRecords'
import { accept } from './accept'
import { close } from './close'
import { Reason } from './commonFields'
import { handback } from './handback'
import { handover } from './handover'
import { reassign } from './reassign'
import { REVIEWS } from './review'
import { scope } from './scope'
import { start } from './start'
import type { PermitForm, StepFields, StepKind } from './stepKind'
import { Statement } from './Statement'
import { submit } from './submit'
import { suspend } from './suspend'

function RenewStatement() {
  return <Statement>{useTranslation('permits').t('route.renewStatement')}</Statement>
}

function ResumeStatement({ permit }: StepFields) {
  return (
    <Statement>
      {useTranslation('permits').t('route.resumeStatement', { number: permit.permitNumber })}
    </Statement>
  )
}

const asksReason = { Fields: Reason, sends: ['reason'] }

/** A kind with fields of its own has a file of its own. */
const KINDS: Record<Exclude<PermitForm, 'step'>, StepKind> = {
  submit,
  return: { ...asksReason, title: 'route.form.return', action: 'RETURN' },
  reject: { ...asksReason, title: 'route.form.reject', action: 'REJECT', variant: 'danger' },
  reassign,
  cancel: { ...asksReason, title: 'route.form.cancel', action: 'CANCEL', variant: 'danger' },
  start,
  suspend,
  material: {
    ...asksReason,
    title: 'form.material',
    proposes: () => ({ trigger: 'MATERIAL_CHANGE' }),
    sends: ['reason', 'trigger'],
    action: 'MATERIAL_CHANGE',
  },
  resume: {
    title: 'route.form.resume',
    Fields: ResumeStatement,
    signAs: 'signoff.HSE_SUPERVISOR',
    letsWorkGoOn: true,
    sends: [],
    action: 'RESUME',
  },
  renew: {
    title: 'route.form.renew',
    Fields: RenewStatement,
    signAs: 'signoff.EXECUTOR',
    sends: [],
    action: 'RENEW',
  },
  handover,
  accept,
  handback,
  close,
  scope,
}

export function stepKind(form: PermitForm, { currentStage }: Permit): StepKind {
  if (form !== 'step') return KINDS[form]
  return currentStage === 'CLOSURE_SAFETY' ? close : REVIEWS[currentStage ?? 'SAFETY_APPROVAL']
}

/** Whether a form begins with what must not be overlooked: its card then leaves that out. */
export const warnsFirst = (form: PermitForm, permit: Permit) =>
  form === 'renew' || stepKind(form, permit).letsWorkGoOn

/** Whether a form begins with the conditions on which the work goes on: its card then leaves them out. */
export const namesConditions = (form: PermitForm, permit: Permit) =>
  form === 'submit' || warnsFirst(form, permit)
