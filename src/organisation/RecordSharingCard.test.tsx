/*
 * Checks which levels of access the sharing form offers, given the type of the record and the role
 * of the person picked. The people come from a mocked repository, and each of the four workers is
 * selected in turn to see whether the Access list has more than one option.
 */
import { screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, expect, test, vi } from 'vitest'
import { ok } from '@/core/serviceResult'
import type { RecordType } from './governanceRepository'
import { peopleRepository, type Person } from './peopleRepository'
import { RecordSharingCard } from './RecordSharingCard'
import { showTo } from '@/testing/showTo'

afterEach(() => {
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

const WORKERS = ['employee', 'supervisor', 'reviewer', 'viewer'] as const

const person = (id: string, changes: Partial<Person> = {}): Person => ({
  id,
  email: `${id}@site.example`,
  fullName: '',
  status: 'active',
  isOwner: false,
  roleKey: 'employee',
  roleName: '',
  createdAt: '',
  ...changes,
})
/**
 * The first three are expected to be left out of the choices. Each worker's id equals the role
 * key, which lets the loop below pick a person by role.
 */
const PEOPLE = [
  person('me'),
  person('boss', { isOwner: true }),
  person('gone', { status: 'suspended' }),
  ...WORKERS.map((roleKey) => person(roleKey, { status: 'invited', roleKey })),
]

test.each<[RecordType, string[]]>([
  ['TASK', ['employee', 'supervisor']],
  ['RISK_ASSESSMENT', ['employee']],
])('offers more than reading a %s only to those who write such records', async (type, writers) => {
  vi.spyOn(peopleRepository, 'listPeople').mockResolvedValue(ok(PEOPLE))
  await showTo({}, <RecordSharingCard type={type} id="r1" canShare />, {})
  const user = userEvent.setup()
  const who = screen.getByRole('combobox', { name: 'Person' })
  // Four workers and one further option make 5. Waiting for that count also holds the loop back
  // until the people have loaded.
  await waitFor(() => expect(who.children).toHaveLength(1 + WORKERS.length))
  for (const role of WORKERS) {
    await user.selectOptions(who, role)
    expect(screen.getByRole('combobox', { name: 'Access' }).children.length > 1).toBe(writers.includes(role))
  }
})
