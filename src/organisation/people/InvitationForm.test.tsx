/*
 * Checks that the invitation form itself asks for the contractor when the chosen job function
 * needs one. It fills in the other required fields, so that nothing else holds the form back, and
 * then sends it.
 */
import { fireEvent, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import { InvitationForm } from './InvitationForm'

afterEach(() => vi.unstubAllGlobals())

test("whoever invites a contractor's person without the contractor is told so by the application", async () => {
  const foreman = {
    key: 'F',
    nameEn: 'Foreman',
    nameAr: 'ملاحظ',
    allowedRoles: ['viewer'],
    contractorSide: true,
  }
  // A contractor-side job function with no contractors to pick from leaves the contractor empty.
  const controls = { jobFunctions: [foreman], contractors: [] }
  await showTo({ isOwner: true }, <InvitationForm controls={controls} onSent={vi.fn()} />, {})
  fireEvent.change(screen.getByLabelText(/^Full name/), { target: { value: 'Omar Ali' } })
  fireEvent.change(screen.getByLabelText(/^Email/), { target: { value: 'omar@example.com' } })
  fireEvent.change(screen.getByLabelText(/^Job function/), { target: { value: 'F' } })
  fireEvent.click(screen.getByRole('button', { name: 'Send invitation' }))
  // getAllByText throws when nothing matches, so the search itself is the check. The message is
  // set before the form awaits anything, so there is no need to wait for it.
  expect(screen.getAllByText('Choose the contractor this person works for.')).toBeTruthy()
})
