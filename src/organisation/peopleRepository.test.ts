import { afterEach, expect, test, vi } from 'vitest'
import { answerRequests } from '@/testing/answering'
import { portalService } from '@/core/portalService'
import { peopleRepository, withName } from './peopleRepository'

afterEach(() => vi.unstubAllGlobals())

test('lists a person whose role is not known as somebody who works, and tells whoever chooses of the others', async () => {
  const user = { email: 'a@site.example', full_name: 'A', status: 'active', is_owner: false, created_at: '' }
  answerRequests({
    '/rest/v1/users': [
      { ...user, id: '1', role_id: 'r1' },
      { ...user, id: '2', role_id: null },
    ],
    '/rest/v1/roles': [{ id: 'r1', role_key: 'viewer', name: 'Viewer' }],
  })
  const { data } = await peopleRepository.listPeople()
  expect(data).toMatchObject([
    { id: '1', roleKey: 'viewer', roleName: 'Viewer' },
    { id: '2', roleKey: 'employee', roleName: '' },
  ])
  expect(data?.map((person) => withName(person).onlyAs)).toEqual(['Viewer (read only)', null])
})

const REFUSED = Response.json(
  { success: false, error: { message: 'A VALID EMAIL IS REQUIRED' } },
  { status: 400 },
)
const UNREADABLE = new Response('<html>', { status: 502 })
const NON_2XX = 'Edge Function returned a non-2xx status code'

test.each([
  ['with a reason', REFUSED, 'A VALID EMAIL IS REQUIRED', 'A VALID EMAIL IS REQUIRED'],
  ['by a gateway', UNREADABLE, NON_2XX, NON_2XX],
  ['without a reason', { success: false }, 'Unable to invite this person.', 'Invitation failed.'],
])('says why an invitation is refused %s', async (_, answer, toStaff, toContractor) => {
  answerRequests({ '/functions/v1/invite-site-safety-user': answer })
  const person = { email: 'a', fullName: 'A', roleKey: 'viewer' } as const
  expect((await peopleRepository.invitePerson(person)).message).toBe(toStaff)
  expect((await portalService.invite('c1', 'a', 'A')).message).toBe(toContractor)
})
