/*
 * Tests the menu at given paths as an owner: which sections are open, what the browser remembers
 * of the folds, and which links are lit.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react'
import { createMemoryRouter, RouterProvider } from 'react-router'
import { expect, test, vi } from 'vitest'
import { LayoutProvider } from '../appLayoutState'
import { SidebarNavigation } from './SidebarNavigation'

vi.mock('@/core/auth', () => ({ useAuth: () => ({ profile: { isOwner: true, roleKey: 'admin' } }) }))

const FOLDED_KEY = 'norva_site_safety_nav_folded'

/**
 * Mounts the menu anew at a path; what localStorage holds by then is what an earlier visit would
 * have left.
 */
function openAt(path: string, collapsed = false) {
  const sidebar = (
    <LayoutProvider>
      <SidebarNavigation collapsed={collapsed} />
    </LayoutProvider>
  )
  render(
    <RouterProvider
      router={createMemoryRouter([{ path: '*', element: sidebar }], { initialEntries: [path] })}
    />,
  )
}

const isListed = (name: string) => screen.queryByText(name) !== null

test('a section folds, stays folded at the next visit, and opens for the page it holds', () => {
  openAt('/help')
  fireEvent.click(screen.getByText('Control of work'))
  expect(isListed('Lift plans')).toBe(false)
  expect(JSON.parse(localStorage.getItem(FOLDED_KEY)!)).toEqual({ control: true })

  // Unmounts the menu but leaves localStorage alone, so the next opening stands for a later visit.
  cleanup()
  openAt('/permits')
  expect(isListed('Lift plans')).toBe(true)
  // Leaves the permits page, so nothing holds the section open any longer and the stored fold
  // counts again.
  fireEvent.click(screen.getByText('Clients'))
  expect(isListed('Lift plans')).toBe(false)
})

// Two of these are not valid JSON or not an object at all; in each case the menu must come up with
// no section folded.
test.each(['null', '7', '{"control"', '"control"'])(
  'stored nonsense (%s) leaves everything open',
  (stored) => {
    localStorage.setItem(FOLDED_KEY, stored)
    openAt('/help')
    expect(screen.getAllByRole('link')).toHaveLength(45)
  },
)

// An entry is lit for pages below it too, except where it is exact. On a site's page the project's
// own Overview therefore stays unlit, and the single Overview listed is the site's.
test.each([
  ['/permits/library', ['Permits to work', 'Permit library']],
  ['/emergency-preparedness', ['Emergency plans and drills']],
  ['/projects/p1/permits', ['Projects and sites', 'Permits to work']],
  ['/projects/p1/sites/s9', ['Projects and sites', 'Overview']],
])('on %s the lit entries are %j', (path, lit) => {
  openAt(path)
  expect(screen.getAllByRole('link', { current: 'page' }).map((link) => link.textContent)).toEqual(lit)
})

test('reduced to icons, every entry keeps its name and no heading takes room', () => {
  // Folded on purpose: among icons there is no heading to unfold a section with, so its entries
  // must show regardless.
  localStorage.setItem(FOLDED_KEY, '{"control":true}')
  openAt('/help', true)
  expect(screen.queryAllByRole('button')).toEqual([])
  expect(screen.getByRole('link', { name: 'Lift plans' }).textContent).toBe('')
})
