import type { useAction } from '@/core/useAction'
import type { Project } from '@/organisation/projectsRepository'

/** What each part of the page of man-hours gets. */
export interface ManHoursPart {
  projects: Project[]
  action: ReturnType<typeof useAction>
  onChanged: () => Promise<unknown>
}
