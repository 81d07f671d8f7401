/*
 * Renders the policies page against answered requests and checks two things: a double click
 * decides one rule, and a failed load does not pass for an absence of company rules. Requests are
 * matched by address, and answerRequests returns the list of those made, which the first test
 * counts.
 */
import { render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { MemoryRouter } from 'react-router'
import { beforeEach, expect, test } from 'vitest'
import { AuthProvider } from '@/core/auth'
import { answerRequests, keepSession, unreached } from '@/testing/answering'
import { PoliciesPage } from './PoliciesPage'

const RULES = '/rest/v1/rpc/list_norva_site_safety_policy_rules'
const DECIDE = '/rest/v1/rpc/decide_norva_site_safety_policy_rule'

/**
 * Proposed by somebody other than the signed-in "me", since a rule is for somebody else to decide.
 */
const rule = (id: string, rest: object) => ({
  id,
  kind: 'LIMIT',
  proposedBy: 'colleague',
  status: 'APPROVED_ACTIVE',
  referenceId: 'policy',
  referenceTitle: 'Safety policy',
  referenceStatus: 'APPROVED_ACTIVE',
  ...rest,
})

const show = () =>
  render(
    <MemoryRouter>
      <AuthProvider>
        <PoliciesPage />
      </AuthProvider>
    </MemoryRouter>,
  )

/**
 * "Loading" is in the pattern so that a button whose name changes while it works is still counted.
 */
const buttons = () => screen.getAllByRole<HTMLButtonElement>('button', { name: /^(Approve|Reject|Loading)/ })

// Whoever is signed in is known at once: nobody looks for a session when the tests are over.
beforeEach(() => keepSession('me'))

test('the second click of a double click does not approve the next rule', async () => {
  const waiting = [
    rule('1', { status: 'UNDER_REVIEW', parameterKey: 'maxFreeFallM', value: 1.2 }),
    rule('2', { status: 'UNDER_REVIEW', parameterKey: 'minSlingAngleDeg', value: 45 }),
  ]
  // Holds the decision back until arrive is called, which leaves time to look at the page in
  // between.
  let arrive!: () => void
  const late = new Promise<void>((resolve) => (arrive = resolve))
  const asked = answerRequests({
    [RULES]: () => waiting,
    [DECIDE]: async () => {
      await late
      waiting.shift()
      return { success: true }
    },
  })
  show()
  const [first] = await screen.findAllByRole('button', { name: 'Approve' })
  await userEvent.dblClick(first!)
  // Two waiting rules with two buttons each. After the answer one rule is gone from the list, and
  // two buttons are left.
  expect(buttons().map(({ disabled }) => disabled)).toEqual([true, true, true, true])
  arrive()
  await waitFor(() => expect(buttons().map(({ disabled }) => disabled)).toEqual([false, false]))
  expect(asked.filter((address) => address === DECIDE)).toHaveLength(1)
})

test('where the company’s rules could not be read, no other limit is said to apply', async () => {
  answerRequests({ [RULES]: unreached })
  show()
  await screen.findByText('Unable to load policies.')
  expect(screen.queryByText('Limits that apply now')).toBeNull()
})
