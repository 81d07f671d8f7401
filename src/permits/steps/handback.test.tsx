/*
 * Opens the hand-back form as the owner and checks that the closure reason follows the work status
 * only until somebody picks another one.
 */
import { fireEvent, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import type { PermitPart } from '../card/PermitCard'
import { StepForm } from './StepForm'

afterEach(() => vi.unstubAllGlobals())

const choose = (label: RegExp, value: string) =>
  fireEvent.change(screen.getByLabelText(label), { target: { value } })
const reason = () => screen.getByLabelText<HTMLSelectElement>(/Closure reason/).value

test('work that was stopped is not handed back as completed', async () => {
  const permit = {
    id: 'p1',
    status: 'ACTIVE',
    gasTests: [],
    blockers: [],
    responsibilities: [],
    isolations: [],
    known: {},
  }
  await showTo(
    { isOwner: true },
    <StepForm form="handback" {...({ permit, page: {} } as unknown as PermitPart)} onClose={vi.fn()} />,
    { list_norva_site_safety_permit_candidates: [] },
  )

  // The form opens with COMPLETED and WORK_COMPLETED, which belong together, so the reason moves
  // along with the status.
  choose(/Work status/, 'STOPPED')
  expect(reason()).toBe('WORK_STOPPED')
  // EMERGENCY is not the reason that goes with STOPPED, so the next change of status has to leave
  // it.
  choose(/Closure reason/, 'EMERGENCY')
  choose(/Work status/, 'COMPLETED')
  expect(reason()).toBe('EMERGENCY')
})
