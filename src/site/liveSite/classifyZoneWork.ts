import { isWorking } from '@/permits/permitRecords'
import type { SiteZone, ZonePermit } from './liveSiteService'

export type ZoneWorkClass = 'danger' | 'warn' | 'live' | 'idle'

export const ZONE_CLASS_COLOURS: Record<ZoneWorkClass, string> = {
  danger: '#dc2626',
  warn: '#f59e0b',
  live: '#16a34a',
  idle: '#64748b',
}

/** What a zone is for, where that matters more than its work. */
const TYPE_COLOURS: Partial<Record<SiteZone['zoneType'], string>> = {
  ASSEMBLY_POINT: '#2563eb',
  EXCLUSION: '#991b1b',
}

/** People may be there, though no work may go on. */
export const isHalted = (status: ZonePermit['status']) => status === 'SUSPENDED' || status === 'EXPIRED'

/** How the work of some permits stands: as its worst does. */
export function classifyZoneWork(permits: readonly ZonePermit[]): ZoneWorkClass {
  if (permits.some(({ controlFailures, simops }) => controlFailures > 0 || simops === 'BLOCK'))
    return 'danger'
  if (permits.some(({ status, simops }) => isHalted(status) || simops === 'WARNING')) return 'warn'
  return permits.some(({ status }) => isWorking(status)) ? 'live' : 'idle'
}

export const plotColour = (zone: SiteZone, permits: readonly ZonePermit[]) =>
  TYPE_COLOURS[zone.zoneType] ?? ZONE_CLASS_COLOURS[classifyZoneWork(permits)]
