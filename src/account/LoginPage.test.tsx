/*
 * Tests the login page inside a router and the real `AuthProvider`, with the backend's answers
 * replaced. One test follows where a sign-in leads and what it sends, the other an emergency call
 * that nobody has received.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { MemoryRouter, Route, Routes, useLocation } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { answerRequests, keepSession, sessionOf, unreached } from '@/testing/answering'
import { AuthProvider } from '@/core/auth'
import { emergencyCalls } from '@/site/emergencyCalls'
import { LoginPage } from './LoginPage'

/**
 * Prints the address that the router has reached, so that a redirect can be read from the page.
 */
function Elsewhere() {
  const { pathname, search } = useLocation()
  return <p>{`now at ${pathname}${search}`}</p>
}

/**
 * `from` takes the place of what a page leaves in the router's state when it sends somebody to
 * sign in.
 */
const signInPage = (from?: string) => (
  <MemoryRouter initialEntries={[{ pathname: '/login', state: { from } }]}>
    <AuthProvider>
      <Routes>
        <Route path="/login" element={<LoginPage />} />
        <Route path="*" element={<Elsewhere />} />
      </Routes>
    </AuthProvider>
  </MemoryRouter>
)

afterEach(() => {
  vi.unstubAllGlobals()
  localStorage.clear()
})

// The second address starts with a slash, too, but a browser reads '//' as the start of another
// host.
test.each([
  ['/permits?focus=7', '/permits?focus=7'],
  ['//elsewhere.example', '/dashboard'],
  ['https://elsewhere.example', '/dashboard'],
  [undefined, '/dashboard'],
])('whoever came from %s signs in and reaches %s', async (from, target) => {
  let sent: unknown
  answerRequests({
    '/auth/v1/token': ({ body }: { body: unknown }) => {
      sent = body
      return sessionOf('account')
    },
  })
  render(signInPage(from))

  await userEvent.type(screen.getByLabelText(/^Email/), ' sara@demo.example ')
  // Blanks belong to the password and must arrive as typed, while those around the email are cut
  // off.
  await userEvent.type(screen.getByLabelText(/^Password/), ' blanks count {Enter}')
  await screen.findByText(`now at ${target}`)
  expect(sent).toMatchObject({ email: 'sara@demo.example', password: ' blanks count ' })
})

test('whoever signs out before their emergency report has arrived reads that nobody has heard it', async () => {
  keepSession('Sara')
  answerRequests({ '/rest/v1/rpc/report_norva_site_safety_emergency': unreached })
  void emergencyCalls.call('Fire in hall 4')
  // Removes the stored session, as signing out would; the call must still be shown to whoever
  // opens the login page next.
  localStorage.clear()
  render(signInPage())
  await screen.findByText(/Nobody has heard your call/)
})
