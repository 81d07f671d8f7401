/*
 * Guards the colours of the badges: the tests go from each state through its badge to its tone and
 * compare the states found with those that may have it. They walk the maps themselves, so a state
 * added later is checked too.
 */
import { expect, test } from 'vitest'
import { CONTROL_STATE_TONES } from '@/planning/criticalControlRepository'
import { toneOf } from '@/ui/statusTones'
import { ISOLATION_BADGES } from './isolation/isolationBadges'
import { PERMIT_BADGES } from './permitBadges'
import { isWorking } from './permitRecords'

/**
 * The states come in the order of the map, and `toEqual` below compares that order as well.
 */
const statesIn = (tone: string, badges: Record<string, string>) =>
  Object.keys(badges).filter((state) => toneOf(badges[state]) === tone)

test('only a permit under which work goes on is green, and one whose work was stopped is red', () => {
  // Holds in one direction only: HANDOVER_REQUIRED is a working state, yet its badge is
  // EXPIRING_SOON.
  expect(statesIn('success', PERMIT_BADGES).filter((status) => !isWorking(status))).toEqual([])
  expect(statesIn('danger', PERMIT_BADGES)).toEqual(['SUSPENDED', 'EXPIRED', 'REJECTED'])
})

test('only an isolation or a barrier that was verified is green, and one that does not hold is red', () => {
  // Where both maps have a state of the same name, the badge from `CONTROL_STATE_TONES` counts.
  const badges = { ...ISOLATION_BADGES, ...CONTROL_STATE_TONES }
  expect(statesIn('success', badges)).toEqual(['VERIFIED'])
  expect(statesIn('danger', badges)).toEqual(['LOST', 'FAILED', 'UNKNOWN', 'EXPIRED'])
})
