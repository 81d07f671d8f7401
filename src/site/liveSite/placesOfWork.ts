import { wordsOf } from '@/core/words'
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

/** Every zone in use, then every area in which work without a zone goes on. An area that is called as a zone is that zone. */
export function placesOfWork({ zones, permits }: ZoneBoard): PlaceOfWork[] {
  const outside = permits.filter(({ zoneId }) => !zoneId)
  const areas = new Map(outside.map(({ area }) => [area, wordsOf(area ?? '')]))
  const inUse = zones.filter(({ active }) => active).map((zone) => ({ zone, words: wordsOf(zone.name) }))
  const unzoned = outside.filter(({ area }) => !inUse.some(({ words }) => words === areas.get(area)))
  return [
    ...inUse.map(({ zone, words }) => ({
      key: zone.id,
      zone,
      area: '',
      permits: permits.filter(({ zoneId, area }) =>
        zoneId ? zoneId === zone.id : areas.get(area) === words,
      ),
    })),
    ...[...new Set(unzoned.map(nameOf))].map((area) => ({
      key: `area ${area}`,
      zone: null,
      area,
      permits: unzoned.filter((permit) => nameOf(permit) === area),
    })),
  ]
}
