import { canWriteRecords } from '@/core/roles'
import { peopleRepository, withName } from '@/organisation/peopleRepository'

export interface Inspector {
  id: string
  name: string
}

/** Who may have made an inspection; nobody when that cannot be read. */
export async function readInspectors(): Promise<Inspector[]> {
  const people = await peopleRepository.listPeople()
  return (people.data ?? [])
    .filter(({ status, roleKey, isOwner }) => status === 'active' && (isOwner || canWriteRecords(roleKey)))
    .map(withName)
    .map(({ id, name }) => ({ id, name }))
}
