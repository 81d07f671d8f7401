import { fireEvent, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import { InspectionForm } from './InspectionForm'

afterEach(() => vi.unstubAllGlobals())

test('whoever enters what somebody else inspected neither signs for them nor lends them a job title', async () => {
  await showTo(
    {},
    <InspectionForm
      asset={{ id: 'sling', name: 'Chain sling', assetCode: 'S-1', typeId: 'slings' }}
      template={{ id: 'checklist', name: 'Slings', nameAr: 'حبال', version: 1 }}
      items={[]}
      inspectors={[]}
      suggestedNextDue=""
      isInspectionRequired
      isScheduled
      begun={{ id: 'begun', startedAt: '2030-05-06T10:20:00Z', entered: null }}
      onQueued={vi.fn()}
      onRecorded={vi.fn()}
    />,
    { get_my_norva_site_safety_identity: { personNumber: 'P-0001', signature: { version: 1 } } },
  )
  const mine = /my approved signature/i
  const jobTitle = screen.getByLabelText(/job title/i)
  fireEvent.change(jobTitle, { target: { value: 'Foreman' } })
  expect(await screen.findByLabelText(mine)).toHaveProperty('checked', true)
  fireEvent.click(screen.getByRole('button', { name: 'I did' }))
  expect(jobTitle).toHaveProperty('value', 'Foreman')
  for (const inspector of ['Another team member', 'External inspector']) {
    fireEvent.click(screen.getByRole('button', { name: inspector }))
    expect(screen.queryByLabelText(mine)).toBe(null)
    expect(screen.getByRole('img', { name: /signature/i })).toBeTruthy()
    expect(jobTitle).toHaveProperty('value', '')
  }
})
