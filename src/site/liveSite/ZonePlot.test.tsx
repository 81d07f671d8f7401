/*
 * Draws three zones at the same coordinates and checks that marks, not only colours, tell their
 * state, in the plot and in the legend.
 */
import { render } from '@testing-library/react'
import { expect, test } from 'vitest'
import type { PlaceOfWork } from './placesOfWork'
import { ZonePlot } from './ZonePlot'

const place = (id: string, permit: object) =>
  ({
    key: id,
    zone: { id, name: 'Quay', zoneType: 'WORK_AREA', latitude: 30, longitude: 31 },
    permits: [{ status: 'ACTIVE', simops: 'ALLOW', controlFailures: 0, ...permit }],
  }) as PlaceOfWork

test('whoever sees no colours tells a zone in danger from one at work, also by the legend', () => {
  const places = [
    place('pump', { controlFailures: 1 }),
    place('crane', { status: 'SUSPENDED' }),
    place('wall', {}),
  ]
  const { container } = render(<ZonePlot places={places} />)
  const textsOf = (selector: string) =>
    [...container.querySelectorAll(selector)].map(({ textContent }) => textContent)
  // Each group ends with its count, after the name, so last-child picks the counts. Work that runs
  // normally has no mark, hence the bare 1.
  expect(textsOf('text:last-child')).toEqual(['✕ 1', '! 1', '1'])
  expect(textsOf('li')).toEqual([
    '✕ control failure or blocked SIMOPS',
    '! suspended or SIMOPS warning',
    'work in progress',
    'no work in progress',
  ])
})
