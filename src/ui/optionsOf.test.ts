import { expect, test } from 'vitest'
import { optionsOf } from './optionsOf'

const offered = (...items: Omit<Parameters<typeof optionsOf>[0][number], 'id'>[]) =>
  optionsOf(
    items.map((item, place) => ({ id: String(place), ...item })),
    { none: '—' },
  ).map(({ label }) => label)

test('behind a name follows the role of whoever may not act, and what tells two of one name apart', () => {
  expect(
    offered(
      { name: 'Mohamed Ahmed', email: 'm.ahmed@demo.example' },
      { name: 'Hala', email: 'hala@demo.example' },
      { name: 'Mohamed Ahmed', email: 'ahmed2@demo.example' },
    ),
  ).toEqual(['—', 'Hala', 'Mohamed Ahmed · ahmed2@demo.example', 'Mohamed Ahmed · m.ahmed@demo.example'])
  expect(offered({ name: 'Omar', email: 'omar@demo.example', onlyAs: 'Viewer' })).toEqual([
    '—',
    'Omar · Viewer',
  ])
  expect(
    offered(
      { name: 'Quay wall', code: 'Q-1', siteName: null },
      { name: 'Quay wall', code: null, siteName: 'Suez' },
      // Nobody can choose it.
      { name: 'Depot', code: 'D-1', status: 'CLOSED' },
      { name: 'Depot', code: 'D-2', status: 'ACTIVE' },
    ),
  ).toEqual(['—', 'Depot', 'Quay wall · Q-1', 'Quay wall · Suez'])
})
