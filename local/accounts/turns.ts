import config from '../../supabase/config.toml?raw'
import { tooOften } from './refusal.ts'

const AT_ONCE = 30
const PAUSE = 300_000 / Number(/^token_refresh = (\d+)$/m.exec(config)?.[1])

/** When all turns of an address will have come back. */
const rested = new Map<string, number>()

/** Lets as many sign-ins and renewals of one address through as a hosted project: some at once, then one after each pause. */
export function takeTurn(address: string): void {
  // Tests set the other clock.
  const now = performance.now()
  const next = Math.max(now, rested.get(address) ?? 0) + PAUSE
  if (next > now + AT_ONCE * PAUSE) throw tooOften()
  rested.set(address, next)
}
