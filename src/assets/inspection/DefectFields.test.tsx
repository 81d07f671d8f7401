/*
 * Renders the defect fields with three photos and checks that one press on the remove button hands
 * onChange the first two, so that the photo added last goes.
 */
import { fireEvent, render, screen } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import type { InspectionTemplateItem } from '../assetRecords'
import { DefectFields } from './DefectFields'

test('one press takes away the last photo of a defect, and leaves the others', () => {
  const photos = ['hook', 'latch', 'blurred'].map((name) => new File([name], `${name}.jpg`))
  const handleChange = vi.fn()
  // The cast spares the fields that this case does not depend on.
  const item = { id: 'hook', evidenceRequired: true } as InspectionTemplateItem
  render(<DefectFields item={item} entry={{ outcome: 'FAIL', photos }} onChange={handleChange} isBlocking />)
  fireEvent.click(screen.getByRole('button', { name: 'Remove' }))
  expect(handleChange).toHaveBeenCalledWith({ photos: photos.slice(0, 2) })
})
