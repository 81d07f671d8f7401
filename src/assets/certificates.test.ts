/*
 * Checks that today's date and certificate expiry do not depend on how toLocaleDateString writes a
 * date. The clock and that method are faked, and both are restored after each test.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { todayIsoDate } from '@/organisation/useOrgLists'
import { isExpired } from './certificates'

afterEach(() => {
  vi.restoreAllMocks()
  vi.useRealTimers()
})

test('knows the day also on a phone that writes Canadian dates as American ones, as those of 2023 do', () => {
  vi.useFakeTimers({ now: new Date('2026-12-02T12:00Z') })
  vi.spyOn(Date.prototype, 'toLocaleDateString').mockReturnValue('12/2/2026')
  expect(todayIsoDate()).toBe('2026-12-02')
  expect(isExpired({ expiresAt: '2026-12-01' })).toBe(true)
})
