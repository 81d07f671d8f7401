/*
 * Sends a check-in for help and repeats it five seconds after each offline failure, until it
 * succeeds or fails for another reason. The call state drives the loop: each new object in it
 * reruns the effect, which sends once.
 */
import { useEffect, useRef, useState } from 'react'
import { isOfflineError } from '@/core/isOfflineError'
import { permitExtrasService } from '../permitExtrasService'

const AGAIN_MS = 5000

interface Call {
  note: string
  attempt: number
}

/** Calls for help, again and again until it has arrived. It waits for nothing else that the page is doing. */
export function useCallForHelp(permitId: string, onArrived: () => unknown, onRefused: (why: string) => void) {
  const [call, setCall] = useState<Call | null>(null)
  // Holds the newest callbacks, so that new functions from a render do not rerun the effect and
  // send again.
  const heard = useRef({ onArrived, onRefused })
  useEffect(() => {
    heard.current = { onArrived, onRefused }
  })

  useEffect(() => {
    if (!call) return undefined
    let isOver = false
    let timer: ReturnType<typeof setTimeout> | undefined
    void permitExtrasService.checkIn(permitId, 'HELP', call.note).then(({ success, message }) => {
      if (isOver) return
      if (!success && isOfflineError(message)) {
        timer = setTimeout(() => setCall({ ...call, attempt: call.attempt + 1 }), AGAIN_MS)
        return
      }
      setCall(null)
      if (success) heard.current.onArrived()
      else heard.current.onRefused(message)
    })
    return () => {
      // After a newer call or an unmount, a late answer is ignored and no retry fires.
      isOver = true
      clearTimeout(timer)
    }
  }, [call, permitId])

  return { isCalling: call !== null, callForHelp: (note: string) => setCall({ note, attempt: 0 }) }
}
