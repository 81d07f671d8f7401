import { useCallback, useRef, useState } from 'react'
import { type ServiceResult, UNANSWERED } from './serviceResult'
import { useFailure } from './useFailure'

interface Manner<T> {
  /** What to say when the operation fails without a word of its own. */
  failed?: string
  /** What follows a success, such as loading the list again. The action is busy until it is done. */
  done?: (data: T) => unknown
  /** Reads a record again whose decision was refused: somebody else may have changed or decided it meanwhile. */
  reread?: () => unknown
}

/** Whether the last press that asked for an action has begun one, on whatever screen. */
let hasActed = false

/**
 * Whether it is the second click of a double click whose first has acted: it meets what has moved to its place meanwhile,
 * such as the button of the next record.
 */
const isSecondClick = () => hasActed && window.event instanceof MouseEvent && window.event.detail > 1

/**
 * Runs a screen's actions, one at a time: a second press while one runs does nothing. `busy` is the key of the one that
 * runs, and `error` says why the last one failed.
 */
export function useAction() {
  const [busy, setBusy] = useState<string | null>(null)
  const [error, setError] = useFailure()
  const isRunning = useRef(false)

  const run = useCallback(
    async <T>(
      key: string,
      operation: () => Promise<ServiceResult<T>>,
      { failed = '', done, reread }: Manner<T> = {},
    ) => {
      const isRepeat = isSecondClick()
      // Whoever stops work while something else runs presses until it counts.
      hasActed = isRepeat || !isRunning.current
      if (isRunning.current || isRepeat) return false
      isRunning.current = true
      setBusy(key)
      setError('')
      try {
        const result = await operation()
        const { success, data, message, code } = result
        if (!success && code !== UNANSWERED) await reread?.()
        if (success) await done?.(data)
        else setError(message || failed)
        return success
      } finally {
        isRunning.current = false
        setBusy(null)
      }
    },
    [setError],
  )

  return { run, busy, error, setError }
}
