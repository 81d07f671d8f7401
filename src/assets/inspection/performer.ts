import { keepOnDevice, readFromDevice } from '@/core/deviceStorage'
import type { InspectionPerformer } from '@/offline/inspectionService'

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

const titleKey = (userId: string) => `norva_site_safety_job_title_${userId}`

/** The signed-in person, with the title that they entered last: one who inspects twenty machines types it once. */
export const myself = (userId = '') => ({ ...NOBODY, jobTitle: readFromDevice(titleKey(userId)) ?? '' })

export function rememberTitle(userId: string | undefined, { kind, jobTitle }: typeof NOBODY) {
  if (userId && kind === 'ME') keepOnDevice(titleKey(userId), jobTitle.trim())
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
