import { backendService, listOf } from '@/core/backendService'
import { codeText } from '@/core/codeText'
import { personName } from '@/core/personName'
import { canWriteRecords, type RoleKey } from '@/core/roles'
import { ok, type ServiceResult } from '@/core/serviceResult'

export interface Person {
  id: string
  email: string
  fullName: string
  status: 'active' | 'invited' | 'suspended'
  isOwner: boolean
  roleKey: RoleKey
  roleName: string
  createdAt: string
}

/** For lists to choose from. Whoever could not act on what they are given has their role there. */
export const withName = (person: Person) => ({
  ...person,
  name: personName(person),
  onlyAs:
    person.isOwner || canWriteRecords(person.roleKey) ? null : codeText('common', 'roles', person.roleKey),
})

interface InvitationRequest {
  email: string
  fullName: string
  roleKey: RoleKey
}

interface InvitedPerson {
  userId: string
  emailSent: boolean
  /** Why the mail with the code was not sent. */
  emailError: string | null
}

interface UserRow {
  id: string
  email: string
  full_name: string
  status: Person['status']
  is_owner: boolean
  created_at: string
  role_id: string | null
}

interface RoleRow {
  id: string
  role_key: RoleKey
  name: string
}

const backend = backendService({ unavailable: 'People service unavailable.' })
const inviting = backendService({
  unavailable: 'Invitation service unavailable.',
  refused: 'Unable to invite this person.',
})

function toPerson(user: UserRow, role: RoleRow | undefined): Person {
  return {
    id: user.id,
    email: user.email,
    fullName: user.full_name,
    status: user.status,
    isOwner: user.is_owner,
    roleKey: role?.role_key ?? 'employee',
    roleName: role?.name ?? '',
    createdAt: user.created_at,
  }
}

class PeopleRepository {
  /** The organisation's members, who came first first. */
  async listPeople(): Promise<ServiceResult<Person[]>> {
    const [users, roles] = await Promise.all([
      backend.list<UserRow>((client) =>
        client
          .from('users')
          .select('id, email, full_name, status, is_owner, created_at, role_id')
          .order('created_at'),
      ),
      backend.ask((client) => client.from('roles').select('id, role_key, name'), {
        gives: listOf<RoleRow>,
      }),
    ])
    if (!users.success) return users
    if (!roles.success) return roles
    const rolesById = new Map(roles.data.map((role) => [role.id, role]))
    return ok(users.data.map((user) => toPerson(user, rolesById.get(user.role_id ?? ''))))
  }

  invitePerson(request: InvitationRequest) {
    return inviting.invoke<InvitedPerson>('invite-site-safety-user', request)
  }
}

export const peopleRepository = new PeopleRepository()
