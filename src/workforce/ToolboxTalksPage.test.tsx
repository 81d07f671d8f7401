/*
 * Checks that names typed for a toolbox talk are still there after the page has been taken down
 * and drawn again.
 */
import { cleanup, fireEvent, screen } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import { ToolboxTalksPage } from './ToolboxTalksPage'

// Puts back whatever globals were stubbed, so that nothing carries over into a later test.
afterEach(() => vi.unstubAllGlobals())

/** As after a reload: the talk with the way to record names. */
const showNames = async () => {
  // Unmounting throws away the state held in components, so text that comes back must have been
  // kept elsewhere.
  cleanup()
  await showTo(
    {},
    <MemoryRouter initialEntries={['/toolbox-talks?focus=t1']}>
      <ToolboxTalksPage />
    </MemoryRouter>,
    {
      '/rest/v1/safety_toolbox_talks': [
        {
          id: 't1',
          topic: 'Slings',
          status: 'OPEN',
          conductedAt: '2030-01-02T08:00:00Z',
          createdAt: '2030-01-02T08:00:00Z',
          attendance: [],
        },
      ],
    },
  )
  fireEvent.click(await screen.findByRole('button', { name: 'By name' }))
  return screen.getByRole<HTMLTextAreaElement>('textbox', { name: 'Attendance by names' })
}

test('names that were typed for a talk outlive a reload', async () => {
  fireEvent.change(await showNames(), { target: { value: 'Hany Rizk\nAdel Samy' } })
  // This second call draws a new page and a new text box; the old element is not read again.
  expect((await showNames()).value).toBe('Hany Rizk\nAdel Samy')
})
