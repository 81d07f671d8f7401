/*
 * Checks that `filterRows` compares local days and keeps rows without a date.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { filterRows } from './filterRows'

afterEach(() => vi.unstubAllEnvs())

test('a row belongs to the day that the file prints, also soon after midnight', () => {
  vi.stubEnv('TZ', 'Africa/Cairo')
  // Cairo is two hours ahead in winter, so this is 22:30 on the 23rd in UTC.
  const night = new Date(2030, 11, 24, 0, 30).toISOString()
  const rows = [night, '2030-12-24', null].map((date) => ({ date, cells: () => [] }))
  const on = (day: string) => filterRows(rows, { project: '', from: day, to: day }).map(({ date }) => date)
  expect(on('2030-12-24')).toEqual([night, '2030-12-24', null])
  expect(on('2030-12-23')).toEqual([null])
})
