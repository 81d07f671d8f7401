import { useEffect, useRef, useState } from 'react'
import { sendUntilHeard } from '@/core/sendUntilHeard'
import { ok } from '@/core/serviceResult'
import { useAskingBeforeLeaving } from '@/core/useAskingBeforeLeaving'
import { useEvery } from '@/core/useEvery'
import { useLoaded } from '@/core/useLoaded'
import {
  rollCallService,
  type RollCallMark,
  type RollCallPerson,
  type RollCallStatus,
} from './rollCallService'

/** Others mark people too. */
const FRESH_MS = 10_000

/** Whoever was about to press when the lines moved would mark the person above. */
const SETTLING_MS = 400

/** Keeps each person where they stood: a line that moves has the wrong one marked. Whoever came since comes last. */
function inKnownOrder(people: RollCallPerson[], known: readonly string[]) {
  const place = ({ personKey }: RollCallPerson) => known.indexOf(personKey)
  const isKnown = (person: RollCallPerson) => place(person) >= 0
  return [
    ...people.filter(isKnown).toSorted((one, other) => place(one) - place(other)),
    ...people.filter((person) => !isKnown(person)),
  ]
}

/** The roll call of an emergency. Several marks may be on their way; nobody else knows of them until they have arrived. */
export function useRollCall(emergencyId: string) {
  const known = useRef<string[]>([])
  const { value, failure, reload } = useLoaded(async () => {
    const answer = await rollCallService.read(emergencyId)
    if (!answer.success) return answer
    const people = inKnownOrder(answer.data.people, known.current)
    known.current = people.map(({ personKey }) => personKey)
    return ok({ ...answer.data, people })
  }, [emergencyId])
  const marks = useRef(new Map<string, RollCallMark>())
  const [sending, setSending] = useState(new Map<string, RollCallMark>())
  const [refusal, setRefusal] = useState('')

  useAskingBeforeLeaving(sending.size > 0)
  useEvery(FRESH_MS, reload)

  // The missing are named above the list, where else people may be, and that it may be old: it moves when there is something new
  // to say.
  const saidAbove = value && JSON.stringify([value.counts.missing, value.works, value.plans, failure])
  const movedAt = useRef(0)
  useEffect(() => {
    if (saidAbove) movedAt.current = performance.now()
  }, [saidAbove])

  async function mark({ personKey }: RollCallPerson, status: RollCallStatus) {
    if (performance.now() - movedAt.current < SETTLING_MS) return
    setRefusal('')
    const isUnderWay = marks.current.has(personKey)
    marks.current.set(personKey, { status, at: Date.now() })
    setSending(new Map(marks.current))
    // What is sent again and again must not overtake what somebody has pressed since.
    if (isUnderWay) return
    let sent: RollCallMark
    do {
      const { success, message } = await sendUntilHeard((signal) => {
        sent = marks.current.get(personKey)!
        return rollCallService.mark(emergencyId, personKey, sent, signal)
      })
      if (!success) setRefusal(message)
      await reload()
    } while (marks.current.get(personKey) !== sent!)
    marks.current.delete(personKey)
    setSending(new Map(marks.current))
  }

  const people = (value?.people ?? []).map((person) => ({
    ...person,
    /** What somebody has pressed here, while it is on its way. */
    sending: sending.get(person.personKey)?.status,
  }))
  return {
    counts: value?.counts,
    readAt: value?.readAt,
    works: value?.works ?? [],
    plans: value?.plans ?? [],
    people,
    /** Why the latest state could not be read: others may have marked people since. */
    failure,
    refusal,
    mark,
  }
}
