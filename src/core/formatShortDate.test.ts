/*
 * Checks short dates in three time zones: 10:30 in universal time is 23:30 the day before in Pago
 * Pago, and 00:30 the day after in Kiritimati.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { formatShortDate } from './formatShortDate'

afterEach(() => vi.unstubAllEnvs())

test.each([
  ['Pacific/Pago_Pago', '09/03/2031'],
  ['UTC', '10/03/2031'],
  ['Pacific/Kiritimati', '11/03/2031'],
])('in %s a day alone stays that day, and a moment has the day that it is there', (zone, there) => {
  vi.stubEnv('TZ', zone)
  expect(formatShortDate('2031-03-10', 'en')).toBe('10/03/2031')
  expect(formatShortDate('2031-03-10T10:30:00Z', 'en')).toBe(there)
})
