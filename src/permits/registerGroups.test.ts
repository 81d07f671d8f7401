/*
 * Runs one register group per row on an active permit with a few fields changed. The moment is
 * fixed and passed in, so no result depends on the clock.
 */
import { expect, test } from 'vitest'
import type { Permit } from './permitRecords'
import { REGISTER_GROUPS } from './registerGroups'

const NOW = '2031-03-10T12:00:00Z'
/**
 * At `NOW` it has run for four hours and has eight left, so unchanged it is in neither `expiring`
 * nor `near12`.
 */
const ACTIVE = { status: 'ACTIVE', validTo: '2031-03-10T20:00:00Z', effectiveStart: '2031-03-10T08:00:00Z' }

test.each<[keyof typeof REGISTER_GROUPS, object, boolean]>([
  ['expiring', {}, false],
  ['expiring', { validTo: '2031-03-10T12:59:00Z' }, true],
  ['expiring', { maxActiveUntil: '2031-03-10T12:59:00Z' }, true],
  ['expiring', { validTo: '2031-03-10T11:00:00Z' }, true],
  ['expiring', { validTo: '2031-03-10T11:00:00Z', status: 'SUSPENDED' }, false],
  ['near12', {}, false],
  ['near12', { effectiveStart: '2031-03-10T01:59:00Z' }, true],
  ['simops', { simops: { result: 'ALLOW' } }, false],
  ['simops', { simops: { result: 'BLOCK' } }, true],
  ['simops', { simops: { result: 'WARNING' } }, true],
  ['simops', { simops: { result: 'WARNING', acceptedAt: NOW } }, false],
  ['closure', { status: 'HANDED_BACK', handedBackAt: NOW }, true],
  ['closure', { status: 'EXPIRED', handedBackAt: null }, true],
  ['closure', { status: 'EXPIRED', handedBackAt: NOW }, false],
])('the live register counts as %s: %o is %s', (group, changes, isCounted) => {
  // The changes are spread last to replace the base fields. The cast lets a row leave out fields
  // that its group doesn't read.
  expect(REGISTER_GROUPS[group]({ ...ACTIVE, ...changes } as Permit, Date.parse(NOW))).toBe(isCounted)
})
