import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { MemoryRouter, Route, Routes, useLocation } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { answerRequests, sessionOf } from '@/testing/answering'
import { AuthProvider } from '@/core/auth'
import { LoginPage } from './LoginPage'

function Elsewhere() {
  const { pathname, search } = useLocation()
  return <p>{`now at ${pathname}${search}`}</p>
}

afterEach(() => vi.unstubAllGlobals())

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
  render(
    <MemoryRouter initialEntries={[{ pathname: '/login', state: { from } }]}>
      <AuthProvider>
        <Routes>
          <Route path="/login" element={<LoginPage />} />
          <Route path="*" element={<Elsewhere />} />
        </Routes>
      </AuthProvider>
    </MemoryRouter>,
  )

  await userEvent.type(screen.getByLabelText(/^Email/), ' sara@demo.example ')
  await userEvent.type(screen.getByLabelText(/^Password/), ' blanks count {Enter}')
  await screen.findByText(`now at ${target}`)
  expect(sent).toMatchObject({ email: 'sara@demo.example', password: ' blanks count ' })
})
