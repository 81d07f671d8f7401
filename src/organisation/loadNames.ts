import { personName } from '@/core/personName'
import { peopleRepository } from './peopleRepository'
import { projectsRepository, type Project } from './projectsRepository'
import type { Names } from './reportTable'

const lookup = (names: [id: string, name: string][]) => {
  const byId = new Map(names)
  return (id: string | null) => byId.get(id ?? '') ?? ''
}

/** The names that registers are written with. Where people or projects cannot be read, they leave them out. */
export async function loadNames(): Promise<{ projects: Project[]; names: Names }> {
  const [people, places] = await Promise.all([peopleRepository.listPeople(), projectsRepository.list()])
  const projects = places.data?.projects ?? []
  const names = {
    person: lookup((people.data ?? []).map((person) => [person.id, personName(person)])),
    project: lookup(projects.map(({ id, name }) => [id, name])),
  }
  return { projects, names }
}
