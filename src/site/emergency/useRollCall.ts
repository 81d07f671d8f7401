import { useEffect, useRef, useState } from 'react'
import { ok } from '@/core/serviceResult'
import { useLoaded } from '@/core/useLoaded'
import { rollCallService, type RollCallPerson, type RollCallStatus } from './rollCallService'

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

/** The roll call of an emergency. A mark shows at once, and several may be on their way. */
export function useRollCall(emergencyId: string) {
  const known = useRef<string[]>([])
  const { value, failure, reload } = useLoaded(async () => {
    const answer = await rollCallService.read(emergencyId)
    if (!answer.success) return answer
    const people = inKnownOrder(answer.data.people, known.current)
    known.current = people.map(({ personKey }) => personKey)
    return ok({ ...answer.data, people })
  }, [emergencyId])
  const [sending, setSending] = useState<Record<string, RollCallStatus>>({})
  const [refusal, setRefusal] = useState('')

  useEffect(() => {
    const timer = setInterval(reload, FRESH_MS)
    return () => clearInterval(timer)
  }, [reload])

  // The missing are named above the list, which moves when there is another.
  const missing = value?.counts.missing
  const movedAt = useRef(0)
  useEffect(() => {
    movedAt.current = performance.now()
  }, [missing])

  async function mark({ personKey }: RollCallPerson, status: RollCallStatus) {
    if (performance.now() - movedAt.current < SETTLING_MS) return
    setRefusal('')
    setSending((before) => ({ ...before, [personKey]: status }))
    const { success, message } = await rollCallService.mark(emergencyId, personKey, status)
    if (!success) setRefusal(message)
    await reload()
    setSending(({ [personKey]: sent, ...others }) =>
      sent && sent !== status ? { ...others, [personKey]: sent } : others,
    )
  }

  const people = (value?.people ?? []).map((person) => ({
    ...person,
    status: sending[person.personKey] ?? person.status,
  }))
  return {
    counts: value?.counts,
    readAt: value?.readAt,
    people,
    error: refusal || (value ? '' : failure),
    mark,
  }
}
