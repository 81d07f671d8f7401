/*
 * Plays a switch between two emergencies while the first one's answer is still outstanding, then a
 * mark, then a third report. The backend is replaced by two handlers, one that reads a roll call
 * and one that collects the marks sent. Each answer names its emergency within the person's name,
 * so a list shown under the wrong emergency is found by its text.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react'
import { useState } from 'react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import type { EmergencyReport } from '@/registers/safetyRecordsService'
import { RollCallCard } from './RollCallCard'

afterEach(() => vi.unstubAllGlobals())

/**
 * The id doubles as the description, so the value of the chooser tells which emergency is shown.
 * The cast allows for the fields left out.
 */
const report = (id: string, status: EmergencyReport['status'] = 'OPEN') =>
  ({ id, description: id, status, createdAt: '2031-03-10T09:00:00Z' }) as EmergencyReport

/** One more emergency is reported when its button is pressed. */
function Reports() {
  // Two that are not resolved, since the chooser appears only with more than one.
  const [reports, setReports] = useState([report('Smoke'), report('Fire', 'ACKNOWLEDGED')])
  return (
    <MemoryRouter>
      <button type="button" onClick={() => setReports([report('Leak'), ...reports])}>
        one more
      </button>
      <RollCallCard reports={reports} />
    </MemoryRouter>
  )
}

test('a roll call shows its own emergency alone, and stays there once somebody marks people', async () => {
  let arrive!: () => void
  // Holds back the answer for Smoke until arrive is called; Fire is answered at once.
  const late = new Promise<void>((resolve) => (arrive = resolve))
  const marks: unknown[] = []
  await showTo({}, <Reports />, {
    get_norva_site_safety_rollcall: async ({ body }: { body: { p_emergency_id: string } }) => {
      if (body.p_emergency_id === 'Smoke') await late
      return {
        counts: { safe: 0, missing: 0, notOnSite: 0 },
        people: [{ personKey: '1', name: `Amr at the ${body.p_emergency_id}`, site: null, status: null }],
      }
    },
    mark_norva_site_safety_rollcall: ({ body }: { body: unknown }) => void marks.push(body),
  })
  const chooser = screen.getByLabelText<HTMLSelectElement>('Emergency')
  expect(chooser.value).toBe('Smoke')
  // Smoke's counts have not come, so the list shows none of its summary yet.
  expect(screen.queryByText(/on today's attendance/)).toBeNull()

  fireEvent.change(chooser, { target: { value: 'Fire' } })
  await screen.findByText('Amr at the Fire')
  // Smoke's first answer comes only now, when Fire is on the screen.
  arrive()
  fireEvent.change(chooser, { target: { value: 'Smoke' } })
  await screen.findByText('Amr at the Smoke')
  expect(screen.queryByText('Amr at the Fire')).toBeNull()

  // The lines have just moved: a press is taken once they stand still.
  await waitFor(() => {
    // A press within 400 ms of such a move is dropped without a word, so the click is repeated
    // until a mark has gone out.
    fireEvent.click(screen.getByRole('button', { name: 'Safe' }))
    expect(marks[0]).toMatchObject({ p_emergency_id: 'Smoke', p_person_key: '1', p_status: 'SAFE' })
  })
  fireEvent.click(screen.getByText('one more'))
  // Leak now stands first among the open ones and would be shown if nothing were picked; the
  // picked Smoke outweighs it.
  expect(chooser.value).toBe('Smoke')
})
