/*
 * Checks when the note on who entered a record stays empty: the day must match, and the person
 * too, apart from case and outer spaces.
 */
import { expect, test } from 'vitest'
import { entered } from './entered'

const SAID = 'Entered 30/12/2026, by Sara'

test.each([
  ['', { on: '2026-12-30' }],
  ['', { on: '2026-12-30T06:00:00Z' }],
  [SAID, { on: '2026-12-20' }],
  [SAID, { on: null }],
  ['', { on: '2026-12-30', person: ' sara' }],
  [SAID, { on: '2026-12-30', person: 'Amr' }],
  [SAID, { on: '2026-12-30', person: null }],
])('"%s" is said of %o, which Sara has entered', (text, of) => {
  expect(entered({ by: 'Sara', at: '2026-12-30T10:00:00Z', ...of })).toBe(text)
})
