/*
 * Checks the last minute before and the first minute of each period.
 */
import { expect, test } from 'vitest'
import { getGreetingPeriod } from './greetingPeriod'

test.each([
  ['04:59', 'night'],
  ['05:00', 'morning'],
  ['11:59', 'morning'],
  ['12:00', 'afternoon'],
  ['16:59', 'afternoon'],
  ['17:00', 'evening'],
  ['20:59', 'evening'],
  ['21:00', 'night'],
])('%s is %s', (time, period) => {
  // A date and time without a zone is read as local time, which is also what getHours returns, so
  // the machine's zone doesn't shift the result.
  expect(getGreetingPeriod(new Date(`2025-03-10T${time}`))).toBe(period)
})
