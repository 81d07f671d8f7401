import type { JobFunction } from '../peopleIdentityService'
import type { ServiceResult } from '@/core/serviceResult'
import type { Member } from './loadMembers'

/** What the page's cells choose from, and how they carry a choice out. */
export interface PeopleControls {
  /** Everybody sees the people; only the organisation's owner changes them. */
  isOwner: boolean
  jobFunctions: JobFunction[]
  contractors: { id: string; name: string }[]
  change: (operation: () => Promise<ServiceResult<unknown>>) => Promise<unknown>
  askToDeactivate: (member: Member) => void
}

export interface PeopleCellProps {
  member: Member
  controls: PeopleControls
}
