/*
 * Drives the whole page with one active plan and a stubbed save, because the question, the button
 * and the call behind them have to work together.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import { EmergencyPreparednessPage } from '../EmergencyPreparednessPage'

afterEach(() => vi.unstubAllGlobals())

test('a plan ends only for whoever presses once more, having read that it does not come back', async () => {
  const plan = { id: 'P', title: 'Hall 1', status: 'ACTIVE', scenarios: [], contacts: [] }
  const save = vi.fn(() => 'P')
  await showTo(
    {},
    <MemoryRouter>
      <EmergencyPreparednessPage />
    </MemoryRouter>,
    {
      list_norva_site_safety_emergency: { plans: [plan], drills: [] },
      save_norva_site_safety_emergency_plan: save,
    },
  )
  // This one element is pressed twice, so the button has to stay mounted while it asks.
  const end = await screen.findByRole('button', { name: 'Mark superseded' })
  fireEvent.click(end)
  await screen.findByText(/^This plan will no longer hold/)
  // The first press may only bring up the question.
  expect(save).not.toHaveBeenCalled()
  fireEvent.click(end)
  // The save runs asynchronously after the second press, hence the wait.
  await waitFor(() => expect(save).toHaveBeenCalledOnce())
})
