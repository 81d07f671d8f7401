/*
 * Renders the blockers against a stubbed translation reply and checks that the machine's name is
 * put into English while the worker's stays as written.
 */
import { screen } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import { Blockers } from './Blockers'

afterEach(() => vi.unstubAllGlobals())

test('what stands in a permit’s way names a machine in the reader’s language, and a worker by their name', async () => {
  const blockers = [
    { code: 'WORKER_NOT_COMPETENT', name: 'هاني صبري' },
    { code: 'ASSET_NOT_AVAILABLE', name: 'رافعة · CR-1', status: 'BLOCKED' },
  ]
  // The reply offers a translation for the worker too, so a name translated by mistake would read
  // Happy Patient.
  await showTo(
    {},
    <MemoryRouter>
      <Blockers title="" blockers={blockers} wayTo={() => undefined} />
    </MemoryRouter>,
    {
      '/functions/v1/translate-texts': {
        data: { translations: { رافعة: 'Crane', 'هاني صبري': 'Happy Patient' } },
      },
    },
  )
  // Waiting for Crane lets the translation arrive before the worker's name is checked.
  await screen.findByText(/Crane · CR-1/)
  expect(screen.getByText(/هاني صبري/)).toBeTruthy()
})
