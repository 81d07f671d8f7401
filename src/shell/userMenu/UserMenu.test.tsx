/*
 * Renders the user menu for a mocked profile inside the real layout and theme providers, and opens
 * its panel before each test. The tests cover an upload that fails and is repeated, what closes
 * the panel, and the question before signing out. One button both opens and closes the panel, so
 * each press depends on the state before it.
 */
import 'fake-indexeddb/auto'
import { fireEvent, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { MemoryRouter } from 'react-router'
import { beforeEach, expect, test, vi } from 'vitest'
import { currentUserService } from '@/core/currentUserService'
import { fail, ok } from '@/core/serviceResult'
import { queuePendingCalculation } from '@/offline/offlineQueue'
import { keepSession } from '@/testing/answering'
import { LayoutProvider } from '../appLayoutState'
import { ThemeProvider } from '../theme'
import { UserMenu } from './UserMenu'

/**
 * vi.mock is moved above the imports, so the functions its factory uses have to be hoisted too.
 */
const refreshProfile = vi.hoisted(() => vi.fn<() => Promise<void>>())
const signOut = vi.hoisted(() => vi.fn<() => Promise<void>>())

vi.mock('@/core/auth', () => ({
  useAuth: () => ({
    profile: { id: 'u1', fullName: 'Sara Hassan', roleKey: 'admin' },
    refreshProfile,
    signOut,
  }),
}))

const panel = () => screen.queryByRole('dialog', { name: 'Sara Hassan' })
const press = (name: RegExp) => userEvent.click(screen.getByRole('button', { name }))

beforeEach(async () => {
  refreshProfile.mockReset()
  signOut.mockReset()
  keepSession('u1')
  render(
    <MemoryRouter>
      <ThemeProvider>
        <LayoutProvider>
          <UserMenu collapsed={false} />
        </LayoutProvider>
      </ThemeProvider>
    </MemoryRouter>,
  )
  await press(/Open user menu/)
})

test('the same picture can be picked again after a failure, whose reason stays until then', async () => {
  const upload = vi.spyOn(currentUserService, 'uploadAvatar')
  upload
    .mockResolvedValueOnce(fail('The bucket is closed today.'))
    .mockResolvedValueOnce(ok('https://pictures/1.png'))
  const picture = new File(['picture'], 'me.png', { type: 'image/png' })
  // Looks the input up for each pick, because closing the panel removes it and opening the panel
  // creates another.
  const pick = () => userEvent.upload(document.querySelector<HTMLInputElement>('input[type=file]')!, picture)

  await pick()
  // Closing unmounts the panel's content; that the reason is still there after reopening shows
  // that it is held outside.
  await press(/Open user menu/)
  expect(panel()).toBe(null)
  await press(/Open user menu/)
  expect(screen.getByRole('status').textContent).toBe('The bucket is closed today.')
  expect(refreshProfile).not.toHaveBeenCalled()

  await pick()
  expect(upload.mock.calls).toEqual([
    ['u1', picture],
    ['u1', picture],
  ])
  // Only the second upload succeeded, so the profile is refreshed once.
  expect(refreshProfile).toHaveBeenCalledOnce()
  expect(screen.queryByRole('status')).toBe(null)
})

test.each([
  ['Escape', () => fireEvent.keyDown(document.body, { key: 'Escape' }), false],
  ['a press elsewhere', () => fireEvent.mouseDown(document.body), false],
  ['a press inside', () => fireEvent.mouseDown(screen.getByText('Theme')), true],
])('after %s the panel is open: %3$s', (_, act, open) => {
  act()
  expect(panel() !== null).toBe(open)
})

test.each([
  ['', /^Some of your work has not been sent/],
  [' and without a network', /nobody can sign in.* has not been sent/],
])('whoever signs out before all their work is sent%s is asked first', async (offline, question) => {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(!offline)
  // The panel opened in beforeEach asked for the pending counts before anything was queued.
  // Closing it and opening it again mounts new content, which asks once more.
  fireEvent.keyDown(document.body, { key: 'Escape' })
  await queuePendingCalculation({
    localTaskId: 'task',
    calculatorKey: 'excavation',
    calculatorVersion: '1.0.0',
    inputs: {},
    outputs: {},
  })
  await press(/Open user menu/)
  await press(/Sign out/)
  expect(screen.getByRole('alert').textContent).toMatch(question)
  expect(signOut).not.toHaveBeenCalled()
  // The first press only asks; the second goes through although the work is still unsent.
  await press(/Sign out/)
  expect(signOut).toHaveBeenCalledOnce()
})
