import { useSyncExternalStore } from 'react'
import { accountHere } from './authService'
import { createAnnouncer } from './createAnnouncer'
import { keepOnDevice, readFromDevice } from './deviceStorage'
import { sendUntilHeard } from './sendUntilHeard'
import type { ServiceResult } from './serviceResult'

/** A tab that is still open has had its answer by then. */
const LEFT_BEHIND_MS = 20_000

interface UrgentCall<Content> {
  /** By which the backend knows a repeat: perhaps only its answer was lost. */
  id: string
  /** The account whose call it is. */
  author?: string
  content: Content
  /** It was sent, and nobody has answered. */
  isLate: boolean
}

interface UrgentCalls<Content> {
  /** Those that have not arrived yet. */
  waiting: UrgentCall<Content>[]
  /** The last one, where the backend did not take it, until somebody has read why. */
  refused?: UrgentCall<Content> & { why: string }
}

/**
 * For what must arrive, whatever page is open and whoever closes it: each call is sent until the backend has answered, and
 * waits on the device meanwhile. The same content, called while it waits, is the same call.
 */
export function createUrgentCalls<Content>(
  key: string,
  send: (content: Content, id: string, signal: AbortSignal) => Promise<ServiceResult<unknown>>,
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

  const note = (id: string, isLate: boolean) =>
    change({ waiting: calls.waiting.map((call) => (call.id === id ? { ...call, isLate } : call)) })

  async function deliver({ id, author, content }: UrgentCall<Content>) {
    const { success, message } = await sendUntilHeard((signal) => send(content, id, signal), {
      author,
      onSilence: () => note(id, true),
    })
    keep(id)
    change({
      waiting: calls.waiting.filter((call) => call.id !== id),
      refused: success ? undefined : { ...calls.waiting.find((call) => call.id === id)!, why: message },
    })
    return success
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
      if (known) {
        note(known.id, false)
        return underWay.get(known.id)!
      }
      const call = { id: crypto.randomUUID(), author, content, isLate: false }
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
