import { useSyncExternalStore } from 'react'
import { accountHere } from './authService'
import { now } from './clock'
import { createAnnouncer } from './createAnnouncer'
import { keepOnDevice, readFromDevice } from './deviceStorage'
import { formatMoment } from './formatMoment'
import { sendUntilHeard } from './sendUntilHeard'
import type { ServiceResult } from './serviceResult'

/** A tab that is still open has had its answer by then. */
const LEFT_BEHIND_MS = 20_000

/** A call that arrives later tells when it was made. */
const RECENT_MS = 5 * 60_000

interface UrgentCall<Content> {
  /** By which the backend knows a repeat: perhaps only its answer was lost. */
  id: string
  /** The account whose call it is. */
  author?: string
  content: Content
  /** When it was made, by this device's own clock. What an earlier version has kept does not say. */
  at?: number
  /** The same by the backend's clock, as others read it. */
  moment?: string
  /** It was sent, and nobody has answered. */
  isLate: boolean
}

interface UrgentCalls<Content> {
  /** Those that have not arrived yet. */
  waiting: UrgentCall<Content>[]
  /** The last one, where the backend did not take it, until somebody has read why. */
  refused?: UrgentCall<Content> & { why: string }
}

const calledNow = () => ({ at: Date.now(), moment: new Date(now()).toISOString(), isLate: false })

/** Measured by the clock that it was made by: the backend's may have become known since, and differ by days. */
const ageOf = ({ at = Date.now() }: UrgentCall<unknown>) => Date.now() - at

/**
 * Begins what somebody said, or chose where they said nothing, with its time, where that was long ago: in digits that every reader
 * knows, whatever language the caller has.
 */
const timed =
  (call: UrgentCall<unknown>) =>
  <Words extends string | undefined>(words: Words, chosen?: string) => {
    if (ageOf(call) <= RECENT_MS) return words
    return [formatMoment(call.moment, 'en', 'short'), words || chosen].filter(Boolean).join(' · ')
  }

interface Sending {
  id: string
  signal: AbortSignal
  timed: ReturnType<typeof timed>
}

/**
 * For what must arrive, whatever page is open and whoever closes it: each call is sent until the backend has answered, and
 * waits on the device meanwhile. The same content, called again within five minutes, is the same call.
 */
export function createUrgentCalls<Content>(
  key: string,
  send: (content: Content, sending: Sending) => Promise<ServiceResult<unknown>>,
) {
  const { announce, subscribe } = createAnnouncer()
  const underWay = new Map<string, Promise<boolean>>()
  const kept = () => JSON.parse(readFromDevice(key) ?? '[]') as UrgentCall<Content>[]
  /** Leaves the calls of other tabs as they are. Without a `call` it is forgotten. */
  const keep = (id: string, ...call: UrgentCall<Content>[]) =>
    keepOnDevice(key, JSON.stringify([...kept().filter((other) => other.id !== id), ...call]))
  let calls: UrgentCalls<Content> = { waiting: [] }

  function change(changes: Partial<UrgentCalls<Content>>) {
    calls = { ...calls, ...changes }
    announce()
  }

  function note(call: UrgentCall<Content>, changes: Partial<UrgentCall<Content>>) {
    Object.assign(call, changes)
    change({ waiting: [...calls.waiting] })
  }

  async function deliver(call: UrgentCall<Content>): Promise<boolean> {
    let sent = ''
    const { success, message } = await sendUntilHeard(
      (signal) => {
        sent = call.id
        return send(call.content, { id: sent, signal, timed: timed(call) })
      },
      { author: call.author, onSilence: () => note(call, { isLate: true }) },
    )
    // It has been called again meanwhile.
    if (sent !== call.id) return deliver(call)
    keep(call.id)
    change({
      waiting: calls.waiting.filter((other) => other !== call),
      refused: success ? undefined : { ...call, why: message },
    })
    return success
  }

  /**
   * Whoever calls again calls now. Long after the first call this is another one: the first may have arrived, and only its answer
   * been lost.
   */
  function callAgain(call: UrgentCall<Content>) {
    const id = ageOf(call) > RECENT_MS ? crypto.randomUUID() : call.id
    const arrival = underWay.get(call.id)!
    underWay.set(id, arrival)
    keep(call.id)
    note(call, { id, ...calledNow() })
    keep(id, { ...call, isLate: true })
    return arrival
  }

  function begin(call: UrgentCall<Content>) {
    const arrival = deliver(call)
    underWay.set(call.id, arrival)
    return arrival
  }

  function takeUp() {
    const waiting = kept().filter(({ id }) => !underWay.has(id))
    change({ waiting: [...calls.waiting, ...waiting] })
    for (const call of waiting) void begin(call)
  }

  takeUp()
  // Another tab has kept a call, and may be closed before it arrives.
  addEventListener('storage', (event) => event.key === key && setTimeout(takeUp, LEFT_BEHIND_MS))

  return {
    /** Answers whether the backend took it, however long that takes. */
    call(content: Content): Promise<boolean> {
      const author = accountHere()
      const known = calls.waiting.find(
        (call) => call.author === author && JSON.stringify(call.content) === JSON.stringify(content),
      )
      if (known) return callAgain(known)
      const call = { id: crypto.randomUUID(), author, content, ...calledNow() }
      keep(call.id, { ...call, isLate: true })
      change({ waiting: [...calls.waiting, call], refused: undefined })
      return begin(call)
    },
    /** Why the backend did not take the last one. */
    refusal: () => calls.refused?.why ?? '',
    forgetRefusal: () => change({ refused: undefined }),
    /** Those of whoever is signed in; of everybody while nobody is. */
    useCalls() {
      const { waiting, refused } = useSyncExternalStore(subscribe, () => calls)
      const account = accountHere()
      const isShown = ({ author }: UrgentCall<Content>) => !account || author === account
      return { waiting: waiting.filter(isShown), refused: refused && isShown(refused) ? refused : undefined }
    },
  }
}
