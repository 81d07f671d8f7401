import { fireEvent, screen } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import { TemplatesPage } from './TemplatesPage'

afterEach(() => vi.unstubAllGlobals())

const template = (name: string) => ({ id: name, name, nameAr: name, version: 1, status: 'ACTIVE' })

test('one checklist after the other can be opened', async () => {
  await showTo(
    {},
    <MemoryRouter>
      <TemplatesPage />
    </MemoryRouter>,
    {
      '/rest/v1/safety_inspection_templates': [template('Cranes'), template('Slings')],
      '/rest/v1/safety_asset_types': [],
      '/rest/v1/safety_inspection_template_items': [],
    },
  )
  fireEvent.click(await screen.findByText('Cranes'))
  await screen.findByRole('heading', { name: 'Cranes · v1' })
  fireEvent.click(screen.getByText('Slings'))
  await screen.findByRole('heading', { name: 'Slings · v1' })
  expect(screen.queryByRole('heading', { name: 'Cranes · v1' })).toBeNull()
})
