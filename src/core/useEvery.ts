import { useEffect } from 'react'

/** Does this again and again while the screen is open. */
export function useEvery(milliseconds: number, work: () => unknown) {
  useEffect(() => {
    const timer = setInterval(work, milliseconds)
    return () => clearInterval(timer)
  }, [milliseconds, work])
}
