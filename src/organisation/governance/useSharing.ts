import { useAuth } from '@/core/auth'
import { canAuthorRecords, canWriteRecords } from '@/core/roles'
import { useLoaded } from '@/core/useLoaded'
import { governanceRepository, type RecordType, type SharePermission } from '../governanceRepository'
import { peopleRepository, type Person } from '../peopleRepository'

/** With whom a record is shared, and with whom it could be: everyone who may come, but the owner, who sees it anyway. */
export function useSharing(type: RecordType, id: string) {
  const me = useAuth().profile?.id
  const shares = useLoaded(() => governanceRepository.listShares(type, id), [type, id, me])
  const people = useLoaded(() => peopleRepository.listPeople(), [me])
  const choices = (people.value ?? []).filter(
    (person) => person.status !== 'suspended' && !person.isOwner && person.id !== me,
  )
  const reload = () => Promise.all([shares.reload(), people.reload()])
  return { shares: shares.value ?? [], choices, reload }
}

/** What somebody can be given: whoever writes no such records only reads them. */
export function permissionsFor(person: Person | undefined, type: RecordType): readonly SharePermission[] {
  const writes = type === 'TASK' ? canWriteRecords : canAuthorRecords
  return writes(person?.roleKey) ? ['VIEW', 'EDIT', 'APPROVE'] : ['VIEW']
}
