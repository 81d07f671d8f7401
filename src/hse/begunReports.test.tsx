/*
 * Tests that a begun incident or observation report survives its page, that the incident keeps its
 * time, and that the classification can be read before sending. Loading a page again unmounts it
 * but leaves sessionStorage alone, which is emptied before each test so that no draft leaks into
 * the next.
 */
import { cleanup, fireEvent, screen } from '@testing-library/react'
import type { ComponentType } from 'react'
import { MemoryRouter } from 'react-router'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import { IncidentsPage } from './IncidentsPage'
import { ObservationsPage } from './ObservationsPage'

beforeEach(() => sessionStorage.clear())
afterEach(() => vi.unstubAllGlobals())

/** As a phone does that has put the page away. */
async function load(Page: ComponentType) {
  // Unmounting discards the component state, so a draft can come back just from outside the page.
  // Without it two copies would be mounted and the single-element queries would fail.
  cleanup()
  await showTo(
    {},
    <MemoryRouter>
      <Page />
    </MemoryRouter>,
    { '/rest/v1/safety_incidents': [] },
  )
}

test.each([
  ['incident', IncidentsPage, 'Report an incident', /What happened/],
  ['observation', ObservationsPage, 'Report an observation', /What did you observe/],
])('an %s that was not sent is not gone with its page', async (_, Page, add, label) => {
  await load(Page)
  fireEvent.click(await screen.findByRole('button', { name: add }))
  fireEvent.change(screen.getByLabelText(label), { target: { value: 'He fell' } })
  // Nothing is clicked after this load, so the form has to reopen by itself.
  await load(Page)
  expect(screen.getByLabelText<HTMLTextAreaElement>(label).value).toBe('He fell')
  fireEvent.click(screen.getByRole('button', { name: 'Cancel' }))
  await load(Page)
  expect(screen.queryByLabelText(label)).toBe(null)
})

test('an accident does not move to the moment at which its report goes on', async () => {
  // Faking Date alone leaves the timers real, which the `findBy` queries need for waiting. The
  // report begins at 10:20 and is reloaded at 16:00, and must still say 10:20.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2030-05-06T10:20:00') })
  await load(IncidentsPage)
  fireEvent.click(await screen.findByRole('button', { name: 'Report an incident' }))
  fireEvent.change(screen.getByLabelText(/What happened/), { target: { value: 'He fell' } })
  vi.setSystemTime(new Date('2030-05-06T16:00:00'))
  await load(IncidentsPage)
  expect(screen.getByLabelText<HTMLInputElement>(/Time of the incident/).value).toBe('2030-05-06T10:20')
  vi.useRealTimers()
})

test('whoever tells only what happened reads what it counts as before sending it', async () => {
  await load(IncidentsPage)
  fireEvent.click(await screen.findByRole('button', { name: 'Report an incident' }))
  const counted = screen.getByText('Near miss', { selector: 'bdi' })
  const submit = screen.getByRole('button', { name: 'Submit report' })
  // FOLLOWING means that the button comes after the classification in the document.
  expect(counted.compareDocumentPosition(submit)).toBe(Node.DOCUMENT_POSITION_FOLLOWING)
  fireEvent.change(screen.getByLabelText('Classification'), { target: { value: 'LOST_TIME' } })
  expect(counted.textContent).toBe('Lost time injury (LTI)')
})
