import { useState } from 'react'
import { useTyped } from '@/core/useTyped'
import type { CheckSection, Permit, PermitCheck, PermitDetails } from '../permitRecords'
import type { CheckAnswer } from '../permitRepository'
import { type WorkForm, workFormOf } from './workForm'

const stored = ({ id, answer, note, linkedId }: PermitCheck): CheckAnswer => ({
  id,
  answer,
  note: note ?? '',
  linkedId: linkedId ?? '',
})

const isSame = (one: CheckAnswer, other: CheckAnswer) =>
  one.answer === other.answer && one.note === other.note && one.linkedId === other.linkedId

/** What was changed since the last time that it was stored. */
interface Unsaved {
  work?: Partial<WorkForm>
  details?: PermitDetails
  /** From which somebody began to change them. */
  detailsBefore?: PermitDetails
  answers?: Record<string, CheckAnswer>
}

/**
 * What a permit's form shows: what is stored, and over it what somebody has changed since. That stays as they left it,
 * through a reload and whatever is loaded meanwhile, until it is stored.
 */
export function usePermitForm(permit: Permit | undefined) {
  const [unsaved, change] = useTyped<Unsaved>(`permit ${permit?.id ?? 'new'}`)
  const [isResumed] = useState(unsaved !== null)
  const [proposed] = useState(() => workFormOf(undefined))
  const work = { ...(permit ? workFormOf(permit) : proposed), ...unsaved?.work }
  const details = unsaved?.details ?? permit?.details ?? {}
  const checks = permit?.checks ?? []
  const answerOf = (check: PermitCheck) => unsaved?.answers?.[check.id] ?? stored(check)

  return {
    work,
    changeWork: (changes: Partial<WorkForm>) =>
      change((before) => ({ ...before, work: { ...before?.work, ...changes } })),
    details,
    changeDetails: (next: PermitDetails) =>
      change((before) => ({ detailsBefore: permit?.details ?? {}, ...before, details: next })),
    answerOf,
    answer: (check: PermitCheck, changes: Partial<CheckAnswer>) =>
      change((before) => ({
        ...before,
        answers: {
          ...before?.answers,
          [check.id]: { ...(before?.answers?.[check.id] ?? stored(check)), ...changes },
        },
      })),
    unsavedAnswers: checks.filter((check) => !isSame(answerOf(check), stored(check))).map(answerOf),
    /** How many questions of these sections there are, and how many of them are answered. */
    count: (sections: readonly CheckSection[]) => {
      const asked = checks.filter(({ section }) => sections.includes(section ?? 'CONTROL'))
      return { total: asked.length, done: asked.filter((check) => answerOf(check).answer !== null).length }
    },
    unsaved,
    /** Something was typed and not stored before the form opened. */
    isResumed,
    /** It has been stored. What was changed since stays. */
    settle: (sent: Unsaved | null) => change((before) => (before === sent ? null : before)),
    forget: () => change(() => null),
  }
}

export type PermitForm = ReturnType<typeof usePermitForm>
