import { backendService } from '@/core/backendService'
import type { EmergencyPlan } from '@/registers/siteRecords'

export const ROLL_CALL_STATUSES = ['SAFE', 'MISSING', 'NOT_ON_SITE'] as const
export type RollCallStatus = (typeof ROLL_CALL_STATUSES)[number]

export interface RollCallMark {
  status: RollCallStatus
  /** When it was pressed, by this device's clock. */
  at: number
}

export interface RollCallPerson {
  personKey: string
  name: string
  site: string | null
  /** When they clocked out, unless they are still there. */
  leftAt: string | null
  /** None until somebody has accounted for them. */
  status: RollCallStatus | null
}

/** Work under a permit, at which people may be who never clocked in. */
export interface WorkToSearch {
  id: string
  permit: string
  place: string
  /** Whom the permit names. */
  people: string[]
  /** What was measured there last, as "O₂ 8 %". */
  air: { isBad: boolean; testedAt: string; readings: string[] } | null
  /** How people are brought out, as the permit says it. */
  rescue: Partial<Record<'plan' | 'equipment' | 'contact' | 'phone', string>> | null
}

/** Of an emergency plan what is needed at once. */
export interface PlanInForce extends Pick<EmergencyPlan, 'id' | 'title' | 'assemblyPoints' | 'contacts'> {
  /** None for one that holds everywhere. */
  project: string | null
}

export interface RollCall {
  /** When the attendance was read. */
  readAt: string | null
  counts: { safe: number; missing: number; notOnSite: number }
  people: RollCallPerson[]
  works: WorkToSearch[]
  plans: PlanInForce[]
}

/** How many were found and how many were not, for the summary. */
export function countPeople({ counts, people }: Pick<RollCall, 'counts' | 'people'>) {
  const { safe, missing, notOnSite } = counts
  const total = people.length
  return { total, safe, missing, notOnSite, unknown: Math.max(0, total - safe - missing - notOnSite) }
}

const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })

/** Who was found while an emergency lasts. */
class RollCallService {
  read(emergencyId: string) {
    return backend.call(
      'get_norva_site_safety_rollcall',
      { p_emergency_id: emergencyId },
      {
        gives: ({ readAt, counts, people, works, plans }: Partial<RollCall>): RollCall => ({
          readAt: readAt ?? null,
          counts: counts ?? { safe: 0, missing: 0, notOnSite: 0 },
          people: people ?? [],
          works: works ?? [],
          plans: plans ?? [],
        }),
      },
    )
  }

  mark(emergencyId: string, personKey: string, { status, at }: RollCallMark, signal: AbortSignal) {
    return backend.act(
      'mark_norva_site_safety_rollcall',
      {
        p_emergency_id: emergencyId,
        p_person_key: personKey,
        p_status: status,
        p_seconds_ago: Math.round((Date.now() - at) / 1000),
      },
      { signal },
    )
  }
}

export const rollCallService = new RollCallService()
