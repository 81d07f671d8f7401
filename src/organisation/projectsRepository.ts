import { backendService } from '@/core/backendService'

export const PROJECT_STATUSES = ['PLANNED', 'ACTIVE', 'ON_HOLD', 'CLOSED'] as const

export interface Project {
  id: string
  name: string
  code: string | null
  /** The change request that the project comes from. */
  mocReference: string | null
  description: string | null
  clientId: string | null
  clientName: string | null
  siteId: string | null
  siteName: string | null
  startDate: string | null
  endDate: string | null
  status: (typeof PROJECT_STATUSES)[number]
  managerUserId: string | null
  managerName: string | null
  counts: {
    tasks: number
    methodStatements: number
    assets: number
    incidents: number
    openCorrectiveActions: number
  }
}

/** "Q-1 - Quay wall". */
export const projectName = ({ code, name }: Pick<Project, 'code' | 'name'>) =>
  code ? `${code} - ${name}` : name

export interface Site {
  id: string
  name: string
  location: string | null
  status: 'ACTIVE' | 'CLOSED'
  clientId: string | null
  clientName: string | null
  projects: number
  assets: number
}

export interface Places {
  sites: Site[]
  projects: Project[]
}

/** Where a record belongs, so that figures can be counted for each project. */
export interface RecordScope {
  projectId: string | null
  siteId: string | null
}

/** The records that have a scope, with their tables, which have the same two columns for it. */
const SCOPED = {
  TASK: 'safety_tasks',
  METHOD_STATEMENT: 'safety_method_statements',
  ASSET: 'safety_equipment',
  INCIDENT: 'safety_incidents',
  EMERGENCY: 'safety_emergency_reports',
}

export type ScopeRecordType = keyof typeof SCOPED

/** What is sent of a project or site: nothing chosen is null. */

const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })
const tables = backendService({ unavailable: 'Service unavailable.' })

const toScope = (scope: Partial<RecordScope> | null): RecordScope => ({
  projectId: scope?.projectId ?? null,
  siteId: scope?.siteId ?? null,
})

class ProjectsRepository {
  list() {
    return backend.call<Partial<Places> | null, Places>(
      'list_norva_site_safety_projects',
      {},
      { gives: (places) => ({ sites: places?.sites ?? [], projects: places?.projects ?? [] }) },
    )
  }

  saveSite(siteId: string | null, fields: object) {
    return backend.callOnce<{ siteId: string }>('save_norva_site_safety_site', {
      p_site_id: siteId,
      p_fields: fields,
    })
  }

  saveProject(projectId: string | null, fields: object) {
    return backend.callOnce<{ projectId: string }>('save_norva_site_safety_project', {
      p_project_id: projectId,
      p_fields: fields,
    })
  }

  setScope(type: ScopeRecordType, id: string, { projectId, siteId }: RecordScope) {
    return backend.call(
      'set_norva_site_safety_record_scope',
      {
        p_type: type,
        p_id: id,
        p_project_id: projectId,
        p_site_id: siteId,
      },
      { gives: toScope },
    )
  }

  getScope(type: ScopeRecordType, id: string) {
    return tables.ask<{ project_id: string | null; site_id: string | null } | null, RecordScope>(
      (client) =>
        client
          .from(SCOPED[type] as 'safety_tasks')
          .select('project_id, site_id')
          .eq('id', id)
          .maybeSingle(),
      { gives: (row) => toScope({ projectId: row?.project_id, siteId: row?.site_id }) },
    )
  }

  /** What the project is called that a record lies on; '' without one, and when it cannot be read. */
  async projectNameOf(type: ScopeRecordType, id: string) {
    const [scope, places] = await Promise.all([this.getScope(type, id), this.list()])
    return places.data?.projects.find((project) => project.id === scope.data?.projectId)?.name ?? ''
  }
}

export const projectsRepository = new ProjectsRepository()
