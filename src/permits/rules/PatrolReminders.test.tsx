/*
 * Checks that saving a changed time keeps a setting that was altered elsewhere after the form had
 * loaded.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { ok } from '@/core/serviceResult'
import { permitRepository } from '../permitRepository'
import type { PermitPage } from '../usePermitPage'
import { PatrolReminders } from './PatrolReminders'

/**
 * This act runs the operation alone and ignores the callback after it, so nothing is reloaded or
 * forgotten here.
 */
const PAGE = {
  canManage: true,
  act: (_key: string, operation: () => Promise<unknown>) => operation(),
  busy: null,
} as unknown as PermitPage

test('a new time leaves alone what a colleague has switched meanwhile', async () => {
  const stored = { enabled: false, times: ['08:00', '14:00'], roles: ['supervisor'] }
  // Every read gets a fresh copy, so the form keeps enabled as false until something reads again.
  vi.spyOn(permitRepository, 'patrolSettings').mockImplementation(async () => ok({ ...stored }))
  const set = vi.spyOn(permitRepository, 'setPatrolSettings').mockResolvedValue(ok(null))
  render(<PatrolReminders page={PAGE} />)
  fireEvent.change(await screen.findByLabelText('Time 2'), { target: { value: '15:30' } })
  // Changed between the first read and the save, which therefore has to send true although the
  // form showed false.
  stored.enabled = true
  fireEvent.click(screen.getByRole('button', { name: 'Save' }))
  await waitFor(() =>
    expect(set).toHaveBeenCalledWith({ enabled: true, times: ['08:00', '15:30'], roles: ['supervisor'] }),
  )
})
