/*
 * Tests the sidebar as a drawer, opened from the mobile header before each test. They check that
 * the focus stays inside while it is open, and that each way of closing it gives the focus back to
 * the button that opened it.
 */
import { fireEvent, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { createMemoryRouter, RouterProvider } from 'react-router'
import { beforeEach, expect, test, vi } from 'vitest'
import { LayoutProvider } from '../appLayoutState'
import { MobileHeader } from '../header/MobileHeader'
import { Sidebar } from './Sidebar'

vi.mock('@/core/auth', () => ({ useAuth: () => ({ profile: null }) }))

/**
 * The sidebar has the dialog role only while the drawer is open, so null here means closed.
 */
const drawer = () => screen.queryByRole('dialog', { name: 'Main navigation' })

beforeEach(async () => {
  // Left from a wide window; a drawer has room for the labels all the same.
  localStorage.setItem('norva_site_safety_sidebar_collapsed', 'true')
  const frame = (
    <LayoutProvider>
      <MobileHeader tools={null} />
      <Sidebar />
    </LayoutProvider>
  )
  // One route takes every path, so the frame stays mounted when a link is followed and the drawer
  // cannot close merely by being drawn anew.
  const router = createMemoryRouter([{ path: '*', element: frame }], { initialEntries: ['/help'] })
  render(<RouterProvider router={router} />)
  await userEvent.click(screen.getByRole('button', { name: 'Toggle sidebar' }))
})

test('the open drawer keeps the focus, going round', async () => {
  const user = userEvent.setup()
  expect(document.activeElement).toBe(drawer())
  // The focus starts on the drawer itself; going back from there must land on its last control,
  // and one step on from that on its first.
  await user.tab({ shift: true })
  expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Open user menu' }))
  await user.tab()
  expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Close sidebar' }))
})

// The last case stays on /help, so no change of path can close the drawer: the click on the link
// has to.
test.each([
  ['Escape', () => fireEvent.keyDown(document.body, { key: 'Escape' })],
  ['its own button', () => fireEvent.click(screen.getByRole('button', { name: 'Close sidebar' }))],
  ['a press beside it', () => fireEvent.click(drawer()!.previousElementSibling!)],
  ['moving to another page', () => fireEvent.click(screen.getByRole('link', { name: 'About and updates' }))],
  ['choosing the page that is open', () => fireEvent.click(screen.getByText('Help', { selector: 'a *' }))],
])('%s closes the drawer', (_, close) => {
  close()
  expect(drawer()).toBe(null)
  expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Toggle sidebar' }))
})
