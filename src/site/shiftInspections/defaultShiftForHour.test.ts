/*
 * Pins the edges: 13 is still morning, 14 is evening, 21 still evening, 22 night.
 */
import { expect, test } from 'vitest'
import { defaultShiftForHour } from './defaultShiftForHour'

test('an inspection begins in the shift that is on', () => {
  expect([0, 13, 14, 21, 22, 23].map(defaultShiftForHour)).toEqual([
    'MORNING',
    'MORNING',
    'EVENING',
    'EVENING',
    'NIGHT',
    'NIGHT',
  ])
})
