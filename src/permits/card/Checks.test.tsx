/*
 * Renders the notice for signers from permits that hold just the fields it reads, then compares
 * the text, tags and classes of what is listed.
 */
import { render, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import { Dangers } from './Checks'

// The last column tells whether the state is emphasised: a MOC is until it is approved, while hot
// work is not, even when cancelled.
test.each([
  ['MOC', 'DRAFT', 'Draft', true],
  ['MOC', 'SUBMITTED', 'Submitted', true],
  ['MOC', 'REJECTED', 'Rejected', true],
  ['MOC', 'APPROVED', 'Approved', false],
  ['HOT_WORK', 'DRAFT', 'Draft', false],
  ['HOT_WORK', 'CANCELLED', 'Cancelled', false],
])('beside what a yes is linked to stands its state: %s, %s', (requiresLink, linkedStatus, state, isRed) => {
  // A YES under HAZARD is what brings the check into the notice, which renders nothing without a
  // danger.
  const check = { id: 'q', section: 'HAZARD', textEn: 'Changed?', answer: 'YES', requiresLink, linkedStatus }
  const checks = [{ ...check, linkedLabel: 'No. 7' }]
  render(<Dangers permit={{ checks, criticalControls: [] } as never} />)
  expect(screen.getByRole('listitem').textContent).toBe(`Changed? · Yes · linked: No. 7 · ${state}`)
  // The answer Yes stands in a STRONG of its own, so the tag is read from the element that holds
  // the state.
  expect(screen.getByText(state).tagName === 'STRONG').toBe(isRed)
})

test('a hazard belongs to the work, and what was not done about it stands out', () => {
  const checks = [
    { id: 'a', section: 'HAZARD', textEn: 'Is there dust?', answer: 'YES' },
    { id: 'b', section: 'PRECAUTION', textEn: 'Is it wetted?', answer: 'NO' },
  ]
  render(<Dangers permit={{ checks, criticalControls: [] } as never} />)
  // Emphasis brings a class and a plain STRONG has none: the hazard's Yes stays plain, the
  // precaution's No does not.
  expect(['Yes', 'No'].map((answer) => screen.getByText(answer).className !== '')).toEqual([false, true])
})

test('whoever signs reads why a critical control does not apply', () => {
  const control = {
    id: 'c',
    titleEn: 'Rescue team ready',
    state: 'NOT_APPLICABLE',
    reason: 'Nobody climbs here',
  }
  render(<Dangers permit={{ checks: [], criticalControls: [control] } as never} />)
  expect(screen.getByRole('listitem').textContent).toBe(
    'Rescue team ready · Not applicable · Nobody climbs here',
  )
})
