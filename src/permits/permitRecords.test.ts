/*
 * Checks that `withCards` keeps a known card only while the permit stands as it did.
 */
import { expect, test } from 'vitest'
import { isWhole, type PermitLine, withCards } from './permitRecords'

test.each([
  ['keeps its card', 'ACTIVE', true],
  ['does not offer the steps from before its stop', 'SUSPENDED', false],
])('without a network, a permit whose line was read again %s', (_, status, hasCard) => {
  const card = {
    id: 'P',
    status: 'ACTIVE',
    health: 'HEALTHY',
    blockers: [],
    checks: [],
  } as unknown as PermitLine
  // The health differs from the card's in both cases, so only the status can decide. The missing
  // blockers count as none, like the card's empty list.
  const line = { id: 'P', status, health: 'ATTENTION_REQUIRED' } as PermitLine
  const [permit] = withCards([line], [card])
  expect(permit).toMatchObject(line)
  expect(isWhole(permit!)).toBe(hasCard)
})
