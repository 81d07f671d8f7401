/*
 * Clicks through the approval of prepared lift plans and checks which doubts hold it back, then
 * compares how results and conditions read on screen and on paper. Each case of the table gives a
 * lift, its calculations and the exact questions that the first click on Approve has to raise; a
 * second click then has to send the step. Some cases also name a doubt that is shown without
 * holding anything back. The helpers build records with only the fields that matter here, and cast
 * them to the full types.
 */
import { screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, expect, test, vi } from 'vitest'
import { useAction } from '@/core/useAction'
import { showTo } from '@/testing/showTo'
import type { LiftPlan, LiftPlanCalculation } from '../liftPlanService'
import { ResultView } from '../engineering/ResultView'
import { checkWll } from '../engineering/wllCheck'
import { LiftPlanDetails } from './LiftPlanDetails'
import { LiftPlanDocument } from './LiftPlanDocument'

// A stubbed global that outlives its test would answer for the next one.
afterEach(() => vi.unstubAllGlobals())

/**
 * `more` is spread last, so a case can replace any default, the status included.
 */
const run = (calculatorKey: string, label: string, result: object, more: Partial<LiftPlanCalculation> = {}) =>
  ({
    id: crypto.randomUUID(),
    calculatorKey,
    label,
    status: 'VALID',
    result,
    slingInputs: null,
    radiusM: null,
    loadKg: null,
    heaviestLoadKg: null,
    computedAt: '2026-01-31T10:00:00Z',
    ...more,
  }) as LiftPlanCalculation

/**
 * The status REVIEWED is what brings up the Approve button that the cases click. The limit of 45°
 * decides which sling legs count as too flat.
 */
const planWith = (calculations: LiftPlanCalculation[], more: Partial<LiftPlan> = {}) =>
  ({
    id: 'p1',
    planNumber: 'LP-0001',
    status: 'REVIEWED',
    createdBy: 'author',
    seen: {},
    calculations,
    minSlingAngleDeg: 45,
    details: {},
    personnel: [],
    prestartChecks: [],
    gaps: [],
    workingPermits: [],
    ...more,
  }) as unknown as LiftPlan

/**
 * `useAction` is a hook and has to be called inside a component, hence this wrapper.
 */
const Details = ({ plan }: { plan: LiftPlan }) => (
  <LiftPlanDetails plan={plan} action={useAction()} onChanged={async () => {}} onEdit={() => {}} />
)

const MOVE = 'transition_norva_site_safety_lift_plan'
/**
 * The expected questions are compared word for word with the alert, so a changed translation fails
 * here. This one asks about a failed run by its label: a later passing run clears it under the
 * same label "Crane A", but not under "Crane B".
 */
const A = 'calculation not valid: Crane capacity · Crane A (FAIL)'
/**
 * Expected for a run whose check says REQUIRES_REVIEW: its margin of -500 kg makes it a failure
 * all the same.
 */
const SLING = 'calculation not valid: WLL / SWL check · Sling (FAIL)'
/**
 * Expected where `seen` has an entry for `me`. It comes before the doubts about calculations.
 */
const OWN = 'You wrote part of this. Let a colleague decide, if one can.'
/**
 * This text and the next two stand beside a calculation and raise no question, so the cases list
 * them as `doubt` and not among `asks`.
 */
const FOURTH = 'Count on three legs at most: a fourth may hang slack.'
const FLAT = 'A leg is flatter than 45°: an engineer has to approve this lift.'
const TONNES = 'Calculated for 4.5 kg, not for 4.5 t.'
/**
 * The far end of a typed range counts, with a decimal comma or Arabic digits too: "12 m – 22,5 m"
 * is 22.5. A number that measures something else does not, as in "16 m, boom 40 m". Of several
 * runs with one label the last counts, so 16, 22, 16 asks about 16.
 */
const FAR = 'Crane capacity was calculated for a radius of 16 m, and the plan says 22.5 m.'
/**
 * For slings the flattest angle of a range counts: "60°-45°" is compared as 45.
 */
