/*
 * Fills in the forms, submits them and compares what was sent with what the tables of jobs say a
 * task must keep. Each test enters its values first and then leaves submitting and comparing to
 * `expectKept`. Full examples, one value in every number, and answers that must not count are
 * covered in turn.
 */
import { screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { ACTIVITY_KEYS, type SafetyActivityKey } from '@/work/activities'
import { BARE_JOBS } from './bareJobs'
import { EXAMPLE_JOBS, type Entries, type Kept } from './exampleJobs'
import { openForm, submit } from './openForm'

/** No company may tighten what these check, so they are stored without limits. */
const UNGOVERNED = [
  'volume',
  'atmosphere',
  'maxSlope',
  'steelErectionBoltCheck',
  'nioshLift',
  'masonryAccessZone',
  'storageCompatibility',
  'gfciCompliance',
  'toolSetupCompliance',
  'noiseExposure',
]

type Form = ReturnType<typeof openForm>

async function expectKept({ sent, enter }: Form, { context, results = {} }: Kept) {
  enter({ title: '  Job  ' })
  submit()
  // What was sent is read only after the task's page has opened, since submitting runs
  // asynchronously.
  await screen.findByText(/^opened \/tasks\/t1/)
  expect(sent.task).toMatchObject({ p_title: 'Job', p_description: null })
  expect(sent.task!.p_context).toEqual(context)
  const recorded = sent.results.map(({ p_outputs, p_inputs }) => [p_outputs.kind, p_inputs])
  // Compares lists of pairs, so a missing, extra or reordered result fails as well as a wrong
  // input.
  expect(recorded).toEqual(Object.entries(results))
  for (const { p_outputs } of sent.results) {
    // Holds both ways: the listed kinds must come without limits, and any other kind must have
    // them.
    expect('governingLimits' in p_outputs).toBe(!UNGOVERNED.includes(p_outputs.kind))
  }
}

afterEach(() => vi.unstubAllGlobals())

test.each(ACTIVITY_KEYS)('a task keeps exactly what was entered: %s', async (activity) => {
  const job = EXAMPLE_JOBS[activity]
  const filled = openForm(activity)
  filled.enter(job.entries)
  await expectKept(filled, job)
})

test.each(
  ACTIVITY_KEYS.flatMap((activity) => {
    // Where `emptied` is not given, clearing the numbers must leave the same as touching nothing.
    const { untouched, emptied = untouched, zeros, negatives } = BARE_JOBS[activity]
    return [
      [activity, 'nothing', undefined, untouched],
      [activity, 'emptied fields', '', emptied],
      [activity, 'zeros', '0', zeros],
      [activity, 'negative numbers', '-1', negatives],
    ] as const
  }),
)('each activity keeps numbers by its own rules: %s, %s', async (activity, _, value, kept) => {
  const form = openForm(activity)
  // Compared with undefined because '' is a value to enter here; a plain truth test would skip the
  // emptied case.
  if (value !== undefined) form.enterEverywhere(value)
  await expectKept(form, kept)
})

const { DEMOLITION, LADDERS_STAIRWAYS, GAS_CYLINDERS, SILICA_DUST } = BARE_JOBS
const samples = [{ concentrationUgM3: 24, hours: 8 }]

// The steps run in order, and entering true clicks a box, so a second true clears it. For the
// barrier: tick, type 2 and 1, untick, and nothing of it may remain. For silica the first click
// clears a box that starts ticked, and the last ticks it again, which makes the earlier result
// null.
test.each<[string, SafetyActivityKey, Entries[], Kept]>([
  [
    'a chute steeper than upright',
    'DEMOLITION',
    [{ dropDistanceM: '7', chuteAngleFromHorizontalDeg: '95' }],
    {
      context: { ...DEMOLITION.untouched.context, dropDistanceM: 7 },
      results: { demolitionChuteSafety: { dropDistanceM: 7, chuteAngleFromHorizontalDeg: null } },
    },
  ],
  [
    'a ladder whose foot is further away than it is long',
    'LADDERS_STAIRWAYS',
    [{ workingLengthM: '2', baseDistanceM: '3' }],
    LADDERS_STAIRWAYS.untouched,
  ],
  [
    'a barrier that is not there after all',
    'GAS_CYLINDERS',
    [
      { barrierPresent: true },
      { barrierHeightM: '2', barrierFireRatingHours: '1' },
      { barrierPresent: true },
    ],
    GAS_CYLINDERS.untouched,
  ],
  [
    'an earlier result when there can be none',
    'SILICA_DUST',
    [
      { isInitialMonitoring: true },
      { previousResultBelowActionLevel7DaysApart: true },
      { isInitialMonitoring: true, 'concentration-0': '24', 'hours-0': '8' },
    ],
    {
      context: { ...SILICA_DUST.untouched.context, silicaSamples: samples, isInitialMonitoring: true },
      results: {
        silicaExposure: {
          samples,
          isInitialMonitoring: true,
          previousResultBelowActionLevel7DaysApart: null,
          respiratorDaysPerYear: null,
        },
      },
    },
  ],
])('%s does not count', async (_, activity, steps, kept) => {
  const form = openForm(activity)
  steps.forEach(form.enter)
  await expectKept(form, kept)
})
