/*
 * Opens pages against answers given by the test, types into a form, cancels and opens the form
 * again. The first test settles, page by page, whether a cancelled entry survives. The second
 * follows an action that was created but whose details did not arrive, and checks that the next
 * entry gets a record of its own.
 */
import { fireEvent, screen } from '@testing-library/react'
import type { ComponentType } from 'react'
import { MemoryRouter } from 'react-router'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { CorrectiveActionsPage } from '@/hse/CorrectiveActionsPage'
import { IncidentsPage } from '@/hse/IncidentsPage'
import { ObservationsPage } from '@/hse/ObservationsPage'
import { ClientsPage } from '@/organisation/ClientsPage'
import { MediaCenterPage } from '@/organisation/MediaCenterPage'
import { MethodStatementListPage } from '@/planning/MethodStatementListPage'
import { unreached } from '@/testing/answering'
import { showTo } from '@/testing/showTo'
import { PpeRegisterPage } from '@/workforce/PpeRegisterPage'

// What one test leaves in the session storage could otherwise reach the forms of the next.
beforeEach(() => sessionStorage.clear())
afterEach(() => vi.unstubAllGlobals())

test.each<['keeps' | 'forgets', string, ComponentType, string, RegExp]>([
  ['keeps', 'incident', IncidentsPage, 'Report an incident', /^What happened/],
  ['keeps', 'method statement', MethodStatementListPage, 'New method statement', /^Title of the work/],
  ['keeps', 'corrective action', CorrectiveActionsPage, 'New corrective action', /^Corrective action/],
  ['keeps', 'issue of equipment', PpeRegisterPage, 'Issue PPE to a worker', /^Size/],
  ['keeps', 'item of the media center', MediaCenterPage, 'Add', /^Title/],
  ['forgets', 'observation', ObservationsPage, 'Report an observation', /^What did you observe/],
  ['forgets', 'client', ClientsPage, 'Add client', /^Notes/],
])('"Cancel" %s what was typed for a new %s', async (manner, _, Page, add, label) => {
  await showTo(
    { isOwner: true },
    <MemoryRouter>
      <Page />
    </MemoryRouter>,
    { '/rest/v1/safety_incidents': [] },
  )
  // Awaited because the list may still be loading when the form is first opened.
  const open = async () => fireEvent.click(await screen.findByRole('button', { name: add }))
  await open()
  fireEvent.change(screen.getByLabelText(label), { target: { value: 'Quay' } })
  fireEvent.click(screen.getByRole('button', { name: 'Cancel' }))
  await open()
  // The field is looked up anew, since the form was opened again: 'keeps' expects 'Quay' and
  // 'forgets' an empty field.
  expect(screen.getByLabelText<HTMLInputElement>(label).value).toBe(manner === 'keeps' ? 'Quay' : '')
})

test('what is entered after "Cancel" is not written over an action that was half saved before', async () => {
  const made = ['first', 'second']
  const completed: unknown[] = []
  await showTo(
    { isOwner: true },
    <MemoryRouter>
      <CorrectiveActionsPage />
    </MemoryRouter>,
    {
      // Each creation takes the next id: 'first', then 'second'.
      create_norva_site_safety_corrective_action: () => ({ correctiveActionId: made.shift() }),
      update_norva_site_safety_corrective_action_details: ({ body }: { body: { p_id: string } }) => {
        completed.push(body.p_id)
        // The id is noted before the answer is chosen, so the length is 1 at the first call, which
        // fails, and 2 at the second, which succeeds.
        return completed.length === 1 ? unreached : { success: true }
      },
    },
  )
  for (const title of ['Cover the hole', 'Lock the gate']) {
    fireEvent.click(await screen.findByRole('button', { name: 'New corrective action' }))
    fireEvent.change(screen.getByLabelText(/^Corrective action/), { target: { value: title } })
    fireEvent.click(screen.getByRole('button', { name: 'Create corrective action' }))
    if (title === 'Cover the hole') {
      // The failure must show before the form is cancelled: by then 'first' exists without its
      // details.
      await screen.findAllByText(/could not be reached/)
      fireEvent.click(screen.getByRole('button', { name: 'Cancel' }))
    }
  }
  // Had the second entry gone on with the record of the first, this would read 'first' twice. The
  // last save is not awaited above, hence the polling.
  await expect.poll(() => completed).toEqual(['first', 'second'])
})