const STEEP = 'The slings were calculated for 60°, and the plan says 45°.'
/**
 * What matters is the heaviest load that the slings would still pass with, not the one they were
 * calculated for. Slings for 5000 kg that bear 5600 go with a crane calculated for 5500; those
 * that bear 1414 do not go with 9000.
 */
const LIGHT = 'Sling tension was calculated for 1000 kg, and fails with the 9000 kg of another calculation.'
/**
 * The crane passes up to 20500 kg, so a typed 20 t asks nothing and 21 t does. A text with no
 * clear weight, such as "21 kN", asks nothing either.
 */
const GROWN = 'Crane capacity was calculated for 18000 kg, and fails with the 21000 kg that the plan says.'
/**
 * The same excess, but the weight comes from a later weight calculation and not from what was
 * typed.
 */
const WEIGHED =
  'Crane capacity was calculated for 18000 kg, and fails with the 21000 kg of another calculation.'
/**
 * Cases put their own text in place of 38, so "MAX 38" is expected back as it was typed.
 */
const WIND = 'Wind limit 38: m/s, km/h or knots?'
/**
 * Two runs of 9000 kg make up a load of 18 t, so they count as two cranes, and a utilization of
 * 0.95 asks where 0.75 does not. Two runs of 18000 kg each are one crane at both ends of its lift,
 * and 0.95 is accepted there.
 */
const SHARED = 'Two cranes on one load: plan each for three quarters of its load chart at most.'

/**
 * `inputs` is spread last and can replace the equal distribution, as `TWO_LEGS` does.
 */
const sling = (inputs: object, more: Partial<LiftPlanCalculation> = {}, label = '') =>
  run(
    'sling-tension',
    label,
    { check: 'PASS' },
    {
      slingInputs: { distribution: 'EQUAL', angleConvention: 'FROM_HORIZONTAL', ...inputs },
      ...more,
    },
  )
/**
 * Two legs at 45° are just steep enough for the plan, and at 44° they raise `FLAT`.
 */
const legs = (number: number, angleDeg: number) => ({
  legsCarrying: { value: number },
  angleDeg: { value: angleDeg },
})
/**
 * Only the second leg is below 45°, so the case fails if the first angle alone is looked at.
 */
const TWO_LEGS = { distribution: 'TWO_LEG_STATICS', angle1Deg: { value: 60 }, angle2Deg: { value: 44 } }
const craneFor = (loadKg: number, heaviestLoadKg: number, label = '', utilization = 0.75) =>
  run('crane-capacity', label, { check: 'PASS', utilization }, { loadKg, heaviestLoadKg })

/**
 * The elements go by position: a case that names a doubt has to give its details too, if only as
 * an empty object.
 */
type LiftPlanCase = [
  lift: string,
  calculations: LiftPlanCalculation[],
  seen: LiftPlan['seen'],
  asks: string[],
  details?: LiftPlan['details'],
  doubt?: string,
]

