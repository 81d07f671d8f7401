/*
 * Shows the page against handlers that stand in for the server, and checks a note's way there and
 * back as well as the tiles while nothing has loaded.
 */
import { fireEvent, screen } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import { CorrectiveActionsPage } from './CorrectiveActionsPage'

afterEach(() => vi.unstubAllGlobals())

test('what somebody wrote when they sent an action back can be read below it', async () => {
  // Both are changed by the handler for the status below, so later reads answer with the new
  // state. The list hands out a copy, so that a reload brings a new object.
  const action = { id: 'a1', title: 'Paint the radius', status: 'DONE', priority: 'HIGH', seen: {} }
  const events: object[] = []
  await showTo(
    { role: 'supervisor' },
    <MemoryRouter initialEntries={['/corrective-actions?focus=a1']}>
      <CorrectiveActionsPage />
    </MemoryRouter>,
    {
      '/rest/v1/safety_corrective_actions': () => [{ ...action }],
      list_norva_site_safety_record_events: () => events,
      update_norva_site_safety_corrective_action_status: ({
        body,
      }: {
        body: { p_status: string; p_note: string }
      }) => {
        action.status = body.p_status
        // The note is kept as an event, so the page can show it once it reads the events after the
        // change.
        events.push({ action: 'STATUS_CHANGED', toStatus: body.p_status, note: body.p_note })
        return { success: true }
      },
    },
  )
  fireEvent.change(await screen.findByLabelText('Verification note'), {
    target: { value: 'One side is missing' },
  })
  fireEvent.click(screen.getByRole('button', { name: 'Start' }))
  expect(await screen.findByText('One side is missing')).toBeTruthy()
})

test('before the actions have come, none is said to be overdue or not', async () => {
  // The promise stays pending, which holds the page in its loading state; a 0 on the tile would
  // already be a claim.
  await showTo(
    {},
    <MemoryRouter>
      <CorrectiveActionsPage />
    </MemoryRouter>,
    { '/rest/v1/safety_corrective_actions': () => new Promise(() => {}) },
  )
  expect(screen.getByRole('button', { name: /Overdue/ }).textContent).toBe('—Overdue')
})
