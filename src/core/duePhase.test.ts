/*
 * Checks phases, days and percentages against a fixed evening, then once against the device's
 * clock.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { computeDuePhase } from './duePhase'

const TODAY = new Date(2025, 2, 10, 23, 50)

/**
 * Built and read in universal time, so that the written day is the same in every time zone.
 */
const inDays = (days: number) => new Date(Date.UTC(2025, 2, 10 + days)).toISOString().slice(0, 10)

afterEach(() => void vi.useRealTimers())

// Both sides of each phase boundary. Due in 5 days, the period is 10 + 5 = 15 days, and 5 / 15
// gives 33. `toEqual` takes an undefined percentage for an absent one.
test.each([
  [-3, 'OVERDUE', 0],
  [0, 'TODAY', 0],
  [5, 'WEEK', 33],
  [6, 'WEEK', 38],
  [7, 'MONTH', 41],
  [29, 'MONTH', 74],
  [30, 'NORMAL', undefined],
])('due in %d days, after a last time 10 days ago: %s, %s %% left', (days, phase, percent) => {
  expect(computeDuePhase(inDays(-10), inDays(days), TODAY)).toEqual({
    phase,
    daysRemaining: days,
    percentRemaining: percent,
    periodDays: 10 + days,
  })
})

test.each([
  ['nothing is due', '2025-01-01', null, { phase: 'NONE' }],
  ['what is due is no date', null, '10 March', { phase: 'NONE' }],
  ['nobody knows the last time', null, inDays(9), { phase: 'MONTH', daysRemaining: 9 }],
  ['the last time is after the due date', inDays(9), inDays(3), { phase: 'WEEK', daysRemaining: 3 }],
  [
    'the last time is still to come',
    inDays(2),
    inDays(20),
    { phase: 'MONTH', daysRemaining: 20, periodDays: 18, percentRemaining: 100 },
  ],
  [
    'the due date carries a time that is another day elsewhere',
    null,
    '2025-03-10T23:30:00+02:00',
    { phase: 'TODAY', daysRemaining: 0, percentRemaining: 0 },
  ],
])('when %s', (_, last, due, state) => {
  expect(computeDuePhase(last, due, TODAY)).toEqual(state)
})

// West of Greenwich, 23:50 is already the next day in universal time, and a count from there would
// give 0 instead of 1.
test('today is the day on the wall, not in universal time', () => {
  vi.useFakeTimers({ now: TODAY })
  expect(computeDuePhase(null, inDays(1)).daysRemaining).toBe(1)
})
