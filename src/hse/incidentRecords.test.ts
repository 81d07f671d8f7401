/*
 * Pins the limits of notificationDuty and isRcaRequired with plain values and no real clock: the
 * incident time is fixed, and the moment of asking is worked out from it.
 */
import { expect, test } from 'vitest'
import { isRcaRequired, notificationDuty } from './incidentRecords'

const HAPPENED = '2030-03-08T09:00:00Z'
const dutyAfter = (spent: string, authorityNotifiedAt: string | null = null) => {
  const [hours, minutes, seconds] = spent.split(':').map(Number) as [number, number, number]
  // Adds the time spent to the incident's own: '18:00:01' asks at 03:00:01 UTC the next day, when
  // 5 h 59 min 59 s are left, which rounds down to 5 and 59.
  const now = Date.parse(HAPPENED) + ((hours * 60 + minutes) * 60 + seconds) * 1000
  return notificationDuty({ isSerious: true, occurredAt: HAPPENED, authorityNotifiedAt }, now)
}

test.for([
  ['18:00:00', { state: 'RUNNING', hours: 6, minutes: 0 }],
  ['18:00:01', { state: 'URGENT', hours: 5, minutes: 59 }],
  ['23:59:00', { state: 'URGENT', hours: 0, minutes: 1 }],
  ['24:00:00', { state: 'OVERDUE', hours: 0 }],
  ['24:59:00', { state: 'OVERDUE', hours: 0 }],
  ['49:00:00', { state: 'OVERDUE', hours: 25 }],
] as const)('%s after a serious incident the duty to notify is %o', ([spent, duty]) => {
  expect(dutyAfter(spent)).toEqual(duty)
})

test('a notification at the deadline is in time, and a second later it is late', () => {
  // The 70 hours spent do not count here: once a notification is recorded, its own time alone is
  // held against the deadline.
  expect(dutyAfter('70:00:00', '2030-03-09T09:00:00Z')).toEqual({ state: 'NOTIFIED' })
  expect(dutyAfter('70:00:00', '2030-03-09T09:00:01Z')).toEqual({ state: 'NOTIFIED_LATE' })
  expect(
    notificationDuty({ isSerious: false, occurredAt: HAPPENED, authorityNotifiedAt: null }, 0),
  ).toBeNull()
})

test.for([
  ['FIRST_AID', {}, false],
  ['FIRST_AID', { isHipo: true }, true],
  ['DANGEROUS_OCCURRENCE', {}, true],
  ['NEAR_MISS', { isSerious: true }, true],
  ['OTHER', {}, false],
] as const)('%s with %o needs its cause before closing: %s', ([classification, flags, isRequired]) => {
  expect(isRcaRequired({ classification, isHipo: false, isSerious: false, ...flags })).toBe(isRequired)
})
