/*
 * Tests the logbook page through what stands on the screen, with showTo answering backend calls by
 * name from a table of values and functions. The two tests about recording share openEmpty, whose
 * array goes on growing after it is returned, and record, which presses the button. The other two
 * look at what is read: how often, and for which day.
 */
import { fireEvent, screen } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import { ShiftLogbookPage } from './ShiftLogbookPage'

// Runs after a failed test as well, so a fixed date or time zone cannot leak into the next one.
afterEach(() => {
  vi.unstubAllEnvs()
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

/** Opens a logbook without handovers. Answers a list to which each recorded one is added: this field of it, and its notes. */
async function openEmpty(field: 'p_shift' | 'p_shift_date') {
  const recorded: string[] = []
  await showTo(
    {},
    <MemoryRouter>
      <ShiftLogbookPage />
    </MemoryRouter>,
    {
      get_norva_site_safety_site_now: {},
      list_norva_site_safety_shift_logbook: { entries: [] },
      // Keeps just the field the test is about, as in "DAY: Crane 2 is down" or "2026-12-30: ".
      prepare_norva_site_safety_shift_handover: ({ body }: { body: Record<string, string> }) => {
        recorded.push(`${body[field]}: ${body.p_notes}`)
        return { handoverId: '1' }
      },
    },
  )
  return recorded
}

/** Presses the button, which then waits until the logbook has been read again. */
async function record() {
  fireEvent.click(screen.getByRole('button', { name: 'Record handover' }))
  await screen.findByRole('button', { name: 'Record handover' })
}

test('a second press lays no empty handover over the one with the notes', async () => {
  const recorded = await openEmpty('p_shift')
  const notes = await screen.findByLabelText('Notes for the incoming shift')
  fireEvent.change(notes, { target: { value: 'Crane 2 is down' } })
  await record()
  // The form empties its notes after a save, so the next press has nothing new to say about the
  // same shift.
  expect(notes).toHaveProperty('value', '')
  await record()
  fireEvent.change(screen.getByLabelText('Shift'), { target: { value: 'NIGHT' } })
  await record()
  // Three presses leave two entries: the second press had the same shift and no notes. Empty notes
  // do count for another shift, as the entry for NIGHT shows.
  expect(recorded).toEqual(['DAY: Crane 2 is down', 'NIGHT: '])
})

test('a handover belongs to its own day, however long the page stands open', async () => {
  vi.stubEnv('TZ', 'UTC')
  // Only Date is faked, so the timers on which the find queries wait keep running. The clock
  // stands twenty minutes before midnight, and UTC makes the local day the same as the one written
  // here.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-12-30T23:40Z') })
  const recorded = await openEmpty('p_shift_date')
  const notes = await screen.findByLabelText('Notes for the incoming shift')
  await record()
  fireEvent.change(notes, { target: { value: 'Crane 2 is down' } })
  // Now it is ten minutes past midnight. The notes were begun on the 30th and are changed on the
  // 31st, yet they keep the day on which they were begun; the empty handover after them takes the
  // new day.
  vi.setSystemTime(new Date('2026-12-31T00:10Z'))
  fireEvent.change(notes, { target: { value: 'Crane 2 is down, the wind rises' } })
  await record()
  await record()
  expect(recorded).toEqual(['2026-12-30: ', '2026-12-30: Crane 2 is down, the wind rises', '2026-12-31: '])
})

test('what goes on now is read again without the handovers, which each hold a whole site', async () => {
  const openHazards = [{ id: '1', severity: 'HIGH', description: 'The wall cracks' }]
  // Taken from the end by pop: the first reading gets the empty site, the second the one with the
  // hazard.
  const sites = [{ openHazards }, {}]
  const asked = await showTo(
    {},
    <MemoryRouter>
      <ShiftLogbookPage />
    </MemoryRouter>,
    {
      get_norva_site_safety_site_now: () => sites.pop(),
      list_norva_site_safety_shift_logbook: { entries: [] },
    },
  )
  await screen.findByText(/^Overdue actions/)
  // Coming back online sets off the second reading. The hazard on the screen proves that it took
  // place, so the count below is not taken too early.
  window.dispatchEvent(new Event('online'))
  await screen.findByText('The wall cracks')
  expect(asked.filter((path) => path.endsWith('logbook'))).toHaveLength(1)
})

const handover = (shiftDate: string, place: number) => ({
  id: `${shiftDate} ${place}`,
  shiftDate,
  shift: 'DAY',
  status: 'ACKNOWLEDGED',
  outgoingName: 'Karim',
  preparedAt: `${shiftDate}T18:00:00Z`,
  snapshot: {},
})

test('what is older than the newest handovers is found by its day', async () => {
  // Enough entries to bring up the field for a day, which the page shows once the newest list
  // reaches MOST_HANDOVERS.
  const newest = Array.from({ length: 60 }, (_, place) => handover('2026-12-30', place))
  await showTo(
    {},
    <MemoryRouter>
      <ShiftLogbookPage />
    </MemoryRouter>,
    {
      // Without a day it answers the sixty newest, with one a single handover of that day.
      list_norva_site_safety_shift_logbook: ({ body }: { body: { p_shift_date?: string } }) => ({
        live: {},
        entries: body.p_shift_date ? [handover(body.p_shift_date, 0)] : newest,
      }),
    },
  )
  const day = await screen.findByLabelText('Date', { selector: '[name="logbook-day"]' })
  fireEvent.change(day, { target: { value: '2026-11-05' } })
  expect(await screen.findByText('05/11/2026')).toBeTruthy()
  // The chosen day takes the place of the newest handovers and is not added to them.
  expect(screen.queryByText('30/12/2026')).toBeNull()
})
