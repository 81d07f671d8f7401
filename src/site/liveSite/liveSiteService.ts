import { backendService, nothing } from '@/core/backendService'
import type { PermitType } from '@/work/permitTypes'
import type { PermitStatus } from '@/permits/permitRecords'

export const ZONE_TYPES = ['WORK_AREA', 'CONTROLLED', 'EXCLUSION', 'ASSEMBLY_POINT'] as const

export interface SiteZone {
  id: string
  name: string
  zoneType: (typeof ZONE_TYPES)[number]
  projectId: string | null
  description: string | null
  latitude: number | null
  longitude: number | null
  radiusM: number | null
  active: boolean
}

export interface ZonePermit {
  id: string
  number: string
  type: PermitType
  status: PermitStatus
  area: string | null
  /** None too when the zone is no longer in use. */
  zoneId: string | null
  /** Beside the other permits there. */
  simops: 'ALLOW' | 'WARNING' | 'BLOCK' | null
  /** In force. */
  isolations: number
  controlFailures: number
}

export interface Hazard {
  id: string
  severity: string
  location: string | null
  description: string
}

export interface ZoneBoard {
  zones: SiteZone[]
  permits: ZonePermit[]
  observations: Hazard[] | null
}

interface Place {
  id: string
  number: string
  area: string | null
}

/** What went on and what was wrong on a site at one moment. */
export interface SiteSnapshot {
  /** Also work that was handed back, while somebody still looks out for fire there. */
  permitsWorking: (Place & { fireWatchUntil?: string | null })[]
  permitsSuspended: (Place & { status?: string; reason?: string | null })[]
  isolations: { title: string; status: string }[]
  /** What crews have left behind. A handover that is older has none. */
  knownPlaces?: { id: string; area?: string; since: string; kind?: string; typed?: string }[]
  openHazards: Hazard[]
  controlFailures: { control: string; controlAr: string; result: string; permit: string | null }[]
  incidents24h: { classification: string; description: string }[]
  changesInProgress: { number: string; title: string }[]
  emergenciesOpen: { description: string }[]
  overdueActions: number
  pendingApprovals: number
  stopWorkRequests: number
}

export const HANDOVER_SHIFTS = ['DAY', 'NIGHT', 'OTHER'] as const
export type HandoverShift = (typeof HANDOVER_SHIFTS)[number]

export interface ShiftHandover {
  id: string
  shiftDate: string
  shift: HandoverShift
  projectId: string | null
  status: 'PREPARED' | 'ACKNOWLEDGED'
  outgoingUserId: string
  outgoingName: string
  preparedAt: string
  outgoingNotes: string | null
  snapshot: SiteSnapshot
  incomingName: string | null
  acknowledgedAt: string | null
  acknowledgementNote: string | null
}

/** How many handovers are shown at once. */
export const MOST_HANDOVERS = 60

export interface ShiftLogbook {
  entries: ShiftHandover[]
}

interface NewHandover {
  projectId: string
  shiftDate: string
  shift: string
  notes: string
}

const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })

/** The site as it is now, and as one shift leaves it to the next. */
class LiveSiteService {
  readBoard() {
    return backend.call<ZoneBoard>('get_norva_site_safety_zone_board')
  }

  /** Changes only the given fields; without an id it adds a zone. */
  saveZone(id: string | null, fields: object) {
    return backend.callOnce('save_norva_site_safety_zone', { p_id: id, p_fields: fields }, { gives: nothing })
  }

  /** All sites together. */
  readSiteNow() {
    return backend.call<SiteSnapshot>('get_norva_site_safety_site_now')
  }

  /** The newest handovers, or those of a day. */
  readLogbook(day?: string) {
    return backend.call<ShiftLogbook>(
      'list_norva_site_safety_shift_logbook',
      day ? { p_shift_date: day } : {},
    )
  }

  prepareHandover({ projectId, shiftDate, shift, notes }: NewHandover) {
    return backend.callOnce(
      'prepare_norva_site_safety_shift_handover',
      { p_project_id: projectId || null, p_shift_date: shiftDate, p_shift: shift, p_notes: notes },
      { gives: nothing },
    )
  }

  acknowledgeHandover(id: string, note: string) {
    return backend.act('acknowledge_norva_site_safety_shift_handover', { p_id: id, p_note: note })
  }
}

export const liveSiteService = new LiveSiteService()
