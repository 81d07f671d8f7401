/*
 * Renders the half-yearly paper with two serious accidents that nobody reported to the authority,
 * and compares the last cell of their rows.
 */
import { render, screen, within } from '@testing-library/react'
import { expect, test } from 'vitest'
import { now } from '@/core/clock'
import { StatisticsPaper } from './StatisticsPaper'

/**
 * Goes from the description up to its table row. `getByText` throws on a second match, so each
 * description must occur once on the paper.
 */
const answerOf = (description: string) =>
  within(screen.getByText(description).closest('tr')!).getAllByRole('cell').at(-1)!.textContent

test('nobody is late in notifying the authority before 24 hours have passed', () => {
  // The two differ only in age and description, one on each side of the 24 hours;
  // `notifiedWithin24h` is false for both.
  const accidents = [20, 30].map((ago) => ({
    occurredAt: new Date(now() - ago * 3_600_000).toISOString(),
    classification: 'LOST_TIME' as const,
    description: `${ago} hours ago`,
    authorityNotifiedAt: null,
    authorityReference: null,
    notifiedWithin24h: false,
  }))
  render(
    <StatisticsPaper
      pack={{
        year: 2030,
        half: 1,
        organizationName: 'Delta',
        from: '2030-01-01',
        to: '2030-06-30',
        dueBy: '2030-07-15',
        manHours: 0,
        maxDailyHeadcount: null,
        injuredPersons: 2,
        lostDays: 0,
        injuries: {},
        seriousAccidents: accidents,
        occupationalIllness: [],
      }}
    />,
  )
  expect(accidents.map(({ description }) => answerOf(description))).toEqual(['—', 'No'])
})
