import { useCallback, useRef, useState } from 'react'
import type { ServiceResult } from './serviceResult'

interface Manner<T> {
  /** What to say when the operation fails without a word of its own. */
  failed?: string
  /** What follows a success, such as loading the list again. The action is busy until it is done. */
  done?: (data: T) => unknown
}

/**
 * What a screen's buttons do: one at a time, busy under its own key, its failure in words. Pressing again while one runs
 * does nothing, however fast the finger.
 */
export function useAction() {
  const [busy, setBusy] = useState<string | null>(null)
  const [error, setError] = useState('')
  const isRunning = useRef(false)

  const run = useCallback(
    async <T>(
      key: string,
      operation: () => Promise<ServiceResult<T>>,
      { failed = '', done }: Manner<T> = {},
    ) => {
      if (isRunning.current) return false
      isRunning.current = true
      setBusy(key)
      setError('')
      try {
        const { success, data, message } = await operation()
        if (success) await done?.(data)
        else setError(message || failed)
        return success
      } finally {
        isRunning.current = false
        setBusy(null)
      }
    },
    [],
  )

  return { run, busy, error, setError }
}