// The title takes the first element, so the lift's wording completes the sentence at the end of
// the table.
test.each<LiftPlanCase>([
  [
    'of two cranes one is overloaded',
    [
      run('crane-capacity', 'Crane A', { check: 'FAIL' }),
      run('crane-capacity', 'Crane B', { check: 'PASS' }),
    ],
    {},
    [A],
  ],
  [
    'that crane was calculated again',
    [
      run('crane-capacity', 'Crane A', { check: 'FAIL' }),
      run('crane-capacity', 'Crane A', { check: 'PASS' }),
    ],
    {},
    [],
  ],
  [
    'an assumed sling carries too much',
    [run('wll-check', 'Sling', { check: 'REQUIRES_REVIEW', marginKg: -500 })],
    { me: '2026-01-31T10:00:00Z' },
    [OWN, SLING],
  ],
  [
    'the crane reaches further out than it was calculated for',
    [16, 22, 16].map((radiusM) => run('crane-capacity', '', { check: 'PASS' }, { radiusM })),
    {},
    [FAR],
  ],
  ...[
    '12-22.5 m',
    '~22.5',
    'about 22.5 m',
    'up to 22.5 m',
    '12 m – 22,5 m',
    'between 12 m and 22.5 m',
    'من ١٢ إلى ٢٢٫٥ م',
    'ما بين ١٢ و٢٢٫٥ م',
  ].map((radiusM): LiftPlanCase => [
    `the crane reaches out as far as somebody typed: ${radiusM}`,
    [run('crane-capacity', '', { check: 'PASS' }, { radiusM: 16 })],
    {},
    [FAR],
    { radiusM },
  ]),
  ...['16 m, boom 40 m', '16 m at 45°', '16 m and 30 m high', `16${' '.repeat(9000)}m`].map(
    (radiusM): LiftPlanCase => [
      `what stands behind the radius is no second end: ${radiusM.slice(0, 20)}`,
      [run('crane-capacity', '', { check: 'PASS' }, { radiusM: 16 })],
      {},
      [],
      { radiusM },
    ],
  ),
  ['the slings hang flatter than they were calculated for', [sling(legs(2, 60))], {}, [STEEP]],
  [
    'the slings hang flatter at one end of a range',
    [sling(legs(2, 60))],
    {},
    [STEEP],
    { slingAngleDeg: '60°-45°' },
  ],
  [
    'those above a beam hang flatter than those below it',
    [sling(legs(2, 45), {}, 'above'), sling(legs(2, 90), {}, 'below')],
    {},
    [],
  ],
  [
    'the slings bear less than the crane lifts',
    [sling(legs(2, 45), { loadKg: 1000, heaviestLoadKg: 1414 }), craneFor(9000, 11_300)],
    {},
    [LIGHT],
  ],
  [
    'the crane was calculated with a reserve that the slings bear, too',
    [sling(legs(2, 45), { loadKg: 5000, heaviestLoadKg: 5600 }), craneFor(5500, 7650)],
    {},
    [],
  ],
  ...['21 t, load cell', '21,000 kg', '21.000 kg', '٢١ طن', '21000 كجم'].map(
    (verifiedWeightSource): LiftPlanCase => [
      `the load weighs more than was calculated: ${verifiedWeightSource}`,
      [craneFor(18_000, 20_500)],
      {},
      [GROWN],
      { verifiedWeightSource },
    ],
  ),
  ...['20 t', '3 tags say 21 t', 'as measured', '21 kN'].map((verifiedWeightSource): LiftPlanCase => [
    `the weight is within what the crane lifts, or unclear: ${verifiedWeightSource}`,
    [craneFor(18_000, 20_500)],
    {},
    [],
    { verifiedWeightSource },
  ]),
  [
    'the load was weighed anew',
    [craneFor(18_000, 20_500), run('material-weight', '', { totalMassKg: 21_000 })],
    {},
    [WEIGHED],
  ],
  [
    'two cranes share a load',
    [
      craneFor(9000, 11_000, 'Crane A'),
      craneFor(9000, 11_000, 'Crane B'),
      run('material-weight', '', { totalMassKg: 18_000 }),
    ],
    {},
    [],
    { verifiedWeightSource: '18 t' },
  ],
  [
    'one of two cranes would carry more than its chart once the other one is faster',
    [craneFor(9000, 11_000, 'Crane A'), craneFor(9000, 9500, 'Crane B', 0.95)],
    {},
    [SHARED],
    { verifiedWeightSource: '18 t' },
  ],
  ...['18.2 t', 'as measured'].map((verifiedWeightSource): LiftPlanCase => [
    `one crane was calculated where it picks the load up, and where it sets it down: ${verifiedWeightSource}`,
    [craneFor(18_000, 20_500, 'up'), craneFor(18_000, 18_900, 'down', 0.95)],
    {},
    [],
    { verifiedWeightSource },
  ]),
  ...['38', 'MAX 38', 'بحد أقصى ٣٨', 'الحد الاقصى 38'].map((windLimit): LiftPlanCase => [
    `a wind limit has no unit: ${windLimit}`,
    [],
    {},
    [WIND.replace('38', windLimit)],
    { windLimit },
  ]),
  ...['38 km/h', '١٠م/ث', 'Max 10 (m/s)', '20 knots, gusts 25', 'Beaufort 5', 'Manual, page 12'].map(
    (windLimit): LiftPlanCase => [`a wind limit is clear: ${windLimit}`, [], {}, [], { windLimit }],
  ),
  ['four legs are counted on', [sling(legs(4, 45))], {}, [], {}, FOURTH],
  ['a leg is too flat', [sling(legs(2, 44))], {}, [], {}, FLAT],
  ['the second leg is too flat', [sling(TWO_LEGS)], {}, [], {}, FLAT],
  ['tonnes were typed', [sling({ ...legs(2, 45), loadMassKg: { value: 4.5 } })], {}, [], {}, TONNES],
])('somebody approves a lift in which %s', async (_, calculations, seen, asks, details, doubt) => {
  // A case's own details replace these. Without any, the plan says 22.5 m and 45°, which is why
  // runs for 16 m or 60° raise a question.
  const plan = planWith(calculations, {
    seen,
    details: { radiusM: '22,5 m', slingAngleDeg: '45°', ...details },
  })
  const asked = await showTo({ role: 'admin' }, <Details plan={plan} />, { [MOVE]: { success: true } })
  // A function, because `asked` is read again after each click and fills up as requests go out.
  const isSent = () => asked.includes(`/rest/v1/rpc/${MOVE}`)
  const user = userEvent.setup()
  const approve = screen.getByRole('button', { name: 'Approve' })
  await user.click(approve)
  // Without an alert both sides are an empty string, so a question that nobody expects fails the
  // case as well.
  expect(screen.queryByRole('alert')?.querySelector('strong')?.textContent ?? '').toBe(asks.join(' · '))
  // With a question open the first click must send nothing, and the second one confirms. Without a
  // question the first click has already sent the step.
  if (asks.length > 0) {
    expect(isSent()).toBe(false)
    await user.click(approve)
  }
  await vi.waitFor(() => expect(isSent()).toBe(true))
  // Looks for all three texts, so a doubt that shows up where none is expected fails too.
  expect([FOURTH, FLAT, TONNES].filter((text) => screen.queryByText(text))).toEqual(doubt ? [doubt] : [])
})

