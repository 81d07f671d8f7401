/*
 * Renders one night inspection without items and expects its location to be readable while the
 * entry is still folded.
 */
import { screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import { showTo } from '@/testing/showTo'
import { InspectionEntry } from './InspectionEntry'

test('a shift inspection says where it was made', async () => {
  const recordedAt = '2031-03-04T21:00:00Z'
  const inspection = { shiftDate: '2031-03-04', recordedAt, shift: 'NIGHT', items: [], location: 'Trench 3' }
  await showTo({}, <InspectionEntry inspection={inspection as never} onSignature={() => {}} />, {})
  expect(screen.getByText('Trench 3')).toBeTruthy()
})
