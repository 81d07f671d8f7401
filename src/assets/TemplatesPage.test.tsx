/*
 * Drives the template pages through what a user sees, with canned answers for each backend path.
 * One test switches between two opened checklists; the other writes a new one, from the choice of
 * type to the request that saves it.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import { NewTemplatePage } from './NewTemplatePage'
import { TemplatesPage } from './TemplatesPage'

// Globals stubbed in one test would otherwise still be in place for the next.
afterEach(() => vi.unstubAllGlobals())

/**
 * The name doubles as the id, so two templates with different names also get different row ids and
 * card keys.
 */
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
  // The first heading must be gone, which shows that the second card replaced the first and was
  // not added to it.
  expect(screen.queryByRole('heading', { name: 'Cranes · v1' })).toBeNull()
})

/**
 * Waits for the field to appear, since the form is rendered only after the page has loaded its
 * types.
 */
const type = async (label: RegExp, value: string) =>
  fireEvent.change(await screen.findByLabelText(label), { target: { value } })

test('a new checklist replaces a longer one once its writer knows how many items that has', async () => {
  const asked = await showTo(
    {},
    <MemoryRouter initialEntries={['/assets/templates/new']}>
      <NewTemplatePage />
    </MemoryRouter>,
    {
      '/rest/v1/safety_inspection_templates': [template('Cranes')],
      '/rest/v1/safety_asset_types': [{ id: 'crane', name: 'Mobile crane' }],
      '/rest/v1/safety_inspection_template_items': [{ id: 'hook' }, { id: 'brake' }],
    },
  )
  await type(/^Asset type/, 'crane')
  await type(/^1. Item \(English/, 'Life ring in the cab')
  await type(/^Impact if failed/, 'ASSET_USE_BLOCKING')
  expect(screen.queryByText(/only recorded/)).toBeNull()
  await type(/^Answer type/, 'DATE')
  // The impact is unchanged, but an answer of type DATE cannot fail. blockingOf draws the same
  // line: ASSET_USE_BLOCKING with DATE gives onlyRecorded.
  screen.getByText(/only recorded/)
  const save = screen.getByRole('button', { name: 'Save template' })
  // Without a name nothing is saved, however early the press.
  await vi.waitFor(() => {
    // Pressed again on each retry until the notice appears. Its 2 comes from the canned items hook
    // and brake, its 1 from the single item typed above.
    fireEvent.click(save)
    screen.getByText(/inspected now: 2\. In this template: 1\./)
  })
  await type(/^Template name \(English/, 'Life rings')
  fireEvent.click(save)
  // The request goes out some time after the press, so the list of asked paths is checked
  // repeatedly.
  await waitFor(() => expect(asked).toContain('/rest/v1/rpc/create_norva_site_safety_inspection_template'))
})
