import {
  isWorking,
  officerOfStopped,
  type Permit,
  type PermitAction,
  type PermitRole,
  STAGE_ROLE,
} from '../permitRecords'

/** What opens a form. `step` signs the open stage, whichever that is. */
export type PermitForm =
  | 'submit'
  | 'step'
  | 'return'
  | 'reject'
  | 'reassign'
  | 'close'
  | 'start'
  | 'suspend'
  | 'material'
  | 'handover'
  | 'accept'
  | 'renew'
  | 'resume'
  | 'scope'
  | 'handback'
  | 'cancel'

export const STAGE_ACTION = {
  AREA_REVIEW: 'AREA_SIGN',
  CSO_REVIEW: 'CSO_SIGN',
  SAFETY_APPROVAL: 'APPROVE',
  CLOSURE_SAFETY: 'CLOSE',
} as const

interface Offer {
  /** What the button does at once, or its form sends. */
  action: PermitAction | 'SCOPE'
  form?: PermitForm
  variant?: 'ghost' | 'danger'
}

interface Reader {
  me: { id: string } | null
  canManage: boolean
}

/** Who takes the step after the open one, when somebody has to be chosen for it. */
export function nextRole({ currentStage, csoStep }: Permit) {
  if (currentStage === 'AREA_REVIEW') return csoStep ? ('CSO' as const) : ('SAFETY_OFFICER' as const)
  return currentStage === 'CSO_REVIEW' ? ('SAFETY_OFFICER' as const) : null
}

/** The responsibilities that somebody may hand over. */
export const handoverRoles = ({ responsibilities }: Permit, { me, canManage }: Reader) =>
  responsibilities.filter(({ userId }) => canManage || userId === me?.id).map(({ role }) => role)

/** What somebody may do with a permit now, the next step first. The backend decides each again. */
export function offeredSteps(permit: Permit, reader: Reader): Offer[] {
  const { status, currentStage, policy, renewedTo } = permit
  const { me, canManage } = reader
  const isMyStep = currentStage !== null && permit.currentAssignee === me?.id
  const isRequester = permit.requestedBy === me?.id
  const works = isWorking(status)
  const isIn = (...states: string[]) => states.includes(status)
  const answersFor = (role: PermitRole) =>
    permit.responsibilities.some((held) => held.role === role && held.userId === me?.id)
  const mayRenew =
    isIn('ACTIVE', 'RESUMED', 'HANDOVER_COMPLETED', 'EXPIRED') && !policy.closesDaily && !renewedTo
  const offers: [boolean, Offer][] = [
    [isIn('DRAFT') && isRequester, { action: 'SUBMIT', form: 'submit' }],
    [isIn('REJECTED') && isRequester, { action: 'REVISE' }],
    [
      isMyStep,
      {
        action: currentStage ? STAGE_ACTION[currentStage] : 'APPROVE',
        form: currentStage === 'CLOSURE_SAFETY' ? 'close' : 'step',
      },
    ],
    [isIn('APPROVED') && canManage, { action: 'PRESTART' }],
    [isIn('READY'), { action: 'START', form: 'start' }],
    [isIn('HANDOVER_REQUIRED'), { action: 'ACCEPT_HANDOVER', form: 'accept' }],
    [
      isIn('SUSPENDED'),
      // Nobody else is led to it: work that was stopped begins again when they say so.
      { action: 'RESUME', form: 'resume', variant: answersFor('SAFETY_OFFICER') ? undefined : 'ghost' },
    ],
    [works, { action: 'SUSPEND', form: 'suspend', variant: 'danger' }],
    [isMyStep && currentStage !== 'CLOSURE_SAFETY', { action: 'RETURN', form: 'return', variant: 'ghost' }],
    [isMyStep && currentStage !== 'CLOSURE_SAFETY', { action: 'REJECT', form: 'reject', variant: 'danger' }],
    [
      currentStage !== null && canManage && !isMyStep,
      { action: 'REASSIGN', form: 'reassign', variant: 'ghost' },
    ],
    [works, { action: 'MATERIAL_CHANGE', form: 'material', variant: 'ghost' }],
    [
      isIn('ACTIVE', 'RESUMED', 'HANDOVER_COMPLETED') && handoverRoles(permit, reader).length > 0,
      { action: 'REQUEST_HANDOVER', form: 'handover', variant: 'ghost' },
    ],
    [mayRenew, { action: 'RENEW', form: 'renew', variant: 'ghost' }],
    [isIn('DRAFT', 'SUSPENDED'), { action: 'SCOPE', form: 'scope', variant: 'ghost' }],
    [works || isIn('SUSPENDED', 'EXPIRED'), { action: 'HAND_BACK', form: 'handback', variant: 'ghost' }],
    [
      isIn('DRAFT', 'SUBMITTED', 'UNDER_REVIEW', 'APPROVED', 'READY') && (isRequester || canManage),
      { action: 'CANCEL', form: 'cancel', variant: 'ghost' },
    ],
  ]
  return offers.filter(([isOffered]) => isOffered).map(([, offer]) => offer)
}

interface Refusal {
  sentence: string
  role?: PermitRole
  whose?: string | null
  name?: string
}

/**
 * Why the backend would refuse a form to somebody, as far as it shows from the roles on the permit; whose role it is, and
 * who holds or would first take it. Where nobody else may take it, there is no role, but the holder's name.
 */
export function refusalOf(form: PermitForm, permit: Permit, { me, canManage }: Reader): Refusal | null {
  const { responsibilities, handoverRole, approvedBy, requestedBy } = permit
  const heldAs = (role: PermitRole) => responsibilities.find((held) => held.role === role)
  const holderOf = (role: PermitRole) => heldAs(role)?.userId
  if (form === 'handback') {
    if (canManage || [requestedBy, holderOf('PERMIT_HOLDER')].includes(me?.id)) return null
    return { sentence: 'THIS STEP IS NOT YOURS', name: heldAs('PERMIT_HOLDER')?.name }
  }
  if (form === 'resume') {
    const whose = heldAs('SAFETY_OFFICER') ? officerOfStopped(permit)?.userId : approvedBy
    if (whose === me?.id) return null
    const sentence = "ONLY THE OWNER'S SAFETY OFFICER OF THIS PERMIT MAY RESUME IT"
    return { sentence, role: 'SAFETY_OFFICER', whose }
  }
  if (form === 'accept' && handoverRole) {
    const { nomineeId: nominee, userId: holder } = heldAs(handoverRole) ?? {}
    if (nominee && nominee !== me?.id && holder !== me?.id)
      return { sentence: 'THIS HANDOVER WAS OFFERED TO SOMEONE ELSE', role: handoverRole, whose: nominee }
  }
  const role = form === 'start' ? 'PERMIT_HOLDER' : form === 'accept' ? handoverRole : null
  if (!role || !responsibilities.some((held) => held.userId === me?.id && held.role !== role)) return null
  return { sentence: 'THE SAME PERSON CANNOT TAKE TWO ROLES ON ONE PERMIT', role, whose: requestedBy }
}

/** Whom a step can be handed to. */
export const roleOfStage = ({ currentStage }: Permit) => STAGE_ROLE[currentStage ?? 'SAFETY_APPROVAL']
