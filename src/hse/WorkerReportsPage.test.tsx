/*
 * Opens the worker reports as a supervisor and works through the forms inside an unfolded report,
 * with the server's functions replaced by fakes. One test saves a single field and checks that the
 * rest of the typing survives the reload. The other checks that a decision to stop work without a
 * permit needs a second press before it is sent.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import { WorkerReportsPage } from './WorkerReportsPage'

afterEach(() => vi.unstubAllGlobals())

test('what was decided on a report stands with it, and what was typed for another button stays', async () => {
  // Plays the part of the stored record: triage writes the sent fields into it, and the next
  // listing reads them from there.
  const report = {
    id: 'r1',
    reportType: 'HAZARD',
    status: 'NEW',
    trackingCode: 'ABCDE-FGHJK',
    stopDecision: null,
  }
  await showTo(
    { role: 'supervisor' },
    <MemoryRouter>
      <WorkerReportsPage />
    </MemoryRouter>,
    {
      // A copy for each listing, so the page sees the change by loading again and not because it
      // holds the very object that triage altered.
      list_norva_site_safety_worker_reports: () => ({ reports: [{ ...report }], links: [] }),
      triage_norva_site_safety_worker_report: ({ body }: { body: { p_fields: object } }) =>
        Object.assign(report, body.p_fields),
    },
  )
  fireEvent.click(await screen.findByRole('button', { name: /ABCDE-FGHJK/ }))
  const risk = screen.getByLabelText(/risk/i, { selector: 'select' })
  const feedback = screen.getByLabelText(/feedback/i)
  // Typed before the risk is saved and never sent, to prove that saving one part leaves the other
  // alone.
  fireEvent.change(feedback, { target: { value: 'Thank you. The rail is fixed.' } })
  fireEvent.change(risk, { target: { value: 'HIGH' } })
  fireEvent.click(screen.getByRole('button', { name: 'Save risk' }))
  // The new risk in the entry's heading shows that the list was loaded again, so the fields are
  // checked after that and not before.
  await waitFor(() =>
    expect(screen.getByRole('button', { name: /ABCDE-FGHJK/ }).textContent).toContain('High risk'),
  )
  expect(risk).toHaveProperty('value', '')
  expect(feedback).toHaveProperty('value', 'Thank you. The rail is fixed.')
  expect(screen.getByText('Saved.')).toBeTruthy()
})

test('whoever stops work without a permit reads first that nothing stops', async () => {
  const report = {
    id: 'r2',
    reportType: 'STOP_WORK_REQUEST',
    status: 'NEW',
    trackingCode: 'KLMNP',
    stopDecision: null,
  }
  // Recorded as a mock, so that the test can tell a warning from a decision that really went out.
  const decided = vi.fn<() => null>(() => null)
  await showTo(
    { role: 'supervisor' },
    <MemoryRouter>
      <WorkerReportsPage />
    </MemoryRouter>,
    {
      list_norva_site_safety_worker_reports: { reports: [report], links: [] },
      list_norva_site_safety_permits: [],
      triage_norva_site_safety_worker_report: decided,
    },
  )
  fireEvent.click(await screen.findByRole('button', { name: /KLMNP/ }))
  const review = await screen.findByLabelText('Stop-work review')
  // The choice to stop may not be there at first, and choosing a missing option would leave the
  // select unchanged.
  await waitFor(() => expect(review.querySelector('[value="STOP"]')).toBeTruthy())
  fireEvent.change(review, { target: { value: 'STOP' } })
  fireEvent.change(screen.getByLabelText(/^Reason/), { target: { value: 'The pit is cracking' } })
  const decide = screen.getByRole('button', { name: 'Record decision' })
  // The first press brings up the warning and sends nothing; the same button pressed again sends
  // the decision once.
  fireEvent.click(decide)
  await screen.findByText('No permit is chosen: this stops no work, and nobody is told.')
  expect(decided).not.toHaveBeenCalled()
  fireEvent.click(decide)
  await waitFor(() => expect(decided).toHaveBeenCalledOnce())
})
