import { render, screen } from '@testing-library/react'
import type { ReactNode } from 'react'
import { answerRequests, keepSession } from './answering'
import { AuthProvider, useAuth } from '@/core/auth'

/** Waits for the profile, as the signed-in frame does. */
function SignedIn({ children }: { children: ReactNode }) {
  return useAuth().profile && <main>{children}</main>
}

interface Viewer {
  isOwner?: boolean
  role?: string
}

/** Shows a part of a page to the member `me` of the organisation `org`. `answers` are those of functions. */
export async function showTo(
  { isOwner = false, role = 'employee' }: Viewer,
  part: ReactNode,
  answers: Record<string, unknown>,
) {
  keepSession('me')
  const functions = Object.entries(answers).map(([name, answer]) => [
    name.startsWith('/') ? name : `/rest/v1/rpc/${name}`,
    answer,
  ])
  const asked = answerRequests({
    '/rest/v1/users': { id: 'me', organization_id: 'org', is_owner: isOwner, roles: { role_key: role } },
    ...Object.fromEntries(functions),
  })
  render(
    <AuthProvider>
      <SignedIn>{part}</SignedIn>
    </AuthProvider>,
  )
  await screen.findByRole('main')
  return asked
}
