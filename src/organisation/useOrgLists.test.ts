/*
 * Checks that todayIsoDate returns the earlier of the local and UTC dates: at 23:00Z Cairo has
 * already reached 2 March, yet 1 March is expected.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { todayIsoDate } from './useOrgLists'

afterEach(() => {
  vi.unstubAllEnvs()
  vi.useRealTimers()
})

test.each([
  ['America/New_York', '2026-03-02T01:00Z', '2026-03-01'],
  ['America/New_York', '2026-03-02T15:00Z', '2026-03-02'],
  ['Africa/Cairo', '2026-03-01T23:00Z', '2026-03-01'],
])('in %s at %s the date is %s, and never tomorrow’s', (zone, moment, today) => {
  vi.stubEnv('TZ', zone)
  vi.useFakeTimers({ now: new Date(moment) })
  expect(todayIsoDate()).toBe(today)
})
