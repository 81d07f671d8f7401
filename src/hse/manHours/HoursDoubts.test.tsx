/*
 * Renders HoursDoubts for one entry among known ones and compares the whole text with what is
 * expected. Each case states only what differs from DAY, for the entry and for the others beside
 * it. An empty string means that no doubt is shown.
 */
import { render } from '@testing-library/react'
import { expect, test } from 'vitest'
import type { ManHoursRecord } from '../manHoursRecords'
import { HoursDoubts } from './HoursDoubts'

/**
 * Plausible by itself: 416 hours for 52 people on one day are 8 each. With 4160 hours it becomes
 * 80 each, but spread over the 31 days of a period it is below 3.
 */
const DAY: ManHoursRecord = {
  id: 'h1',
  projectId: 'p1',
  siteId: null,
  workDate: '2030-03-04',
  periodEnd: null,
  workforce: 'EMPLOYEE',
  contractorName: null,
  headcount: 52,
  hours: 416,
  source: 'MANUAL',
  timeSiteName: null,
  status: 'PENDING_REVIEW',
  note: null,
  seen: {},
  createdAt: '2030-03-04T18:00:00Z',
}

// Name, changes to the entry, the other entries, and the text expected. The quiet cases matter as
// much as the loud ones: they hold the borders between crews, projects, neighbouring weeks and
// rejected entries.
test.each<[string, Partial<ManHoursRecord>, Partial<ManHoursRecord>[], string]>([
  ['a day of eight hours', {}, [{ workDate: '2030-03-05' }], ''],
  ['a month on one day', { hours: 4160 }, [], '80 h a day for each person'],
  ['the same month on its days', { hours: 4160, periodEnd: '2030-03-31' }, [], ''],
  ['hours without a headcount', { hours: 4160, headcount: null }, [], ''],
  ['an entry that stands twice', {}, [{ status: 'ACCEPTED', periodEnd: '2030-03-04' }], 'Entered twice'],
  [
    'a week whose month stands, too',
    { periodEnd: '2030-03-10' },
    [{ workDate: '2030-03-01', periodEnd: '2030-03-31' }],
    'Entered twice',
  ],
  [
    'a month whose weeks stand, too',
    { periodEnd: '2030-04-03' },
    [{ workDate: '2030-03-11', periodEnd: '2030-03-17' }],
    'Entered twice',
  ],
  [
    'the same week of another crew',
    { periodEnd: '2030-03-10' },
    [{ periodEnd: '2030-03-10', headcount: 8, hours: 64 }],
    '',
  ],
  ['a form that was just opened', { hours: 0 }, [{ workDate: '2030-03-01', periodEnd: '2030-03-31' }], ''],
  ['the next week', { periodEnd: '2030-03-10' }, [{ workDate: '2030-03-11', periodEnd: '2030-03-17' }], ''],
  ['one whose double was rejected', {}, [{ status: 'REJECTED' }], ''],
  [
    'a month whose days were read, too',
    { periodEnd: '2030-03-31' },
    [{ source: 'NORVA_TIME', workDate: '2030-03-10' }],
    'NORVA Time has hours for these days, too',
  ],
  [
    'a month of the whole company, whose projects were read',
    { projectId: null, periodEnd: '2030-03-31' },
    [{ source: 'NORVA_TIME', workDate: '2030-03-10' }],
    'NORVA Time has hours for these days, too',
  ],
  ['a day of another project', { projectId: 'p2' }, [{ source: 'NORVA_TIME' }], ''],
  ['two sites that are alike', { source: 'NORVA_TIME' }, [{ source: 'NORVA_TIME' }], ''],
])('whoever accepts hours reads what is hardly true: %s', (_, changes, others, read) => {
  const entry = { ...DAY, ...changes }
  // The entry is itself among the known ones, as in the list, so it must not count as its own
  // double. The others build on DAY, not on the changed entry, and get ids of their own.
  const known = [entry, ...others.map((other, place) => ({ ...DAY, id: `other ${place}`, ...other }))]
  expect(render(<HoursDoubts entry={entry} known={known} />).container.textContent).toBe(read)
})
