/*
 * Checks that the scope form sends only what the reader changed, and for the lists of workers and
 * assets also what they held before. `openScope` lays each test's permit over a minimal one,
 * renders the form for an owner and returns the spy that receives the body of the update call.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import type { PermitPart } from '../card/PermitCard'
import { StepForm } from './StepForm'

afterEach(() => vi.unstubAllGlobals())

/** Opens the form for a permit, and answers what it sends. */
async function openScope(permit: object, answers = {}) {
  const saved = vi.fn()
  // `act` ignores its first argument and runs the operation at once, so that a click on Confirm
  // goes through to the stubbed update.
  const part = {
    permit: {
      id: 'p1',
      area: 'Quay 4',
      gasTests: [],
      blockers: [],
      workers: [],
      assets: [],
      responsibilities: [],
      route: [],
      seen: {},
      ...permit,
    },
    page: { act: (_: string, operation: () => Promise<unknown>) => operation() },
  } as unknown as PermitPart
  await showTo({ isOwner: true }, <StepForm form="scope" {...part} onClose={vi.fn()} />, {
    ...answers,
    // Stands after the spread, so that answers given by a test cannot replace the spy.
    update_norva_site_safety_permit_scope: ({ body }: { body: object }) => saved(body),
  })
  return saved
}

test('a new description leaves the place to whoever changes it meanwhile, and a plan that is not the reader’s', async () => {
  const saved = await openScope({
    status: 'DRAFT',
    description: 'Dig',
    methodStatementId: 'hidden',
    plans: [{ kind: 'METHOD_STATEMENT', id: 'hidden', title: 'Trench', version: 'v2' }],
  })
  // The plan is known only from the permit's own `plans`, as this test gives no list of plans; the
  // field must keep its value all the same.
  expect(screen.getByLabelText(/Method statement/)).toHaveProperty('value', 'hidden')
  fireEvent.change(screen.getByLabelText(/Work description/), { target: { value: 'Dig by hand' } })
  fireEvent.click(screen.getByRole('button', { name: 'Confirm' }))
  // The area opened as 'Quay 4' and was not touched, so it is missing from what is sent, as is the
  // plan.
  await waitFor(() =>
    expect(saved).toHaveBeenCalledWith({ p_permit_id: 'p1', p_fields: { description: 'Dig by hand' } }),
  )
})

test.for([
  ['SUSPENDED', true],
  ['READY', false],
] as const)('a %s permit loses whoever has left, and gets another machine', async ([status, hasPlans]) => {
  const permit = {
    status,
    description: 'Weld',
    workers: [
      { id: 'stays', fullName: 'Rami' },
      { id: 'left', fullName: 'Hassan' },
    ],
    assets: [{ id: 'scrapped', name: 'Lift' }],
  }
  // Hassan is inactive and the lift is retired, but both are on the permit, so they must still be
  // listed for somebody to untick them.
  const saved = await openScope(permit, {
    list_norva_site_safety_workers: [
      { id: 'stays', fullName: 'Rami', status: 'ACTIVE', credentials: [], requirementGaps: [] },
      { id: 'left', fullName: 'Hassan', status: 'INACTIVE', credentials: [], requirementGaps: [] },
    ],
    list_norva_site_safety_assets: [
      { id: 'scrapped', name: 'Lift', lifecycle_status: 'RETIRED', status: 'RETIRED' },
      { id: 'other', name: 'Crane', lifecycle_status: 'ACTIVE', status: 'AVAILABLE' },
    ],
  })
  fireEvent.click(await screen.findByRole('checkbox', { name: 'Hassan' }))
  // Description, area and plans are open on a suspended permit but not on a ready one; crew and
  // assets can be changed on both.
  expect(screen.queryByLabelText(/Method statement/) !== null).toBe(hasPlans)
  fireEvent.click(await screen.findByRole('checkbox', { name: /^Lift/ }))
  // This is the second change to the assets: the list goes from 'scrapped' to nothing to 'other',
  // while `before` must still say 'scrapped', as when the form opened.
  fireEvent.click(screen.getByRole('checkbox', { name: 'Crane' }))
  fireEvent.click(screen.getByRole('button', { name: 'Confirm' }))
  await waitFor(() =>
    expect(saved).toHaveBeenCalledWith({
      p_permit_id: 'p1',
      p_fields: {
        workerIds: ['stays'],
        assetIds: ['other'],
        before: { workerIds: ['stays', 'left'], assetIds: ['scrapped'] },
      },
    }),
  )
})
