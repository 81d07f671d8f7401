/*
 * Filters permits by search, project and type, sorts what is left and gathers it into groups by
 * project and place. Sorting comes first, so each group keeps the chosen order inside, while the
 * groups themselves go by name.
 */
import { finder } from '@/core/finding'
import type { LibraryPermit } from '../permitRepository'

export type LibrarySort = 'newest' | 'oldest' | 'number'

interface Wanted {
  search: string
  /** Empty for all. */
  project: string
  /**
   * Empty for all, as with the project.
   */
  type: string
  sort: LibrarySort
}

interface PermitGroup {
  project: string
  area: string
  permits: LibraryPermit[]
}

const ORDERS: Record<LibrarySort, (one: LibraryPermit, other: LibraryPermit) => number> = {
  // Moments are compared as text, which follows time only while they share one sortable format.
  newest: (one, other) => other.createdAt.localeCompare(one.createdAt),
  oldest: (one, other) => one.createdAt.localeCompare(other.createdAt),
  // Numeric comparison puts P-9 before P-10.
  number: (one, other) => one.permitNumber.localeCompare(other.permitNumber, undefined, { numeric: true }),
}

/** The permits that are asked for, by project and place. */
export function groupPermits(permits: LibraryPermit[], { search, project, type, sort }: Wanted) {
  const isFound = finder(search)
  const found = permits.filter(
    (permit) =>
      (!project || permit.project === project) &&
      (!type || permit.permitType === type) &&
      isFound([
        permit.permitNumber,
        permit.description,
        permit.area,
        permit.zone,
        permit.contractor,
        permit.requestedBy,
      ]),
  )
  const groups = new Map<string, PermitGroup>()
  for (const permit of found.toSorted(ORDERS[sort])) {
    // The zone wins over the area, and an empty zone falls back to it.
    const place = { project: permit.project ?? '', area: permit.zone || permit.area || '' }
    // As JSON the two names cannot run together: "A B" with "C" stays apart from "A" with "B C".
    const key = JSON.stringify(place)
    const group = groups.get(key) ?? { ...place, permits: [] }
    group.permits.push(permit)
    groups.set(key, group)
  }
  // An empty project name sorts first.
  return [...groups.values()].toSorted(
    (one, other) => one.project.localeCompare(other.project) || one.area.localeCompare(other.area),
  )
}
