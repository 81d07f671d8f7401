/*
 * Checks when the numbers to call stand unfolded, and that each plan names its project.
 */
import { render, screen } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import { NumbersToCall } from './NumbersToCall'

const planOf = (title: string) => ({
  id: title,
  title,
  project: `Project ${title}`,
  assemblyPoints: 'Gate 2',
  contacts: [{ role: 'Ambulance', name: '', phone: '123' }],
})

/** Answers whether they are unfolded. */
function show(titles: string[], visit: string, hash = '') {
  // The key stands for one visit. Every call mounts the list anew, so what the second call with
  // key 2 knows of the first must have outlived the component.
  const { unmount } = render(
    <MemoryRouter initialEntries={[{ pathname: '/emergency', hash, key: visit }]}>
      <NumbersToCall plans={titles.map(planOf)} />
    </MemoryRouter>,
  )
  // Climbs from the first title, or from the message for no plans, to the details element around
  // it.
  const { open } = screen.getByText(titles[0] ?? 'No emergency plans.').closest('details')!
  unmount()
  return open
}

test('several plans leave the list of people in sight, and unfold once for whoever comes to call', () => {
  // A single plan is open by itself, two are folded, and the hash opens them for the first time in
  // a visit.
  expect(show(['Quay'], '1')).toBe(true)
  expect(show(['Quay', 'Tanks'], '1')).toBe(false)
  expect(show(['Quay', 'Tanks'], '2', '#numbers')).toBe(true)
  // They have gone on to another emergency.
  expect(show(['Quay', 'Tanks'], '2', '#numbers')).toBe(false)
  expect(show([], '3', '#numbers')).toBe(true)
})

test('each plan names its project, for whoever has those of all projects before them', () => {
  render(<NumbersToCall plans={['Quay', 'Tanks'].map(planOf)} />, { wrapper: MemoryRouter })
  expect(screen.getAllByText(/^Project/).map(({ textContent }) => textContent)).toEqual([
    'Project Quay',
    'Project Tanks',
  ])
})
