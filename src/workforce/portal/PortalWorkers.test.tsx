/*
 * Sends a worker through the real form and checks where the page scrolls afterwards.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { PortalWorkers } from './PortalWorkers'

/**
 * The type is taken from the component's own props, and the cast allows giving just the two ids.
 */
const IDENTITY = { organizationId: 'org', contractorId: 'delta' } as Parameters<
  typeof PortalWorkers
>[0]['identity']

test('whoever has sent a worker sees the button for the next one', async () => {
  // The spy's contexts keep the element each call was made on, which is what the test compares.
  const shown = vi.spyOn(Element.prototype, 'scrollIntoView')
  render(<PortalWorkers identity={IDENTITY} workers={[]} busy={null} send={async () => true} />)
  fireEvent.click(await screen.findByRole('button', { name: 'Add a worker' }))
  fireEvent.change(screen.getByLabelText(/^Full name/), { target: { value: 'Samir Adel' } })
  fireEvent.click(screen.getByRole('button', { name: 'Send for review' }))
  // The button returns only after the awaited sending has closed the form, so the check has to be
  // repeated until then.
  await waitFor(() =>
    expect((shown.mock.contexts.at(-1) as Element | undefined)?.textContent).toBe('Add a worker'),
  )
})
