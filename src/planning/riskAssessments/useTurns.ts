import { useRef, useState } from 'react'
import { ok, type ServiceResult } from '@/core/serviceResult'

interface Manner {
  reload: () => Promise<unknown>
  /** What to say when an operation fails without a word of its own. */
  failed: string
}

/**
 * Runs what a reviewer presses, one after the other and none left out: they go down a list faster than a site's network
 * answers. `busy` are the keys of what is on its way, and the page reads its record again after the last.
 */
export function useTurns({ reload, failed }: Manner) {
  const [busy, setBusy] = useState<readonly string[]>([])
  const [error, setError] = useState('')
  const latest = useRef<Promise<ServiceResult<unknown>>>(Promise.resolve(ok()))

  /** Answers the first failure among this and all that was still on its way before it. `isToldElsewhere`: its own shows there. */
  function run(key: string, operation: () => Promise<ServiceResult<unknown>>, isToldElsewhere = false) {
    setBusy((keys) => [...keys, key])
    setError('')
    const turn: typeof latest.current = latest.current.then(async (before) => {
      const result = await operation()
      if (!result.success && !isToldElsewhere) setError(result.message || failed)
      if (latest.current === turn) {
        await reload()
        // Something else may have been pressed meanwhile.
        if (latest.current === turn) {
          setBusy([])
          latest.current = Promise.resolve(ok())
        }
      }
      return before.success ? result : before
    })
    latest.current = turn
    return turn
  }

  return { run, busy, error, setError }
}

export type Turns = ReturnType<typeof useTurns>
