import { expect, test } from 'vitest'
import { toneOf } from '@/ui/statusTones'
import { PERMIT_BADGES } from './permitBadges'
import { FINISHED_PERMIT_STATES, isWorking, LIVE_STATES } from './permitRecords'

test('only a permit under which work goes on is green, and one whose work was stopped is red', () => {
  const statesIn = (tone: string) =>
    [...LIVE_STATES, ...FINISHED_PERMIT_STATES].filter((status) => toneOf(PERMIT_BADGES[status]) === tone)
  expect(statesIn('success').filter((status) => !isWorking(status))).toEqual([])
  expect(statesIn('danger')).toEqual(['SUSPENDED', 'REJECTED', 'EXPIRED'])
})
