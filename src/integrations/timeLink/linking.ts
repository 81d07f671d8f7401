import type { ServiceResult } from '@/core/serviceResult'

type Place = 'connection' | 'sync' | 'sites'

interface Ending<T> {
  /** What to tell of its success. */
  says?: (data: T) => string
  done?: (data: T) => void
}

/** Runs one of the page's actions, and loads again what it may have changed. */
export type Act = <T>(
  place: Place,
  key: string,
  operation: () => Promise<ServiceResult<T>>,
  ending?: Ending<T>,
) => void

/** What each card needs to change something. */
export interface Linking {
  canManage: boolean
  busy: string | null
  act: Act
  /** What the last action achieved, told in the card that it was started in. */
  outcome: { place: Place; text: string } | null
}
