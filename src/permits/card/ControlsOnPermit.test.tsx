/*
 * Mounts the fold on a stubbed list whose contents change midway, to prove that pressing Verify
 * reads the controls again.
 */
import { fireEvent, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import { ControlsOnPermit } from './ControlsOnPermit'
import type { PermitPart } from './PermitCard'

afterEach(() => vi.unstubAllGlobals())

test('whoever verifies a control reads who did so before, and can resolve what a colleague has found since', async () => {
  const verification = { permitId: 'p1', version: 1, level: 1, verifierName: 'Omar', resolved: false }
  // The stub's control holds this same array, so what is pushed into it later is part of the next
  // answer.
  const verifications = [{ ...verification, id: 'v1', result: 'VERIFIED' }]
  const control = {
    id: 'c1',
    version: 1,
    scope: 'PERMIT',
    levelsRequired: 2,
    independent: true,
    verifications,
  }
  const permit = {
    id: 'p1',
    status: 'APPROVED',
    blockers: [],
    criticalControls: [{ id: 'c1', code: 'CC-02', titleEn: 'Guard', scope: 'PERMIT', state: 'NOT_VERIFIED' }],
  }
  const part = { permit, page: { canWrite: true } } as unknown as PermitPart
  await showTo({}, <ControlsOnPermit {...part} />, {
    list_norva_site_safety_critical_controls: () => [control],
  })
  // Omar is named because his check has the permit's id, the control's current version and a
  // result that holds.
  expect((await screen.findByText(/^Levels 1-2/)).closest('p')!.textContent).toMatch(
    /Levels by different people.*L1 frontline: .*Omar/,
  )
  // This comes after the first read, so the field to resolve it can only appear if the button
  // reloads the list.
  verifications.push({ ...verification, id: 'v2', result: 'FAILED' })
  fireEvent.click(screen.getByRole('button', { name: 'Verify' }))
  expect(await screen.findByLabelText(/Resolves/)).toBeTruthy()
})
