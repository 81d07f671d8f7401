import { useState } from 'react'
import type { CheckSection, PermitCheck } from '../permitRecords'
import type { CheckAnswer } from '../permitRepository'

const stored = ({ id, answer, note, linkedId }: PermitCheck): CheckAnswer => ({
  id,
  answer,
  note: note ?? '',
  linkedId: linkedId ?? '',
})

const isSame = (one: CheckAnswer, other: CheckAnswer) =>
  one.answer === other.answer && one.note === other.note && one.linkedId === other.linkedId

/**
 * The answers on a permit's form. What somebody has changed stays as they left it, whatever is loaded meanwhile, until it
 * is stored.
 */
export function useAnswers(checks: PermitCheck[]) {
  const [changed, setChanged] = useState<Record<string, CheckAnswer>>({})
  const answerOf = (check: PermitCheck) => changed[check.id] ?? stored(check)

  return {
    answerOf,
    change: (check: PermitCheck, changes: Partial<CheckAnswer>) =>
      setChanged((before) => ({
        ...before,
        [check.id]: { ...(before[check.id] ?? stored(check)), ...changes },
      })),
    /** What has to be sent of these sections. */
    unsaved: (sections?: readonly CheckSection[]) =>
      checks
        .filter(({ section }) => !sections || sections.includes(section ?? 'CONTROL'))
        .filter((check) => !isSame(answerOf(check), stored(check)))
        .map(answerOf),
    isOpen: (sections: readonly CheckSection[]) =>
      checks.some(
        (check) => sections.includes(check.section ?? 'CONTROL') && answerOf(check).answer === null,
      ),
  }
}

export type Answers = ReturnType<typeof useAnswers>