/**
 * `as const` keeps the state as the literal `KNOWN` instead of a plain string.
 */
const known = (value: number) => ({ value, state: 'KNOWN' }) as const

test('an overloaded sling reads as a failure when it is calculated, in its plan and on paper', async () => {
  const record = checkWll(known(2000), known(1500), 'tag')
  // `run` sets the status VALID, so a view that went by the status alone would call this
  // overloaded sling valid.
  const plan = planWith([run('wll-check', '', record.result!)])
  const places = (
    <>
      <ResultView result={record} />
      <Details plan={plan} />
      <LiftPlanDocument plan={plan} organization="Nile Gate" />
    </>
  )
  await showTo({ role: 'admin' }, places, {})
  expect(screen.queryAllByText(/Valid/)).toEqual([])
  // One for each of the three places, so none of them may leave the failure out.
  expect(screen.getAllByText(/^Fail/)).toHaveLength(3)
})

// The plan has a condition but no approver's name, and the condition must not vanish with the
// name.
test('whoever approves a plan for another crane reads on which condition it was approved, as its paper says', async () => {
  const plan = planWith([], { approvedByName: null, approvalNote: 'Only below 8 m/s' })
  const places = (
    <>
      <Details plan={plan} />
      <LiftPlanDocument plan={plan} organization="Nile Gate" />
    </>
  )
  await showTo({ role: 'admin' }, places, {})
  // The order is that of the page, details first. The exact text also shows that a missing name
  // leaves no dash before the note.
  expect(screen.getAllByText(/Only below 8 m\/s/).map((text) => text.textContent)).toEqual([
    'Approver: Only below 8 m/s',
    'Only below 8 m/s',
  ])
})
