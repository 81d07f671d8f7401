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

/** A note is stored without the blanks around it. */
const isSame = (one: CheckAnswer, other: CheckAnswer) =>
  one.answer === other.answer && one.note.trim() === other.note.trim() && one.linkedId === other.linkedId

/** What was changed since the last time that it was stored. */
interface Unsaved {
  work?: Partial<WorkForm>
  details?: PermitDetails
  /** From which somebody began to change them. */
  detailsBefore?: PermitDetails
  answers?: Record<string, CheckAnswer>
  /** From which somebody began to change each answer, and what they have sent since, whose reply may be lost. */
  replaced?: Record<string, CheckAnswer[]>
}

/** What somebody has changed of an answer, unless a colleague has stored another one since. */
function changedAnswer(unsaved: Unsaved | null, check: PermitCheck) {
  const replaced = unsaved?.replaced?.[check.id]
  const isOvertaken = replaced && !replaced.some((one) => isSame(one, stored(check)))
  return isOvertaken ? undefined : unsaved?.answers?.[check.id]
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
  const answerOf = (check: PermitCheck) => changedAnswer(unsaved, check) ?? stored(check)
  const unsavedChecks = checks.filter((check) => !isSame(answerOf(check), stored(check)))

  return {
    work,
    changeWork: (changes: Partial<WorkForm>) =>
      change((before) => ({ ...before, work: { ...before?.work, ...changes } })),
    details,
    changeDetails: (next: PermitDetails) =>
      change((before) => ({ detailsBefore: permit?.details ?? {}, ...before, details: next })),
    answerOf,
    answer: (check: PermitCheck, changes: Partial<CheckAnswer>) =>
      change((before) => {
        const changed = changedAnswer(before, check)
        const replaced = (changed && before?.replaced?.[check.id]) ?? [stored(check)]
        return {
          ...before,
          answers: { ...before?.answers, [check.id]: { ...(changed ?? stored(check)), ...changes } },
          replaced: { ...before?.replaced, [check.id]: replaced },
        }
      }),
    unsavedAnswers: unsavedChecks.map(answerOf),
    /** How many questions of these sections there are, and how many of them are answered. */
    count: (sections: readonly CheckSection[]) => {
      const asked = checks.filter(({ section }) => sections.includes(section ?? 'CONTROL'))
      return { total: asked.length, done: asked.filter((check) => answerOf(check).answer !== null).length }
    },
    unsaved,
    /** It is about to be stored. Gives what `settle` takes then. */
    send: () => {
      const replaced = { ...unsaved?.replaced }
      for (const check of unsavedChecks) {
        replaced[check.id] = [...(replaced[check.id] ?? [stored(check)]), answerOf(check)]
      }
      const sent = unsaved && { ...unsaved, replaced }
      change(() => sent)
      return sent
    },
    /** Something was typed and not stored before the form opened. */
    isResumed,
    /** It has been stored. What was changed since stays. */
    settle: (sent: Unsaved | null) => change((before) => (before === sent ? null : before)),
    forget: () => change(() => null),
  }
}

export type PermitForm = ReturnType<typeof usePermitForm>
