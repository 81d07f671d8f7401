import { render, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import type { PermitPart } from './PermitCard'
import { Warnings } from './Warnings'

/** What a permit's card warns of where nothing but `changes` is amiss. */
function warningsOf(changes: object) {
  const nothing = {
    plans: [],
    otherWatches: [],
    gasTests: [],
    assets: [],
    workers: [],
    checks: [],
    signoffs: [],
  }
  const permit = { status: 'ACTIVE', details: {}, links: {}, seen: { text: 'A' }, approvedHash: 'A' }
  const part = {
    permit: { ...permit, ...nothing, ...changes },
    page: { when: String },
  } as unknown as PermitPart
  render(<Warnings {...part} />)
  return screen
    .queryAllByRole('listitem')
    .map(({ textContent }) => textContent?.replaceAll(/[\u2068\u2069]/g, ''))
}

const LIMITS = { h2s: { value: 10 }, co: { value: 25 } }
const measured = (h2sPpm: number | null, coPpm: number | null) => ({ h2sPpm, coPpm, limits: LIMITS })
const UNMEASURED = measured(null, null)

test.each([
  ['H₂S 11 ppm', [measured(11, 25)], []],
  ['H₂S 11 ppm, then a test without it', [UNMEASURED, measured(11, 25)], ['H₂S']],
  ['CO 26 ppm, then several without it', [UNMEASURED, measured(3, null), measured(10, 26)], ['CO']],
  ['H₂S 11 ppm, then 10 ppm', [UNMEASURED, measured(10, null), measured(11, null)], []],
])('a gas that was too high is to be measured again until it is: %s', (_, gasTests, again) => {
  expect(warningsOf({ gasTests })).toEqual(again.map((gas) => expect.stringMatching(`^Measure ${gas} again`)))
})

test.each([
  ['UNDER_REVIEW', false],
  ['APPROVED', true],
  ['READY', true],
  ['ACTIVE', true],
  ['RESUMED', true],
  ['HANDED_BACK', false],
])('a permit that says something else than what was approved tells so: %s', (status, isTold) => {
  const told = isTold ? [expect.stringMatching('^This permit was changed after its approval')] : []
  expect(warningsOf({ status, seen: { text: 'B' } })).toEqual(told)
})

const crane = { id: 'c', name: 'Crane', code: 'CR-1', expiresAt: null }
const check = { id: 'q', textEn: 'Above 1.8 m?', textAr: null }
const parent = { id: 'p', permitNumber: 'PTW-3', status: 'ACTIVE' }
const sand = { soilType: 'SAND', sidesProfile: 'SLOPE_45', depthM: '7' }
const lift = { plans: [{ loadKg: 4500, heaviestLoadKg: 5200 }, { heaviestLoadKg: null }] }

test.each([
  [{ stoppedBefore: 'Gas' }, /^Work is stopped.*Gas/],
  [{ assets: [{ ...crane, awaitsInspection: 'NEVER_INSPECTED' }] }, /^Crane.*Not inspected/],
  [{ assets: [{ ...crane, awaitsInspection: 'BEFORE_USE' }] }, /^Crane.*Inspection due/],
  [{ assets: [{ ...crane, expiresAt: '2031-03-10' }] }, /^Crane.*CR-1.*expires/],
  [{ workers: [{ id: 'w', fullName: 'Omar', expiresAt: '2031-03-10' }] }, /^Omar.*expires/],
  [
    { links: { parent: { ...parent, otherProject: 'Quay wall' } } },
    /PTW-3 belongs to another project.*Quay wall/,
  ],
  [{ permitType: 'EXCAVATION', details: sand }, /^Sand slides/],
  [{ ...lift, details: { loadWeightTonnes: '8' } }, /holds for 5.2 t at most, and this permit says 8 t/],
  [
    { ...lift, details: { loadWeightTonnes: '4' } },
    /calculated for a load of 4.5 t, and this permit says 4 t/,
  ],
  [
    { cranesLiftKg: 10_000, details: { loadWeightTonnes: '18' } },
    /lifts 10 t at most, and the load weighs 18 t/,
  ],
  [{ plans: [{ title: 'Paint', isOfOtherWork: true }] }, /of another method statement: Paint/],
  [{ freeFallLimit: '1.2' }, /1.2/],
  [{ fireWatchMinutes: '60' }, /60/],
  [{ checks: [{ ...check, nowEn: 'Above 1.2 m?' }] }, /In force now: Above 1.2 m/],
  [{ status: 'SUBMITTED', approvedHash: null, signoffs: [{ signerName: 'Sara', isOutdated: true }] }, /Sara/],
])('before the work goes on, its card tells of %o', (changes, line) => {
  expect(warningsOf(changes)).toEqual([expect.stringMatching(line)])
})

const welding = { permitType: 'HOT_WORK', workers: [{ id: 'w', fullName: 'رامي فتحى' }] }
const lone = { permitType: 'LONE_WORK' }

test.each([
  [
    { permitType: 'CONFINED_SPACE', performerName: 'Amr', details: { emergencyPlan: ' ' } },
    'Not named on this permit: Workers · Person watching entry and exit · Emergency plan',
  ],
  [{ permitType: 'HOT_WORK' }, 'Not named on this permit: Workers · Fire watch'],
  [{ permitType: 'WORK_AT_HEIGHT' }, 'Not named on this permit: Workers'],
  [lone, 'Not named on this permit: Workers'],
  [{ ...lone, performerName: 'Hany' }, undefined],
  [{ permitType: 'GENERAL' }, undefined],
  [{ ...welding, details: { fireWatchName: 'Omar' } }, undefined],
  [{ ...welding, details: { fireWatchName: 'رامى  فتحي' } }, /^رامي فتحى does the hot work, and cannot/],
  [
    {
      ...welding,
      workers: [{ id: 'w', fullName: 'Omar Ali · A-1' }],
      details: { fireWatchName: 'Omar Ali' },
    },
    /^Omar Ali does the hot work, and cannot/,
  ],
  [
    { ...welding, details: { hotWorkPerformer: 'OMAR ali', fireWatchName: 'Omar Ali' } },
    /^OMAR ali does the hot work, and cannot/,
  ],
  [
    { ...welding, details: { fireWatchName: 'Omar' }, otherWatches: ['PTW-7', 'PTW-9'] },
    'Omar is to keep watch elsewhere at the same time: PTW-7، PTW-9',
  ],
])('nobody works unknown to others, nor keeps watch while they weld: %o', (changes, line) => {
  expect(warningsOf(changes)).toEqual(line ? [expect.stringMatching(line)] : [])
})

test.each([
  { links: { parent: { ...parent, otherProject: null, endsBefore: null } } },
  { permitType: 'EXCAVATION', details: { ...sand, depthM: '1.5' } },
  { ...lift, cranesLiftKg: 5200, details: { loadWeightTonnes: '5.2' } },
  // Plans reckon with a reserve.
  { ...lift, cranesLiftKg: null, details: { loadWeightTonnes: '4.1' } },
])('ordinary work is warned of nothing: %o', (changes) => {
  expect(warningsOf(changes)).toEqual([])
})

test('of many warnings the worst comes first', () => {
  const told = warningsOf({
    ...lift,
    assets: [{ ...crane, awaitsInspection: 'NEVER_INSPECTED', expiresAt: '2031-03-10' }],
    links: { parent: { ...parent, otherProject: 'Quay wall' } },
    details: { loadWeightTonnes: '8' },
    stoppedBefore: 'Gas',
  })
  expect(told).toEqual(
    ['Work is stopped', 'The lift plan', 'Crane', 'The cold work', 'Crane'].map((start) =>
      expect.stringMatching(`^${start}`),
    ),
  )
})
