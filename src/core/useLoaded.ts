import { useCallback, useEffect, useRef, useState } from 'react'
import { type ServiceResult, UNANSWERED } from './serviceResult'

export interface Loaded<T> {
  /** What the last successful load gave; it stays while another one runs or fails. */
  value: T | null
  /** Why the last load failed, or ''. */
  failure: string
  /** What kind of failure it was, where the service has said so. */
  code?: string
  loading: boolean
  /** Whether there is anything to show yet, be it a failure. */
  hasAnswered: boolean
  /** Loads again, as after a change. */
  reload: () => Promise<void>
  /**
   * The same where nobody waits for it. `take` gives what to show of the answer; where that is null, and without an answer, all
   * stays as it is, and this answers false. While it stays in sight, `load` is told what is shown.
   */
  refresh: (take: (answer: T) => T | null, isInSight?: boolean) => Promise<boolean>
}

/**
 * Loads what a screen shows: when it opens, whenever `about` changes (a record's id, a filter), and after a failure once the
 * network is back. What belonged to another record is forgotten, and an answer that arrives for it is dropped.
 */
export function useLoaded<T>(
  load: (shown?: T | null) => Promise<ServiceResult<T>>,
  about: readonly unknown[] = [],
): Loaded<T> {
  const subject = JSON.stringify(about)
  const [state, setState] = useState({
    subject,
    value: null as T | null,
    failure: '',
    code: undefined as string | undefined,
    loading: true,
  })
  const { value, failure, code, loading } =
    state.subject === subject ? state : { value: null, failure: '', code: undefined, loading: true }
  const current = useRef({ load, value, subject: null as string | null, started: 0, shown: 0 })
  useEffect(() => {
    Object.assign(current.current, { load, value })
  })

  const answer = useCallback(
    async (take?: (answer: T) => T | null, isInSight = false) => {
      const run = ++current.current.started
      const answered = await current.current.load(isInSight ? current.current.value : undefined)
      const { success, data, message } = answered
      // What is loaded again and again would never show over a slow network if only the latest answer counted.
      if (current.current.subject !== subject || run <= current.current.shown) return true
      const taken = success && take ? take(data) : data
      if (take && (success ? taken === null : answered.code === UNANSWERED)) return false
      if (success) current.current.shown = run
      setState((before) => {
        const known = before.subject === subject ? before.value : null
        return {
          subject,
          value: success ? taken : known,
          failure: success ? '' : message,
          code: answered.code,
          loading: false,
        }
      })
      return true
    },
    [subject],
  )

  useEffect(() => {
    const runs = current.current
    runs.subject = subject
    void answer()
    return () => {
      runs.subject = null
    }
  }, [answer, subject])

  const reload = useCallback(async () => {
    // Somebody may have gone on to another record before an action on this one was done.
    if (current.current.subject !== subject) return
    setState((before) => ({ ...before, loading: true }))
    await answer()
  }, [answer, subject])

  useEffect(() => {
    if (!failure) return
    window.addEventListener('online', reload)
    return () => window.removeEventListener('online', reload)
  }, [failure, reload])
  const hasAnswered = !loading || value !== null || failure !== ''
  return { value, failure, code, loading, hasAnswered, reload, refresh: answer }
}
