import { now } from '@/core/clock'
import { localDay } from '@/core/localMoment'
import { useLoaded } from '@/core/useLoaded'
import { ok, type ServiceResult } from '@/core/serviceResult'
import type { Contractor } from '@/registers/contractorRecords'
import { registersRepository } from '@/registers/registersRepository'
import { peopleRepository, withName, type Person } from './peopleRepository'
import { projectsRepository, type Places } from './projectsRepository'

interface OrgLists extends Places {
  /** Only members who are active. */
  people: (Person & { name: string })[]
  contractors: Contractor[]
}

interface Wanted {
  people?: boolean
  contractors?: boolean
}

const whenWanted = <T>(isWanted: boolean, list: () => Promise<ServiceResult<T[]>>) =>
  isWanted ? list() : Promise.resolve(ok<T[]>([]))

/** What registers let their users choose from, ready for `optionsOf`. A list that cannot be loaded stays as it was. */
export function useOrgLists({ people = false, contractors = false }: Wanted = {}): OrgLists {
  const places = useLoaded(() => projectsRepository.list())
  const members = useLoaded(() => whenWanted(people, () => peopleRepository.listPeople()), [people])
  const companies = useLoaded(
    () => whenWanted(contractors, () => registersRepository.listContractors()),
    [contractors],
  )
  return {
    projects: places.value?.projects ?? [],
    sites: places.value?.sites ?? [],
    people: (members.value ?? []).filter(({ status }) => status === 'active').map(withName),
    contractors: companies.value ?? [],
  }
}

export { formatShortDate as formatLocalDate } from '@/core/formatShortDate'

/** The date in UTC. In America that is tomorrow's all evening: no day counts before it has begun here. */
export function todayIsoDate() {
  const today = new Date(now()).toISOString().slice(0, 10)
  const here = localDay(now())
  return here < today ? here : today
}
