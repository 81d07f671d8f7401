import { fireEvent, screen, waitFor } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import type { PermitPart } from '../card/PermitCard'
import { StepForm } from './StepForm'

afterEach(() => vi.unstubAllGlobals())

test('a new description leaves the place to whoever changes it meanwhile', async () => {
  const saved = vi.fn()
  const part = {
    permit: {
      id: 'p1',
      status: 'DRAFT',
      description: 'Dig',
      area: 'Quay 4',
      gasTests: [],
      blockers: [],
      responsibilities: [],
      known: {},
    },
    page: { act: (_: string, operation: () => Promise<unknown>) => operation() },
  } as unknown as PermitPart
  await showTo({ isOwner: true }, <StepForm form="scope" {...part} onClose={vi.fn()} />, {
    update_norva_site_safety_permit_scope: ({ body }: { body: object }) => saved(body),
  })
  fireEvent.change(screen.getByLabelText(/Work description/), { target: { value: 'Dig by hand' } })
  fireEvent.click(screen.getByRole('button', { name: 'Confirm' }))
  await waitFor(() =>
    expect(saved).toHaveBeenCalledWith({ p_permit_id: 'p1', p_fields: { description: 'Dig by hand' } }),
  )
})

test('a crew that was stopped because of one worker goes on without them', async () => {
  const saved = vi.fn()
  const part = {
    permit: {
      id: 'p1',
      status: 'SUSPENDED',
      description: 'Weld',
      area: 'Quay 4',
      gasTests: [],
      blockers: [{ code: 'WORKER_NOT_COMPETENT' }],
      workers: [
        { id: 'stays', fullName: 'Rami' },
        { id: 'left', fullName: 'Hassan' },
      ],
      responsibilities: [],
      known: {},
    },
    page: { act: (_: string, operation: () => Promise<unknown>) => operation() },
  } as unknown as PermitPart
  await showTo({ isOwner: true }, <StepForm form="scope" {...part} onClose={vi.fn()} />, {
    list_norva_site_safety_workers: [
      { id: 'stays', fullName: 'Rami', status: 'ACTIVE', credentials: [], requirementGaps: [] },
      { id: 'left', fullName: 'Hassan', status: 'INACTIVE', credentials: [], requirementGaps: [] },
    ],
    update_norva_site_safety_permit_scope: ({ body }: { body: object }) => saved(body),
  })
  fireEvent.click(await screen.findByRole('checkbox', { name: 'Hassan' }))
  fireEvent.click(screen.getByRole('button', { name: 'Confirm' }))
  await waitFor(() =>
    expect(saved).toHaveBeenCalledWith({ p_permit_id: 'p1', p_fields: { workerIds: ['stays'] } }),
  )
})
