/*
 * Checks reading and showing an evacuation time together, row by row.
 */
import { expect, test } from 'vitest'
import { formatEvacuationTime, parseEvacuation } from './evacuationTime'

// "4:5" is 4 × 60 + 5 = 245 and comes back padded as "4:05"; "4:60" is refused, because seconds
// after a colon end at 59.
test.each([
  ['4:05', 245, '4:05'],
  ['4:5', 245, '4:05'],
  [' 245 ', 245, '4:05'],
  ['60:00', 3600, '60:00'],
  ['0', 0, '0:00'],
  ['', null, '—'],
  ['4:60', null, '—'],
  ['4:', null, '—'],
  [':30', null, '—'],
  ['4.05', null, '—'],
  ['4: 05', null, '—'],
  ['٤:٠٥', null, '—'],
])('an evacuation time typed as "%s" is %s seconds', (typed, seconds, shown) => {
  expect(parseEvacuation(typed)).toBe(seconds)
  expect(formatEvacuationTime(seconds)).toBe(shown)
})
