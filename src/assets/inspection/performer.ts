import type { InspectionPerformer } from '@/core/inspectionService'

export const PERFORMER_KINDS = ['ME', 'MEMBER', 'EXTERNAL'] as const
export type PerformerKind = (typeof PERFORMER_KINDS)[number]

/** Who made the inspection, as it is entered. */
export const NOBODY = {
  kind: 'ME' as string,
  userId: '',
  name: '',
  company: '',
  qualification: '',
  jobTitle: '',
}

/** Names the text that says what is missing, if anything is. */
export function performerProblem({ kind, userId, name, jobTitle }: typeof NOBODY) {
  if (kind === 'MEMBER' && !userId) return 'memberRequired'
  if (kind === 'EXTERNAL' && !name.trim()) return 'externalNameRequired'
  return jobTitle.trim() ? null : 'jobTitleRequired'
}

export function performerIn({ kind, userId, ...entered }: typeof NOBODY): InspectionPerformer {
  const [name, company, qualification, jobTitle] = [
    entered.name,
    entered.company,
    entered.qualification,
    entered.jobTitle,
  ].map((text) => text.trim()) as [string, string, string, string]
  return {
    ...(kind === 'MEMBER' && { userId }),
    ...(kind === 'EXTERNAL' && { name, company, qualification }),
    jobTitle,
    declaration: 'true',
  }
}
