import { useSyncExternalStore } from 'react'
import { accountHere } from './authService'
import { createAnnouncer } from './createAnnouncer'
import { sendUntilHeard } from './sendUntilHeard'
import type { ServiceResult } from './serviceResult'
import { keepInTab, readFromTab } from './tabStorage'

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
 * For what must arrive, whatever page is open and whoever loads it again: each call is sent until the backend has answered.
 * The same content, called while it waits, is the same call.
 */
export function createUrgentCalls<Content>(
  key: string,
  send: (content: Content, id: string, signal: AbortSignal) => Promise<ServiceResult<unknown>>,
) {
  const { announce, subscribe } = createAnnouncer()
  const underWay = new Map<string, Promise<boolean>>()
  let calls: UrgentCalls<Content> = { waiting: [] }

  function change(changes: Partial<UrgentCalls<Content>>) {
    calls = { ...calls, ...changes }
    keepInTab(key, calls.waiting)
    announce()
  }

  const note = (id: string, isLate: boolean) =>
    change({ waiting: calls.waiting.map((call) => (call.id === id ? { ...call, isLate } : call)) })

  async function deliver({ id, author, content }: UrgentCall<Content>) {
    const { success, message } = await sendUntilHeard((signal) => send(content, id, signal), {
      author,
      onSilence: () => note(id, true),
    })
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

  calls.waiting = readFromTab(key) ?? []
  for (const call of calls.waiting) void begin(call)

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
