/*
 * Tests which menu entries each role gets. The table names what is hidden rather than what is
 * shown, so a new entry or a changed rule shows up as a difference in names or in the count.
 */
import { expect, test } from 'vitest'
import type { UserProfile } from '@/core/currentUserService'
import { PERMITS_ONLY_PATHS } from '@/core/roles'
import english from '@/locales/en'
import { NAV_ITEMS } from '../navigation'
import { navigationFor } from './navigationGroups'

/**
 * Only the two fields that the menu's filter reads; the cast stands in for the rest of the
 * profile.
 */
const someone = (roleKey: string, isOwner = false) => ({ roleKey, isOwner }) as UserProfile

const FOR_MANAGERS = ['Security and compliance', 'Privacy governance', 'Privacy']

test.each([
  ['an owner, whatever the role', someone('viewer', true), []],
  ['an admin', someone('admin'), ['Privacy']],
  ['a supervisor', someone('supervisor'), FOR_MANAGERS],
  ['a reviewer', someone('reviewer'), ['Man-hours', ...FOR_MANAGERS]],
  ['an employee', someone('employee'), ['Worker safety reports', 'Man-hours', ...FOR_MANAGERS]],
  [
    'a viewer',
    someone('viewer'),
    ['Worker safety reports', 'Safety assurance', 'Man-hours', 'AI provenance and review', ...FOR_MANAGERS],
  ],
  ['someone whose profile failed to load', null, ['Privacy']],
])('%s sees all 45 entries but %j', (_, profile, hidden) => {
  // The set compares by identity, which works because the groups carry the very objects of
  // NAV_ITEMS.
  const shown = new Set(navigationFor(profile).flatMap((group) => group.items))
  const missing = NAV_ITEMS.filter((item) => !shown.has(item)).map((item) => english.shell.items[item.id])
  expect(missing.toSorted()).toEqual(hidden.toSorted())
  // For an employee five entries are hidden, so 40 must remain.
  expect(shown.size).toBe(45 - hidden.length)
})

test('a work supervisor sees the permit area alone, under the headings that it fills', () => {
  const groups = navigationFor(someone('work_supervisor'))
  const paths = groups.flatMap((group) => group.items.map((item) => item.path))
  expect(paths).toContain('/permits')
  // Every path shown must be among the permitted ones; a permitted path without a menu entry is no
  // failure.
  expect(PERMITS_ONLY_PATHS).toEqual(expect.arrayContaining(paths))
  expect(groups.every((group) => group.items.length > 0)).toBe(true)
})
