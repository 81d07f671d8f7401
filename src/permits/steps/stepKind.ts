import type { ParseKeys } from 'i18next'
import type { ReactNode } from 'react'
import type { ServiceResult } from '@/core/serviceResult'
import type { PermitPart } from '../card/PermitCard'
import type { PermitAction, PermitStep } from '../permitRecords'

type PermitText = ParseKeys<'permits'>

const STEP_FORMS = {
  SUBMIT: 'submit',
  AREA_SIGN: 'step',
  CSO_SIGN: 'step',
  APPROVE: 'step',
  CLOSE: 'close',
  RETURN: 'return',
  REJECT: 'reject',
  REASSIGN: 'reassign',
  START: 'start',
  SUSPEND: 'suspend',
  MATERIAL_CHANGE: 'material',
  REQUEST_HANDOVER: 'handover',
  ACCEPT_HANDOVER: 'accept',
  RENEW: 'renew',
  RESUME: 'resume',
  SCOPE: 'scope',
  HAND_BACK: 'handback',
  CANCEL: 'cancel',
} as const
export type PermitForm = (typeof STEP_FORMS)[keyof typeof STEP_FORMS]

/** The form that a step opens; none where it is taken at once. `step` signs the open stage, whichever that is. */
export const formOf = (step: PermitStep): PermitForm | undefined =>
  STEP_FORMS[step as keyof typeof STEP_FORMS]

/** What was entered, by the names under which it is sent. */
export type Entries = Partial<Record<string, string>>

/** Stands for whoever takes the next step where nobody can be chosen. */
export const THE_OWNER = 'OWNER'

/** An entry of several records: their ids, with blanks between them. */
export const idsIn = (entry = '') => entry.split(' ').filter(Boolean)

export interface StepFields extends PermitPart {
  entries: Entries
  enter: (entries: Entries) => void
  /** What the control of an entry needs. */
  field: (name: string) => {
    name: string
    value: string
    onChange: (event: { target: { value: string } }) => void
  }
}

/** One of the forms that take a permit to its next step. */
export interface StepKind {
  title: PermitText
  /** What its button says, besides "Confirm". */
  confirm?: PermitText
  variant?: 'danger'
  /** What stands in it when it opens. */
  proposes?: (part: PermitPart) => Entries
  /** Waits until somebody is chosen for the next step. */
  needsNext?: boolean
  Fields: (props: StepFields) => ReactNode
  /** As whom the reader signs; none for a step without a signature. */
  signAs?: PermitText
  /** Whoever signs lets work go on: its dangers stand above the form. */
  letsWorkGoOn?: boolean
  /** What it sends of what was entered, besides the signature. */
  sends: readonly string[]
  /** It changes what is there: what still says what it said when the form opened may have been changed by a colleague. */
  sendsChanges?: boolean
  action: PermitAction | ((permitId: string, entries: object) => Promise<ServiceResult<unknown>>)
}
