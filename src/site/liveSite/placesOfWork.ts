import type { SiteZone, ZoneBoard, ZonePermit } from './liveSiteService'

/** A zone in use, or an area that permits name themselves, with the work there. */
export interface PlaceOfWork {
  key: string
  zone: SiteZone | null
  /** Of the area, or "—". */
  area: string
  permits: ZonePermit[]
}

const nameOf = ({ area }: ZonePermit) => area || '—'

/** Every zone in use, then every area in which work without a zone goes on. */
export function placesOfWork({ zones, permits }: ZoneBoard): PlaceOfWork[] {
  const inUse = zones.filter(({ active }) => active)
  const outside = permits.filter(({ zoneId }) => !zoneId)
  return [
    ...inUse.map((zone) => ({
      key: zone.id,
      zone,
      area: '',
      permits: permits.filter(({ zoneId }) => zoneId === zone.id),
    })),
    ...[...new Set(outside.map(nameOf))].map((area) => ({
      key: `area ${area}`,
      zone: null,
      area,
      permits: outside.filter((permit) => nameOf(permit) === area),
    })),
  ]
}
