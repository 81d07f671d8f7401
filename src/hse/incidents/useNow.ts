import { useEffect, useState } from 'react'
import { now } from '@/core/clock'

/** The time, which goes on while the page is open. */
export function useNow() {
  const [time, setTime] = useState(now)
  useEffect(() => {
    const timer = setInterval(() => setTime(now()), 30_000)
    return () => clearInterval(timer)
  }, [])
  return time
}
