/*
 * Tries `SignedInGuard` alone: each case sets what `useAuth` answers, opens an address and
 * compares the text that is left in the end. Empty text means that the guard is still waiting.
 */
import { render, waitFor } from '@testing-library/react'
import { Suspense } from 'react'
import { MemoryRouter, Route, Routes, useLocation } from 'react-router'
import { expect, test, vi } from 'vitest'
import { useAuth, type AuthState } from '@/core/auth'
import { SignedInGuard } from './SignedInGuard'

// Replaces `useAuth` with a mock, which each case fills before it renders.
vi.mock('@/core/auth')
// A plain text in place of the frame shows that the guard has let somebody through.
vi.mock('@/shell/AppLayout', () => ({ AppLayout: () => 'the frame' }))

/**
 * Catches every redirect, since only the two guarded paths have routes of their own. A `from` in
 * the state is added, as in "/login from /people?focus=7".
 */
function Elsewhere() {
  const { pathname, state } = useLocation()
  return [pathname, state?.from].filter(Boolean).join(' from ')
}

const STAFF = { loading: false, isAuthenticated: true, identityReady: true, profile: null, portal: null }
const as = (roleKey: string, isOwner = false) => ({ ...STAFF, profile: { roleKey, isOwner } })

test.each([
  ['/people?focus=7', { ...STAFF, loading: true }, ''],
  ['/people?focus=7', { ...STAFF, isAuthenticated: false }, '/login from /people?focus=7'],
  ['/people', { ...STAFF, identityReady: false }, ''],
  ['/people', { ...STAFF, portal: { fullName: 'Yusuf' } }, '/portal'],
  ['/people', STAFF, 'the frame'],
  ['/people', { ...as('employee'), identityReady: false }, 'the frame'],
  ['/people', as('work_supervisor'), '/permits'],
  ['/people', as('work_supervisor', true), 'the frame'],
  ['/permits/library', as('work_supervisor'), 'the frame'],
])('%s: %o leads to "%s"', async (path, auth, expected) => {
  vi.mocked(useAuth).mockReturnValue(auth as AuthState)
  const { container } = render(
    <MemoryRouter initialEntries={[path]}>
      <Routes>
        <Route
          element={
            <Suspense>
              <SignedInGuard />
            </Suspense>
          }
        >
          <Route path="/people" />
          <Route path="/permits/library" />
        </Route>
        <Route path="*" element={<Elsewhere />} />
      </Routes>
    </MemoryRouter>,
  )
  // Retried until it fits, because the guard may suspend before it shows the frame.
  await waitFor(() => expect(container.textContent).toBe(expected))
})
