/*
 * Checks dueWarnings at one fixed moment, with rows just inside and just outside its limits.
 */
import { expect, test } from 'vitest'
import type { MedicalExam } from '@/registers/fieldRecords'
import { dueWarnings } from './dueWarning'

/**
 * The id serves as the worker's id too, so each row is a different worker unless the extra fields
 * say otherwise.
 */
const exam = (id: string, nextDueAt: string | null, fields: object = {}) =>
  ({ id, workerId: id, workerStatus: 'ACTIVE', nextDueAt, ...fields }) as MedicalExam

test('only the latest examination of somebody who works here says that the next one is due', () => {
  const warnings = dueWarnings(
    [
      exam('yesterday', '2031-03-09'),
      exam('today', '2031-03-10'),
      exam('in a week', '2031-03-17'),
      exam('in eight days', '2031-03-18'),
      exam('never', null),
      exam('left', '2031-03-01', { workerStatus: 'INACTIVE' }),
      exam('newer', '2032-03-01', { workerId: 'twice' }),
      exam('older', '2031-03-01', { workerId: 'twice' }),
    ],
    Date.parse('2031-03-10T23:30:00Z'),
  )
  // The moment falls on 2031-03-10 in UTC, so the horizon is 2031-03-17: the 17th is in, the 18th
  // is out. The older row is past its date, but the newer one of the same worker stands before it
  // and silences it.
  expect(Object.fromEntries(warnings)).toEqual({
    yesterday: 'overdue',
    today: 'dueSoon',
    'in a week': 'dueSoon',
  })
})
