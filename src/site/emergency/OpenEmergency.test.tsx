/*
 * Renders an emergency that was reported by one person and received by another, and checks in the
 * text of the whole page which name stands beside which step.
 */
import { screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import type { EmergencyReport } from '@/registers/safetyRecordsService'
import { showTo } from '@/testing/showTo'
import { OpenEmergency } from './OpenEmergency'

afterEach(() => vi.unstubAllGlobals())

test('beside "Received" stands who received it, and not who reported it', async () => {
  const report = {
    id: 'f',
    description: 'Fire',
    status: 'ACKNOWLEDGED',
    createdAt: '2031-03-10T09:00:00Z',
    reportedBy: 'sara',
    receivedBy: 'omar',
    receivedAt: '2031-03-10T09:02:00Z',
  } as EmergencyReport
  // Keyed by the ids in the report, so the card has to look up both names.
  const names = { sara: 'Sara', omar: 'Omar' }
  await showTo({}, <OpenEmergency report={report} names={names} onChange={async () => {}} />, {})
  expect(screen.getByRole('main').textContent).toMatch(/Received · Omar · .*Reported by Sara · /)
})
