/*
 * Renders `MocWorkflow` with rights worked out by the real `rightsOn`, and checks two behaviours:
 * a typed note reaches the backend with the step, and the hint about who decides appears only for
 * a reader who cannot decide. The first test replaces the transition call with a spy and reads the
 * body it was given.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import { MOC_REVIEW_ITEMS, type MocRecord } from '../mocRepository'
import { rightsOn } from './mocSteps'
import { MocWorkflow } from './MocWorkflow'

afterEach(() => vi.unstubAllGlobals())

test.each([
  ['Submit for approval', 'DRAFT'],
  ['Implement', 'APPROVED'],
] as const)('a note goes with "%s"', async (name, status) => {
  // The reader is also the requester, which allows cancelling in both statuses and so brings up
  // the note field. Every review answer is YES because Implement stays disabled below the full
  // count.
  const change = {
    id: 'c',
    status,
    createdBy: 'me',
    seen: {},
    pssr: Object.fromEntries(MOC_REVIEW_ITEMS.map((item) => [item, { answer: 'YES' }])),
  } as MocRecord
  const send = vi.fn<(request: { body: unknown }) => unknown>(() => ({ success: true }))
  await showTo(
    {},
    <MocWorkflow
      change={change}
      rights={rightsOn(change, { id: 'me', isOwner: false, roleKey: 'employee' })}
      approvers={[{ id: 'boss', name: 'Hala', role: 'owner' }]}
      act={(_, operation) => operation().then(({ success }) => success)}
      isBusy={() => false}
      onEdit={() => {}}
    />,
    { transition_norva_site_safety_moc: send },
  )
  // Only a draft shows this field, hence the query that returns null instead of throwing. Submit
  // stays disabled until an approver is chosen.
  const approver = screen.queryByLabelText('Approver')
  if (approver) fireEvent.change(approver, { target: { value: 'boss' } })
  fireEvent.change(screen.getByLabelText('Note / reason'), { target: { value: 'Only on night shifts' } })
  fireEvent.click(screen.getByRole('button', { name }))
  await waitFor(() => expect(send).toHaveBeenCalledOnce())
  expect(send.mock.lastCall![0].body).toMatchObject({ p_note: 'Only on night shifts' })
})

test.each([
  [false, true],
  [true, false],
])('whoever asked for a change, the owner: %s, reads who decides on it: %s', async (isOwner, isTold) => {
  // The approver is somebody else, so a reader who is not the owner waits. An owner counts as a
  // decider and gets no hint, although `decides` is false for their own request.
  const change = { id: 'c', status: 'SUBMITTED', createdBy: 'me', approverId: 'boss', seen: {}, pssr: {} }
  await showTo(
    { isOwner },
    <MocWorkflow
      change={change as unknown as MocRecord}
      rights={rightsOn(change as unknown as MocRecord, { id: 'me', isOwner, roleKey: 'employee' })}
      approvers={[]}
      act={async () => true}
      isBusy={() => false}
      onEdit={() => {}}
    />,
    {},
  )
  expect(screen.queryByText(/^Only the chosen approver/) !== null).toBe(isTold)
})
