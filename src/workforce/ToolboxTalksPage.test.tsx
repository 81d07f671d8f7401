import { cleanup, fireEvent, screen } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import { ToolboxTalksPage } from './ToolboxTalksPage'

afterEach(() => vi.unstubAllGlobals())

test('names that were typed for a talk outlive a reload', async () => {
  const show = async () => {
    cleanup()
    await showTo(
      {},
      <MemoryRouter initialEntries={['/toolbox-talks?focus=t1']}>
        <ToolboxTalksPage />
      </MemoryRouter>,
      {
        '/rest/v1/safety_toolbox_talks': [
          { id: 't1', topic: 'Slings', status: 'OPEN', conductedAt: '2030-01-02T08:00:00Z', attendance: [] },
        ],
      },
    )
    fireEvent.click(await screen.findByRole('button', { name: 'By name' }))
    return screen.getByRole<HTMLTextAreaElement>('textbox', { name: 'Attendance by names' })
  }
  fireEvent.change(await show(), { target: { value: 'Hany Rizk\nAdel Samy' } })
  expect((await show()).value).toBe('Hany Rizk\nAdel Samy')
})
