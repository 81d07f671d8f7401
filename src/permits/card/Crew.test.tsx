/*
 * Covers the three values of competent: false comes first, true gets its badge, and null counts as
 * ready but shows no badge.
 */
import { render, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import type { Permit } from '../permitRecords'
import { Crew } from './Crew'

// Amr stays before Omar because the sort keeps equals in their given order.
test('whoever is not competent stands first, beside their badge', () => {
  const workers = [
    { id: '1', fullName: 'Amr', competent: true },
    { id: '2', fullName: 'Hany', competent: false },
    { id: '3', fullName: 'Omar', competent: null },
  ]
  render(<Crew permit={{ status: 'READY', assets: [], workers } as unknown as Permit} />)
  expect(screen.getAllByRole('listitem').map(({ textContent }) => textContent)).toEqual([
    'Hanynot competent',
    'Amrcompetent',
    'Omar',
  ])
})
