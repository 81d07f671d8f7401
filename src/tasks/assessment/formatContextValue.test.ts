/*
 * Checks that stored values come out as one line, with a dash for null even inside the rows of a
 * list.
 */
import { expect, test } from 'vitest'
import { formatContextValue } from './formatContextValue'

test.each([
  [null, '—'],
  [false, 'false'],
  [3.5, '3.5'],
  [[4, 2], '4; 2'],
  [
    [
      { levelDba: 95, hours: 4 },
      { levelDba: 90, hours: null },
    ],
    'levelDba: 95, hours: 4; levelDba: 90, hours: —',
  ],
])('%o is written out', (value, text) => expect(formatContextValue(value)).toBe(text))
