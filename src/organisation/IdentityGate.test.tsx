import { render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, expect, test, vi } from 'vitest'
import { answerRequests, keepSession, sessionOf, unreached } from '@/testing/answering'
import { AuthProvider, useAuth } from '@/core/auth'
import { authService } from '@/core/authService'
import { IdentityGate } from './IdentityGate'
// At hand, so that no test waits for it.
import './identityGate/RegisterSignature'
import { useMyIdentity } from './useMyIdentity'

const IDENTITY = '/rest/v1/rpc/get_my_norva_site_safety_identity'
const REGISTER = '/rest/v1/rpc/register_norva_site_safety_signature'

function Screen() {
  const { profile } = useAuth()
  const { identity, loaded } = useMyIdentity()
  const number = loaded && (identity?.personNumber ?? 'unknown')
  return <p>{[profile?.fullName, number].filter(Boolean).join(' ')}</p>
}

function open(answers: Record<string, unknown>) {
  keepSession('sara')
  const asked = answerRequests({
    '/rest/v1/users': { id: 'u1', organization_id: 'o1', full_name: 'Sara' },
    ...answers,
  })
  render(
    <AuthProvider>
      <Screen />
      <IdentityGate />
    </AuthProvider>,
  )
  return asked
}

afterEach(() => {
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

const without = { personNumber: 'P-0001', signature: null }
const signed = { personNumber: 'P-0001', signature: { version: 1 } }
const pictureOf = (type: string, size: number) => new File([new Uint8Array(size)], 'me', { type })

test.each([
  ['is registered', signed, 'Sara P-0001'],
  ['cannot be asked for, as in a dead spot', unreached, 'Sara unknown'],
])('lets people work whose signature %s', async (_, identity, shown) => {
  open({ [IDENTITY]: identity })
  await screen.findByText(shown)
  expect(screen.queryByRole('dialog')).toBeNull()
})

test('holds back whoever has no signature until one is registered', async () => {
  let identity: unknown = without
  let sent: unknown
  vi.spyOn(crypto, 'randomUUID').mockReturnValue('a-b-c-d-e')
  const path = 'o1/SIGNATURE_CREDENTIAL/u1/a-b-c-d-e.jpg'
  const storing = `/storage/v1/object/task-evidence/${path}`
  const asked = open({
    [IDENTITY]: () => identity,
    [storing]: { Id: '1', Key: path },
    [REGISTER]: ({ body }: { body: unknown }) => {
      sent = body
      identity = signed
    },
  })
  const gate = await screen.findByRole('dialog', { name: 'Register your approved signature' })
  const user = userEvent.setup({ applyAccept: false })
  const save = async (refusal: string) => {
    await user.click(screen.getByRole('button', { name: 'Save my signature' }))
    await screen.findByRole('alertdialog')
    expect(screen.getByRole('alertdialog').textContent).toContain(refusal)
    await user.click(screen.getByRole('button', { name: 'OK' }))
  }
  const choose = (file: File) => user.upload(gate.querySelector<HTMLElement>('[name=signatureFile]')!, file)

  await save('A signature is required.')
  await choose(pictureOf('image/gif', 10))
  await save('The image must be PNG or JPEG and no larger than 1 MB.')
  await choose(pictureOf('image/png', 1024 * 1024 + 1))
  await save('The image must be PNG or JPEG and no larger than 1 MB.')
  await choose(pictureOf('image/jpeg', 1024 * 1024))
  await save('Confirm that this is your signature.')
  expect(asked).not.toContain(storing)

  await user.click(screen.getByRole('checkbox'))
  await user.click(screen.getByRole('button', { name: 'Save my signature' }))
  await waitFor(() => expect(gate.isConnected).toBe(false))
  expect(sent).toEqual({ p_path: path, p_confirmed: true })
})

test('the next person on the device does not inherit the identity of the last', async () => {
  const people: Record<string, unknown> = { '/rest/v1/users': { id: 'u1', full_name: 'Sara' } }
  let answerSara: (identity: unknown) => void
  const late = new Promise((resolve) => (answerSara = resolve))
  const identities = [late, { personNumber: 'P-0002', signature: { version: 1 } }]
  open({
    '/rest/v1/users': () => people['/rest/v1/users'],
    [IDENTITY]: () => identities.shift(),
    '/auth/v1/token': () => sessionOf('omar'),
  })
  await screen.findByText('Sara')
  people['/rest/v1/users'] = { id: 'u2', full_name: 'Omar' }
  await authService.signIn('omar@demo.example', 'a password')
  await screen.findByText('Omar P-0002')
  answerSara!(without)
  await new Promise((resolve) => setTimeout(resolve, 30))
  expect(screen.queryByRole('dialog')).toBeNull()
  screen.getByText('Omar P-0002')
})
