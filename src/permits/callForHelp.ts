import { useSyncExternalStore } from 'react'
import { createAnnouncer } from '@/core/createAnnouncer'
import { isOfflineError } from '@/core/isOfflineError'
import { permitExtrasService } from './permitExtrasService'

const AGAIN_MS = 5000
const KEY = 'norva_call_for_help'

interface CallsForHelp {
  /** The note of each call that has not arrived yet, by its permit. */
  waiting: Record<string, string>
  /** Why the backend did not take the last one. */
  refusal: string
}

const { announce, subscribe } = createAnnouncer()
let calls: CallsForHelp = { waiting: {}, refusal: '' }

function change(changes: Partial<CallsForHelp>) {
  calls = { ...calls, ...changes }
  try {
    sessionStorage.setItem(KEY, JSON.stringify(calls.waiting))
  } catch {
    // Where the browser stores nothing, a call lasts until the page is loaded again.
  }
  announce()
}

async function send(permitId: string, note: string): Promise<boolean> {
  const { success, message } = await permitExtrasService.checkIn(permitId, 'HELP', note)
  if (!success && isOfflineError(message)) {
    await new Promise((resolve) => setTimeout(resolve, AGAIN_MS))
    return send(permitId, note)
  }
  const { [permitId]: _ended, ...waiting } = calls.waiting
  change({ waiting, refusal: success ? '' : message })
  return success
}

/**
 * Calls for help, again and again until it has arrived: also when its permit is folded up, another page opened or this one
 * loaded again. Answers whether the backend took it.
 */
export function callForHelp(permitId: string, note: string) {
  change({ waiting: { ...calls.waiting, [permitId]: note }, refusal: '' })
  return send(permitId, note)
}

/** Goes on with what waited when the page was loaded again. */
function goOn() {
  try {
    const waiting = JSON.parse(sessionStorage.getItem(KEY) ?? '{}') as CallsForHelp['waiting']
    for (const [permitId, note] of Object.entries(waiting)) void callForHelp(permitId, note)
  } catch {
    // Nothing was stored.
  }
}

goOn()

export const useCallsForHelp = () => useSyncExternalStore(subscribe, () => calls)
