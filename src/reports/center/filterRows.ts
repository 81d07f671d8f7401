import { localDay } from '@/core/localMoment'
import type { ReportRow } from '@/organisation/reportTable'

export interface Filters {
  project: string
  /** The first and the last day, both included. */
  from: string
  to: string
}

/**
 * The rows that were chosen, by the day that the file prints. What has no day, or cannot belong to a project, is always
 * among them.
 */
export const filterRows = (rows: ReportRow[], { project, from, to }: Filters) =>
  rows.filter(({ date, projectId }) => {
    const day = date && date.length > 10 ? localDay(date) : date
    const isOfProject = !project || projectId === undefined || projectId === project
    return isOfProject && (!day || ((!from || day >= from) && (!to || day <= to)))
  })
