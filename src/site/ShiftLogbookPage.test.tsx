import { fireEvent, screen } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import { ShiftLogbookPage } from './ShiftLogbookPage'

afterEach(() => vi.unstubAllGlobals())

/** Presses the button, which then waits until the logbook has been read again. */
async function record() {
  fireEvent.click(screen.getByRole('button', { name: 'Record handover' }))
  await screen.findByRole('button', { name: 'Record handover' })
}

test('a second press lays no empty handover over the one with the notes', async () => {
  const recorded: string[] = []
  await showTo(
    {},
    <MemoryRouter>
      <ShiftLogbookPage />
    </MemoryRouter>,
    {
      get_norva_site_safety_site_now: {},
      list_norva_site_safety_shift_logbook: { entries: [] },
      prepare_norva_site_safety_shift_handover: ({ body }: { body: Record<string, string> }) => {
        recorded.push(`${body.p_shift}: ${body.p_notes}`)
        return { handoverId: '1' }
      },
    },
  )
  const notes = await screen.findByLabelText('Notes for the incoming shift')
  fireEvent.change(notes, { target: { value: 'Crane 2 is down' } })
  await record()
  expect(notes).toHaveProperty('value', '')
  await record()
  fireEvent.change(screen.getByLabelText('Shift'), { target: { value: 'NIGHT' } })
  await record()
  expect(recorded).toEqual(['DAY: Crane 2 is down', 'NIGHT: '])
})

test('what goes on now is read again without the handovers, which each hold a whole site', async () => {
  const openHazards = [{ id: '1', severity: 'HIGH', description: 'The wall cracks' }]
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
  window.dispatchEvent(new Event('online'))
  await screen.findByText('The wall cracks')
  expect(asked.filter((path) => path.endsWith('logbook'))).toHaveLength(1)
})
