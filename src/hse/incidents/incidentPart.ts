import type { useAction } from '@/core/useAction'
import type { IncidentRecord } from '../incidentRecords'

/** What each part of an unfolded incident gets. */
export interface IncidentPart {
  incident: IncidentRecord
  action: ReturnType<typeof useAction>
  onChanged: () => Promise<unknown>
}

/** Who may be made responsible for something. */
export interface Assignee {
  id: string
  name: string
}
