/*
 * Renders EmergencyPage with prepared answers for each backend path and checks two cases: reports
 * that cannot be read, and a session that has ended.
 */
import { screen, waitFor } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { unreached } from '@/testing/answering'
import { showTo } from '@/testing/showTo'
import { EmergencyPage } from './EmergencyPage'

afterEach(() => vi.unstubAllGlobals())

test('emergencies that could not be read are not said to be none, and nothing covers the report', async () => {
  await showTo(
    {},
    <MemoryRouter>
      <EmergencyPage />
    </MemoryRouter>,
    { '/rest/v1/safety_emergency_reports': unreached },
  )
  await screen.findByText(/could not be reached/)
  // Without a loaded value the page puts its failure message in place of the table, so the text
  // for an empty list must not appear.
  expect(screen.queryByText('No emergencies reported.')).toBeNull()
  expect(screen.queryByRole('alertdialog')).toBeNull()
})

test('whoever opens them after their session has ended elsewhere has to sign in first', async () => {
  // The first request for users takes this profile out of the list, and later ones get an empty
  // answer, as after a session has ended.
  const known = [{ id: 'me', organization_id: 'org', is_owner: false, roles: { role_key: 'employee' } }]
  await showTo(
    {},
    <MemoryRouter>
      <EmergencyPage />
    </MemoryRouter>,
    {
      '/rest/v1/users': () => known.shift() ?? [],
      '/rest/v1/safety_emergency_reports': [],
      '/auth/v1/user': Response.json({ error_code: 'session_not_found' }, { status: 403 }),
    },
  )
  await waitFor(() => expect(screen.queryByRole('main')).toBeNull())
})
