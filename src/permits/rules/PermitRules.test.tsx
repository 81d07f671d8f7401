/*
 * Checks that the history of the rules is requested only for a page that may manage them, and only
 * after its fold is opened. Two copies are drawn side by side, one without that right and one with
 * it.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { ok } from '@/core/serviceResult'
import { governanceRepository, type RecordEvent } from '@/organisation/governanceRepository'
import { permitRepository } from '../permitRepository'
import type { PermitPage } from '../usePermitPage'
import { PermitRules } from './PermitRules'

// The id given here is the one under which the history has to be requested at the end.
vi.mock('@/core/auth', () => ({ useAuth: () => ({ profile: { organizationId: 'ours' } }) }))

test('who has changed the rules is asked for once somebody who manages them opens them', async () => {
  vi.spyOn(permitRepository, 'policies').mockResolvedValue(
    ok({ types: [], simopsBlocks: [], csoPolicy: null }),
  )
  vi.spyOn(permitRepository, 'patrolSettings').mockResolvedValue(ok({ enabled: false, times: [], roles: [] }))
  const note = 'pressure systems · requires isolation: true → false'
  const listEvents = vi
    .spyOn(governanceRepository, 'listEvents')
    .mockResolvedValue(ok([{ action: 'UPDATED', at: '2030-01-15T10:00:00Z', note } as RecordEvent]))
  render(
    [false, true].map((canManage) => <PermitRules key={`${canManage}`} page={{ canManage } as PermitPage} />),
  )
  // The patrol heading appears after both the policies and the patrol settings have loaded, so by
  // then an early request for the history would have shown up.
  await waitFor(() => expect(screen.getAllByText('Safety patrol reminders')).toHaveLength(2))
  expect(listEvents).not.toHaveBeenCalled()
  // Both folds are opened, so the copy without the right has its chance to ask as well.
  for (const title of screen.getAllByText('Permit type rules')) fireEvent.click(title)
  await screen.findByText('pressure systems · requires isolation: true')
  // Comparing the whole list of calls also proves that there was exactly one.
  expect(listEvents.mock.calls).toEqual([['PERMIT_RULE', 'ours']])
})
