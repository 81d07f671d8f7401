/*
 * Loads the people and their site identities separately and joins them by user id into one list.
 */
import { useMemo } from 'react'
import { peopleIdentityService, type PersonIdentity } from '@/core/peopleIdentityService'
import { useLoaded } from '@/core/useLoaded'
import { peopleRepository, type Person } from '../peopleRepository'

/** A person of the organisation, with who they are on site as far as that is known. */
export interface Member extends Person {
  identity?: PersonIdentity
}

export function useMembers() {
  const people = useLoaded(() => peopleRepository.listPeople())
  const identities = useLoaded(() => peopleIdentityService.listPeopleIdentity())

  const members = useMemo<Member[]>(() => {
    // Missing identities give an empty map, so the people still appear, just without an
    // `identity`.
    const byPerson = new Map(identities.value?.map((identity) => [identity.userId, identity]))
    return (people.value ?? []).map((person) => ({ ...person, identity: byPerson.get(person.id) }))
  }, [people.value, identities.value])

  // Counts only loading that has no value yet, so a reload keeps the present list in view.
  const isLoading = [people, identities].some(({ loading, value }) => loading && !value)
  // Reloads both, since a change to a person can touch either source.
  const reload = () => Promise.all([people.reload(), identities.reload()])
  return { members, isLoading, reload }
}
