import { useEffect, useRef } from 'react'
import type { GoverningLimitsState } from '@/limits/useGoverningLimits'

/**
 * Waits for the company's own limits, or for the news that they cannot be had: checked against the law alone, a job
 * could pass that the company forbids.
 */
export function useSettledLimits(limits: GoverningLimitsState) {
  const latest = useRef(limits)
  const waiting = useRef<(() => void)[]>([])
  useEffect(() => {
    latest.current = limits
    if (!limits.loading) waiting.current.splice(0).forEach((goOn) => goOn())
  }, [limits])

  return async () => {
    if (latest.current.loading) await new Promise<void>((resolve) => waiting.current.push(resolve))
    return latest.current
  }
}
