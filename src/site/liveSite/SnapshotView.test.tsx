/*
 * Renders a snapshot that holds nothing but working permits and checks how many of them are listed
 * when one is still under a fire watch.
 */
import { render, screen } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import type { SiteSnapshot } from './liveSiteService'
import { SnapshotView } from './SnapshotView'

const permit = (number: string, fireWatchUntil: string | null = null) => ({
  id: number,
  number,
  area: null,
  fireWatchUntil,
})

test('whoever takes over reads of a fire watch, and of as many crews as without it', () => {
  const crews = Array.from({ length: 13 }, (_, place) => permit(`PTW-${place}`))
  // Fourteen permits, the watched one first: the limit of 12 grows by one, so the weld and 12 of
  // the 13 crews get links.
  const permitsWorking = [permit('PTW-weld', '2031-03-04T18:40:00Z'), ...crews]
  render(
    <MemoryRouter>
      <SnapshotView snapshot={{ permitsWorking } as unknown as SiteSnapshot} />
    </MemoryRouter>,
  )
  expect(screen.getAllByText(/fire watch is not over yet/)).toHaveLength(1)
  expect(screen.getAllByRole('link')).toHaveLength(13)
})
