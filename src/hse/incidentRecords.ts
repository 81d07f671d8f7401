import type { CorrectiveAction } from '@/registers/correctiveActionService'

/** What may happen, in the order in which a report offers it. */
export const INCIDENT_CLASSIFICATIONS = [
  'FATALITY',
  'LOST_TIME',
  'RESTRICTED_WORK',
  'MEDICAL_TREATMENT',
  'FIRST_AID',
  'NEAR_MISS',
  'DANGEROUS_OCCURRENCE',
  'OCCUPATIONAL_ILLNESS',
  'PROPERTY_DAMAGE',
  'ENVIRONMENTAL',
  'OTHER',
] as const
export type IncidentClass = (typeof INCIDENT_CLASSIFICATIONS)[number]

/** What every company's statistics count. */
const RECORDABLE_CLASSIFICATIONS: readonly IncidentClass[] = [
  'FATALITY',
  'LOST_TIME',
  'RESTRICTED_WORK',
  'MEDICAL_TREATMENT',
  'OCCUPATIONAL_ILLNESS',
]

/** What the authority has to hear of, whatever its reporter thinks. */
const ALWAYS_SERIOUS_CLASSIFICATIONS: readonly IncidentClass[] = ['FATALITY', 'OCCUPATIONAL_ILLNESS']

/** What somebody could not simply walk away from. */
export const GRAVE_CLASSES: readonly IncidentClass[] = ['FATALITY', 'LOST_TIME', 'OCCUPATIONAL_ILLNESS']

export const isAlwaysSerious = (classification: IncidentClass) =>
  ALWAYS_SERIOUS_CLASSIFICATIONS.includes(classification)

export type IncidentStatus = 'REPORTED' | 'UNDER_INVESTIGATION' | 'CLOSED'

export interface InjuredPerson {
  name: string
  company: string
  jobTitle: string
  injury: string
}

export interface IncidentInvestigation {
  incidentId: string
  problemStatement: string | null
  whys: string[]
  rootCause: string | null
  contributingFactors: string | null
  updatedAt: string
}

export interface IncidentRecord {
  id: string
  classification: IncidentClass
  description: string
  occurredAt: string
  createdAt: string
  status: IncidentStatus
  reportedBy: string
  investigatorId: string | null
  investigationStartedAt: string | null
  closedBy: string | null
  closedAt: string | null
  closureNote: string | null
  projectId: string | null
  siteId: string | null
  /** Could have killed or maimed. */
  isHipo: boolean
  /** The authority has to hear of it within 24 hours. */
  isSerious: boolean
  location: string | null
  injuredPersons: InjuredPerson[]
  lostDays: number | null
  immediateActions: string | null
  contractorName: string | null
  authorityNotifiedAt: string | null
  authorityReference: string | null
  /** Null when there is none, missing when it could not be read. */
  investigation?: IncidentInvestigation | null
}

export interface IncidentAction extends Pick<
  CorrectiveAction,
  'id' | 'title' | 'status' | 'effectiveness' | 'assignedUserId' | 'dueDate'
> {
  sourceId: string
}

/** What somebody reports. */
export interface IncidentReport extends Pick<
  IncidentRecord,
  'classification' | 'description' | 'occurredAt' | 'projectId' | 'isHipo' | 'isSerious' | 'injuredPersons'
> {
  /** As the clock on site showed it. */
  occurredLocal: string
  location: string
  contractorName: string
  lostDays: number | null
  immediateActions: string
}

/** Whether an incident may only be closed once its cause is known. */
export const isRcaRequired = ({
  classification,
  isHipo,
  isSerious,
}: Pick<IncidentRecord, 'classification' | 'isHipo' | 'isSerious'>) =>
  RECORDABLE_CLASSIFICATIONS.includes(classification) ||
  classification === 'DANGEROUS_OCCURRENCE' ||
  isHipo ||
  isSerious

export const isAwaitingNotification = ({
  isSerious,
  authorityNotifiedAt,
}: Pick<IncidentRecord, 'isSerious' | 'authorityNotifiedAt'>) => isSerious && !authorityNotifiedAt

const MINUTE = 60_000
const HOUR = 60 * MINUTE

/** Until when the authority has to be told, from when it happened and not from when it was reported. */
export const notificationDeadline = (occurredAt: string) => Date.parse(occurredAt) + 24 * HOUR

export type NotificationDuty =
  | { state: 'NOTIFIED' | 'NOTIFIED_LATE' }
  | { state: 'OVERDUE'; hours: number }
  | { state: 'URGENT' | 'RUNNING'; hours: number; minutes: number }

/** How an incident stands with the duty to tell the authority; none for one that is not serious. */
export function notificationDuty(
  incident: Pick<IncidentRecord, 'isSerious' | 'occurredAt' | 'authorityNotifiedAt'>,
  now: number,
): NotificationDuty | null {
  const { isSerious, occurredAt, authorityNotifiedAt } = incident
  if (!isSerious) return null
  const deadline = notificationDeadline(occurredAt)
  if (authorityNotifiedAt) {
    return { state: Date.parse(authorityNotifiedAt) > deadline ? 'NOTIFIED_LATE' : 'NOTIFIED' }
  }
  const left = deadline - now
  if (left <= 0) return { state: 'OVERDUE', hours: Math.floor((now - deadline) / HOUR) }
  return {
    state: left < 6 * HOUR ? 'URGENT' : 'RUNNING',
    hours: Math.floor(left / HOUR),
    minutes: Math.floor((left % HOUR) / MINUTE),
  }
}
