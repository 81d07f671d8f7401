/*
 * Tests the password reset page with the two kinds of link it accepts: one that carries a session
 * in its fragment, and one that carries a `token_hash` to be redeemed later. Requests are answered
 * by handlers that note what was sent, so that a test can show what did not reach the backend. The
 * page reads the real address and local storage, which is why it runs in a `BrowserRouter`.
 */
import { render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { BrowserRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { answerRequests, keepSession, unreached } from '@/testing/answering'
import { SESSION_KEY } from '@/core/backendClient'
import { ResetPasswordPage } from './ResetPasswordPage'

const ACCOUNT = '/auth/v1/user'
/**
 * Base64 without its padding, as in the parts of a JWT.
 */
const part = (content: object) => btoa(JSON.stringify(content)).replaceAll('=', '')
/**
 * Has the shape of a JWT that ends in an hour. Header and signature are empty objects, as nothing
 * here checks them.
 */
const TOKEN = `${part({})}.${part({ exp: Math.round(Date.now() / 1000) + 3600 })}.${part({})}`
const LINK = `#access_token=${TOKEN}&refresh_token=r&type=recovery`

/**
 * The address is set before rendering, so that the page finds the fragment as if the link had just
 * been opened.
 */
function open(fragment: string) {
  window.history.replaceState(null, '', `/reset-password${fragment}`)
  render(<ResetPasswordPage />, { wrapper: BrowserRouter })
}

async function choose(password: string, repeated: string) {
  for (const [label, text] of [
    ['New password', password],
    ['Confirm new password', repeated],
  ] as const) {
    // The label is matched from its start, so 'New password' does not also find 'Confirm new
    // password'. The field is cleared because a test may fill in the same form several times.
    const field = screen.getByLabelText(new RegExp(`^${label}`))
    await userEvent.clear(field)
    await userEvent.type(field, text)
  }
  await userEvent.click(screen.getByRole('button', { name: 'Reset password' }))
}

afterEach(() => vi.unstubAllGlobals())

test('stores nothing that was mistyped, and nothing for somebody who has signed in since', async () => {
  const stored: unknown[] = []
  answerRequests({
    [ACCOUNT]: ({ body }: { body: unknown }) => {
      // Requests without a body only ask whose account it is; one with a body would store a
      // password.
      if (body) stored.push(body)
      return { id: 'whose link it is' }
    },
  })
  open(LINK)
  await waitFor(() => expect(screen.getByLabelText(/^New password/)).toHaveProperty('disabled', false))
  // The tokens must be gone from the address, where they could be read or copied later.
  expect(window.location.hash).toBe('')

  await choose('long enough 1', 'long enough 2')
  await screen.findAllByText('Passwords do not match.')
  await userEvent.keyboard('{Escape}')

  const session = JSON.parse(localStorage.getItem(SESSION_KEY)!)
  // Puts another user into the stored session, as a sign-in in another tab would. The passwords
  // match this time, so only that change can hold the page back.
  localStorage.setItem(SESSION_KEY, JSON.stringify({ ...session, user: { id: 'somebody else' } }))
  await choose('long enough 1', 'long enough 1')
  await screen.findAllByText('Unable to reset this password.')
  expect(stored).toEqual([])
})

test('a mailed link is redeemed with the new password alone, and kept while nobody answers', async () => {
  const redeemed: unknown[] = []
  // Changed between attempts: at first nobody answers, later the backend refuses the link.
  let answer: unknown = unreached
  answerRequests({
    '/auth/v1/verify': ({ body }: { body: { token_hash: string } }) => {
      redeemed.push(body.token_hash)
      return answer
    },
  })
  // Somebody else asked for the mail, with an address that holds a link of their own.
  open('#token_hash=theirs#token_hash=mine')
  await waitFor(() => expect(screen.getByLabelText(/^New password/)).toHaveProperty('disabled', false))
  expect(window.location.hash).toBe('')
  await choose('long enough 1', 'long enough 2')
  await screen.findAllByText('Passwords do not match.')
  await userEvent.keyboard('{Escape}')
  // Neither opening the link nor a mistyped password may use it up, since it is redeemed together
  // with the new password.
  expect(redeemed).toEqual([])

  await choose('long enough 1', 'long enough 1')
  await screen.findAllByText('Unable to reset this password.')
  await userEvent.keyboard('{Escape}')
  answer = Response.json({ error_code: 'otp_expired' }, { status: 403 })
  await choose('long enough 1', 'long enough 1')
  await screen.findByRole('button', { name: 'Request a new link' })
  // The unanswered attempt kept the link, so the same one is sent again. Only the refusal as
  // expired ends it and offers a new one.
  expect(redeemed).toEqual(['mine', 'mine'])
})

// Each row names who is signed in when the password is sent, and which links may be redeemed then.
// Only a different person, Omar, stops it; Sara herself or nobody does not.
test.each([
  ['whoever has signed in since', 'Omar', []],
  ['whoever was signed in before', 'Sara', ['link']],
  ['nobody who is signed in any more', undefined, ['link']],
])('a mailed link that Sara has opened is left to %s', async (_, next, expected) => {
  const redeemed: unknown[] = []
  answerRequests({
    '/auth/v1/verify': ({ body }: { body: { token_hash: string } }) => {
      redeemed.push(body.token_hash)
      return unreached
    },
  })
  keepSession('Sara')
  open('#token_hash=link')
  await waitFor(() => expect(screen.getByLabelText(/^New password/)).toHaveProperty('disabled', false))
  // The form is open by now, so the session changes between opening the link and sending the
  // password.
  localStorage.clear()
  if (next) keepSession(next)
  await choose('long enough 1', 'long enough 1')
  await screen.findAllByText('Unable to reset this password.')
  expect(redeemed).toEqual(expected)
  // Nobody is left with a form that refuses every password.
  expect(screen.queryAllByRole('button', { name: 'Request a new link' })).toHaveLength(1 - expected.length)
})

test.each([
  ['no link', ''],
  ['an expired link', '#error=access_denied&error_code=otp_expired'],
  ['a link that the backend refuses', LINK],
])('%s opens no form', async (_, fragment) => {
  // Matters for the last row: its token looks valid, so only the backend's refusal can show that
  // it is not.
  answerRequests({ [ACCOUNT]: Response.json({ msg: 'The session has ended' }, { status: 403 }) })
  open(fragment)
  await screen.findAllByText('Unable to reset this password.')
  // Looks for input fields alone, since other elements may be labelled with the word as well.
  expect(screen.queryByLabelText(/password/, { selector: 'input' })).toBeNull()
  expect(window.location.hash).toBe('')
})
