import { fireEvent, render, screen } from '@testing-library/react'
import { MemoryRouter, useLocation } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { useFocusedRecord } from '@/core/useFocusedRecord'
import { answerRequests, keepSession } from '@/testing/answering'
import { NotificationsMenu } from './NotificationsMenu'

afterEach(() => vi.unstubAllGlobals())

function Opened() {
  return <output>{[useLocation().pathname, useFocusedRecord()].join(' ')}</output>
}

test.each([
  ['safety_incidents', '/incidents i1'],
  ['safety_observations', '/observations i1'],
])('a notification about %s opens the record itself: %s', async (concerns, opened) => {
  answerRequests({
    '/rest/v1/notifications': [
      {
        id: 'n1',
        title: 'It happened',
        related_entity_type: concerns,
        related_entity_id: 'i1',
        created_at: '2030-01-01T00:00:00Z',
      },
    ],
  })
  render(
    <MemoryRouter>
      <NotificationsMenu />
      <Opened />
    </MemoryRouter>,
  )
  fireEvent.click(screen.getByRole('button'))
  fireEvent.click(await screen.findByRole('button', { name: /It happened/ }))
  expect(screen.getByRole('status').textContent).toBe(opened)
})

test('a notification names a certificate in the reader’s language, and a person by their name', async () => {
  keepSession('Sara')
  answerRequests({
    '/functions/v1/translate-texts': {
      data: { translations: { 'لحام أنابيب': 'Pipe welding', 'هاني صبري': 'Happy Patient' } },
    },
    '/rest/v1/notifications': [
      {
        id: 'n1',
        type: 'WORKER_CREDENTIAL_EXPIRED',
        data: { subject: 'هاني صبري', credential: 'لحام أنابيب', dueDate: '2030-01-01' },
        created_at: '2030-01-01T00:00:00Z',
      },
    ],
  })
  render(<NotificationsMenu />, { wrapper: MemoryRouter })
  fireEvent.click(screen.getByRole('button'))
  await screen.findByText(/هاني صبري.* - .*Pipe welding.* expired/)
})
