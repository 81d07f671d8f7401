/*
 * Checks how permits decide the class of a zone, and how permits are shared out among zones and
 * areas.
 */
import { expect, test } from 'vitest'
import { classifyZoneWork } from './classifyZoneWork'
import type { SiteZone, ZonePermit } from './liveSiteService'
import { placesOfWork } from './placesOfWork'

/**
 * The defaults hold no alarm, so a case names only the fields that matter to it.
 */
const permit = (fields: Partial<ZonePermit>): ZonePermit => ({
  id: 'p',
  number: 'PTW-00001',
  type: 'GENERAL',
  status: 'ACTIVE',
  area: null,
  zoneId: null,
  simops: 'ALLOW',
  isolations: 0,
  controlFailures: 0,
  ...fields,
})

const zone = (id: string, name: string, active = true) => ({ id, name, active }) as SiteZone

// The first two rows show danger winning over a suspension, by a failed control and by a blocked
// SIMOPS. An empty list is idle, since some() finds nothing in it.
test.each([
  ['danger', [{ controlFailures: 1 }, { status: 'SUSPENDED' }]],
  ['danger', [{ status: 'SUSPENDED', simops: 'BLOCK' }]],
  ['warn', [{ status: 'SUSPENDED' }, {}]],
  ['warn', [{ status: 'EXPIRED' }, {}]],
  ['warn', [{ simops: 'WARNING' }]],
  ['live', [{ status: 'RESUMED' }]],
  ['idle', [{ status: 'HANDED_BACK' }]],
  ['idle', []],
] as const)('a zone is %s by its worst permit: %j', (expected, permits) => {
  expect(classifyZoneWork(permits.map((fields) => permit(fields)))).toBe(expected)
})

test('work without a zone stands under its area, or in each zone that is called so, and unused zones under none', () => {
  // Permit 2 has a zone id and goes to that zone alone. Permit 5 has only an area, whose words
  // match zones a and c, so it stands in both. Zone b is not active, so its name does not catch
  // permits 1 and 4, and Quay becomes an area.
  const places = placesOfWork({
    zones: [
      zone('a', 'Laydown area 2'),
      zone('b', 'Quay', false),
      zone('c', 'Laydown area 2'),
      zone('d', 'Yard'),
    ],
    permits: [
      permit({ id: '1', area: 'Quay' }),
      permit({ id: '2', zoneId: 'a' }),
      permit({ id: '3' }),
      permit({ id: '4', area: 'Quay' }),
      permit({ id: '5', area: 'laydown area-2 ' }),
    ],
    observations: null,
  })
  expect(
    places.map(({ zone: where, area, permits }) => [where?.id ?? area, permits.map(({ id }) => id)]),
  ).toEqual([
    ['a', ['2', '5']],
    ['c', ['5']],
    ['d', []],
    ['Quay', ['1', '4']],
    ['—', ['3']],
  ])
})
