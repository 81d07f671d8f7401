import { personName } from '@/core/personName'
import { ok, type ServiceResult } from '@/core/serviceResult'
import { fetchAllTexts } from '@/core/translations'
import { whileMaking } from '@/documents/whileMaking'
import { peopleRepository } from '@/organisation/peopleRepository'
import { projectsRepository, type Project } from '@/organisation/projectsRepository'
import { REPORT_DEFINITIONS, type ReportId } from './reportDefinitions'
import type { Names, ReportTable } from '@/organisation/reportTable'

const lookup = (names: [id: string, name: string][]) => {
  const byId = new Map(names)
  return (id: string | null) => byId.get(id ?? '') ?? ''
}

/** Where people or projects cannot be read, registers leave out their names. */
async function loadNames(): Promise<{ projects: Project[]; names: Names }> {
  const [people, places] = await Promise.all([peopleRepository.listPeople(), projectsRepository.list()])
  const projects = places.data?.projects ?? []
  const names = {
    person: lookup((people.data ?? []).map((person) => [person.id, personName(person)])),
    project: lookup(projects.map(({ id, name }) => [id, name])),
  }
  return { projects, names }
}

/** Registers use the texts of every area that they come from. */
const prepare = async () => (await Promise.all([loadNames(), fetchAllTexts()]))[0]

export async function loadReport(id: ReportId): Promise<ServiceResult<ReportTable>> {
  const { names } = await prepare()
  return whileMaking(async () => REPORT_DEFINITIONS.find((report) => report.id === id)!.load!(names))
}

export interface LoadedReports {
  projects: Project[]
  tables: ReadonlyMap<ReportId, ServiceResult<ReportTable>>
}

/** Every register. One that fails leaves the others as they are. */
export async function loadAllReports(): Promise<ServiceResult<LoadedReports>> {
  const { projects, names } = await prepare()
  const tables = await Promise.all(
    REPORT_DEFINITIONS.flatMap(({ id, load }) =>
      load ? whileMaking(() => load(names)).then((table) => [id, table] as const) : [],
    ),
  )
  return ok({ projects, tables: new Map(tables) })
}
