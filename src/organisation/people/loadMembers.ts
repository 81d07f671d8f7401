import { peopleIdentityService, type PersonIdentity } from '../peopleIdentityService'
import { ok, type ServiceResult } from '@/core/serviceResult'
import { peopleRepository, type Person } from '../peopleRepository'

/** A person of the organisation, with who they are on site as far as that is known. */
export interface Member extends Person {
  identity?: PersonIdentity
}

export async function loadMembers(): Promise<ServiceResult<Member[]>> {
  const [people, identities] = await Promise.all([
    peopleRepository.listPeople(),
    peopleIdentityService.listPeopleIdentity(),
  ])
  if (!people.success) return people
  const byPerson = new Map(identities.data?.map((identity) => [identity.userId, identity]))
  return ok(people.data.map((person) => ({ ...person, identity: byPerson.get(person.id) })))
}
