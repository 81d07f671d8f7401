/*
 * Loads the projects and names, then all registers side by side, into a map by report id.
 */
import { ok, type ServiceResult } from '@/core/serviceResult'
import { whileMaking } from '@/documents/whileMaking'
import { loadNames } from '@/organisation/loadNames'
import type { Project } from '@/organisation/projectsRepository'
import type { ReportId, ReportTable } from '@/organisation/reportTable'
import { REPORT_DEFINITIONS } from './reportDefinitions'

export interface LoadedReports {
  projects: Project[]
  tables: ReadonlyMap<ReportId, ServiceResult<ReportTable>>
}

/** Every register. One that fails leaves the others as they are. */
export async function loadAllReports(): Promise<ServiceResult<LoadedReports>> {
  // Awaited first, since each loader needs the names. A definition without a loader yields an
  // empty array, which `flatMap` drops, so the map has no entry for it.
  const { projects, names } = await loadNames()
  const tables = await Promise.all(
    REPORT_DEFINITIONS.flatMap(({ id, load }) =>
      load ? whileMaking(() => load(names)).then((table) => [id, table] as const) : [],
    ),
  )
  return ok({ projects, tables: new Map(tables) })
}
