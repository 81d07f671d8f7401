/*
 * Checks codeFromName on outer spaces, punctuation, a name without Latin letters and the cut at 60
 * characters.
 */
import { expect, test } from 'vitest'
import { codeFromName } from './codeFromName'

test.each([
  ['  Mobile crane 50t ', 'MOBILE_CRANE_50T'],
  ['Fork-lift / reach truck', 'FORK_LIFT_REACH_TRUCK'],
  ['رافعة شوكية', ''],
  ['x'.repeat(70), 'X'.repeat(60)],
])('%s is kept as %s', (name, code) => {
  expect(codeFromName(name)).toBe(code)
})
