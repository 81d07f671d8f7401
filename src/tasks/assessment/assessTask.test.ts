/*
 * Checks how a task's stored answers and calculator results become a readiness, the findings
 * behind it and the words for both. Most cases build a small task with planned() and pass it to
 * assessTask. The later ones go through useAssessment or describeContext, where dates, headings
 * and the labels of the form come in. Texts are compared in real translations, so a change of
 * wording can fail these tests too.
 */
import { renderHook } from '@testing-library/react'
import i18next from 'i18next'
import { expect, test } from 'vitest'
import { ACTIVITY_KEYS, type SafetyActivityKey } from '@/work/activities'
import { EXAMPLE_JOBS } from '../forms/exampleJobs'
import { calculate } from '../forms/recordResults'
import type { TaskDetail } from '../taskRepository'
import { assessTask, type Finding, type Readiness } from './assessTask'
import { describeContext } from './describeContext'
import { useAssessment } from './useAssessment'

/**
 * Builds just the parts of a task that the assessment reads. Each result is split into its inputs
 * and its outputs, and everything except "inputs" counts as output. The empty "unread" matters:
 * with unread calculations or context, assessTask answers null.
 */
const planned = (activityKey: SafetyActivityKey, context: object, results: object[] = []) =>
  ({
    activityKey,
    context: Object.entries(context).map(([fieldKey, fieldValue]) => ({ fieldKey, fieldValue })),
    calculations: results.map(({ inputs = {}, ...outputs }: { inputs?: object }, place) => ({
      id: `c${place}`,
      inputs,
      outputs,
    })),
    unread: {},
  }) as TaskDetail

const assess = (task: TaskDetail) => assessTask(task, i18next.getFixedT('en', 'tasks') as never, 'en')

/**
 * Leaves nothing to do. For the two questions about nearness the good answer is false, for the
 * others it is true.
 */
const CHECKED = {
  preShiftInspectionCompleted: true,
  reverseAlarmOrObserverInPlace: true,
  seatBeltsFittedAndWorn: true,
  ropsFitted: true,
  pedestrianSeparationInPlace: true,
  nearExcavationEdge: false,
  nearOverheadPowerLines: false,
}
const DUSTLESS = { noDrySweepingOrCompressedAir: true, writtenControlPlanInPlace: true }
/**
 * At 1 m no fall protection is required, so the missing fall clearance is not asked for. At 5 m it
 * is required, and the clearance turns up as UNCHECKED.
 */
const LOW = { kind: 'fallProtectionTrigger', workingHeightM: 1, fallProtectionRequired: false }
const HIGH = { ...LOW, workingHeightM: 5, fallProtectionRequired: true }
/**
 * Lacks the entry depth, so the check was begun but cannot be calculated. That makes it DECIDE,
 * where a check without any entries would be UNCHECKED.
 */
const BAD_AIR = {
  measuredOxygenPercent: 15,
  measuredFlammablePercentOfLfl: 40,
  hasEngulfmentPotential: false,
  hasConfigurationHazard: false,
  hasOtherRecognizedHazard: false,
}
/**
 * One sample of 25 over 8 hours gives an average of 25 for an 8-hour day. As the result only asks
 * for something to be provided, it also excuses the unticked Table 1 box, and TO_PROVIDE stands
 * alone.
 */
const WITH_RESPIRATORS = {
  kind: 'silicaExposure',
  inputs: { samples: [{ concentrationUgM3: 25, hours: 8 }] },
  twaUgM3: 25,
  medicalSurveillanceRequired: true,
}
/**
 * A result that is met excuses the missing hearing protection. Once it is not met, the same answer
 * is UNTICKED as well.
 */
const QUIET = { kind: 'noiseExposure', exposureCompliant: true }
/**
 * Stops the work unless the line is confirmed dead and grounded: then the same result becomes
 * DECIDE, and the work waits.
 */
const TOO_CLOSE = { kind: 'powerLineClearance', clearanceCompliant: false }
const OVERLOADED = { kind: 'slingTension', tensionPerLegKg: 900, compliant: false }

// Each row holds the activity, its answers, its results, the readiness and then the group of each
// finding. The readiness follows the gravest group: NOT_MET stops, DECIDE and UNTICKED wait,
// TO_PROVIDE provides, anything else asks to confirm, and no finding means GO.
test.each<[SafetyActivityKey, object, object[], Readiness, ...Finding['group'][]]>([
  ['VEHICLES', CHECKED, [], 'GO'],
  ['VEHICLES', { ...CHECKED, ropsFitted: false }, [], 'WAIT', 'UNTICKED'],
  ['VEHICLES', { ...CHECKED, nearOverheadPowerLines: true }, [], 'PROVIDE', 'TO_PROVIDE'],
  ['LIFTING', {}, [OVERLOADED], 'STOP', 'NOT_MET'],
  ['LIFTING', { legs: 2 }, [], 'CONFIRM', 'UNCHECKED'],
  ['LIFTING', { loadKg: 5000, legAngleFromHorizontalDeg: 60 }, [], 'WAIT', 'DECIDE'],
  ['CONFINED_SPACES', BAD_AIR, [], 'WAIT', 'DECIDE'],
  // All was entered, but the result was lost on its way.
  ['CONFINED_SPACES', { ...BAD_AIR, entryDepthM: 2 }, [], 'WAIT', 'DECIDE'],
  ['HOT_WORK', { combustibleConstructionContact: true }, [], 'WAIT', 'DECIDE'],
  ['EXCAVATION', {}, [], 'CONFIRM', 'UNCHECKED', 'UNCHECKED', 'UNCHECKED', 'UNCHECKED'],
  ['HOT_WORK', {}, [{ kind: 'hotWorkFireWatch', fireWatchRequired: false }], 'CONFIRM', 'UNJUDGED'],
  ['WORKING_AT_HEIGHT', {}, [LOW], 'CONFIRM', 'UNJUDGED'],
  ['WORKING_AT_HEIGHT', {}, [HIGH], 'PROVIDE', 'TO_PROVIDE', 'UNCHECKED'],
  [
    'ISOLATION',
    { energySourceCount: 0, crewCount: 1, groupLockoutRequired: false },
    [],
    'PROVIDE',
    'TO_PROVIDE',
  ],
  [
    'ISOLATION',
    { energySourceCount: 2, crewCount: 4, groupLockoutRequired: false },
    [],
    'PROVIDE',
    'TO_PROVIDE',
  ],
  ['NOISE', { hearingProtectionFitted: false }, [QUIET], 'GO'],
  [
    'NOISE',
    { hearingProtectionFitted: false },
    [{ ...QUIET, exposureCompliant: false }],
    'STOP',
    'NOT_MET',
    'UNTICKED',
  ],
  ['POWER_LINES_UTILITIES', { lineDeenergizedAndGroundedConfirmed: false }, [], 'CONFIRM', 'UNCHECKED'],
  ['POWER_LINES_UTILITIES', {}, [TOO_CLOSE], 'STOP', 'NOT_MET'],
  ['POWER_LINES_UTILITIES', { lineDeenergizedAndGroundedConfirmed: true }, [TOO_CLOSE], 'WAIT', 'DECIDE'],
  ['SILICA_DUST', { table1ControlsFullyImplemented: true, ...DUSTLESS }, [], 'GO'],
  [
    'SILICA_DUST',
    { table1ControlsFullyImplemented: true, ...DUSTLESS, respiratorDaysPerYear: 200 },
    [],
    'PROVIDE',
    'TO_PROVIDE',
  ],
  [
    'SILICA_DUST',
    { table1ControlsFullyImplemented: true, ...DUSTLESS },
    [{ kind: 'silicaExposure', twaUgM3: 5, monitoringAction: 'MAY_DISCONTINUE' }],
    'CONFIRM',
    'UNJUDGED',
  ],
  [
    'SILICA_DUST',
    { table1ControlsFullyImplemented: false, ...DUSTLESS },
    [{ kind: 'silicaExposure', twaUgM3: 5, monitoringAction: 'MAY_DISCONTINUE' }],
    'WAIT',
    'DECIDE',
    'UNTICKED',
  ],
  [
    'SILICA_DUST',
    { table1ControlsFullyImplemented: false, ...DUSTLESS },
    [WITH_RESPIRATORS],
    'PROVIDE',
    'TO_PROVIDE',
  ],
  [
    'SILICA_DUST',
    { table1ControlsFullyImplemented: false, ...DUSTLESS },
    [],
    'WAIT',
    'UNTICKED',
    'UNCHECKED',
  ],
])('%s with %o and %o: %s', (activity, context, results, readiness, ...groups) => {
  const { findings, readiness: answer } = assess(planned(activity, context, results))!
  expect(answer).toBe(readiness)
  // The order counts: findings from results come first, then those from answers taken together,
  // from single boxes and from missing checks. It is not the order of urgency in GROUPS.
  expect(findings.map(({ group }) => group)).toEqual(groups)
})

test('nothing is called ready that nobody could judge or read', () => {
  // No result, no duty and no finding: the answer is null, since GO would claim a check that
  // nobody made.
  expect(assess(planned('ISOLATION', { crewCount: 2 }))).toBeNull()
  const oneCrew = { energySourceCount: 1, crewCount: 1, groupLockoutRequired: false }
  expect(assess(planned('ISOLATION', oneCrew))).toBeNull()
  // The same answers give GO when all could be read. An unread result might be one that is not
  // met.
  const unread = { calculations: 'Network request failed.' }
  expect(assess({ ...planned('VEHICLES', CHECKED), unread })).toBeNull()
})

test('whoever reads that a lift may start reads what was checked of it, and when', () => {
  // Noon keeps the local day when the time is turned into UTC and back. Month 0 is January, so the
  // expected 02/01/2030 has the day first.
  const lift = {
    ...planned('LIFTING', {}, [{ ...OVERLOADED, compliant: true }]),
    // The reader's own day, wherever that is.
    createdAt: new Date(2030, 0, 2, 12).toISOString(),
  }
  const { result } = renderHook(() => useAssessment(lift))
  expect(result.current?.title).toBe('Ready to start, as far as checked on 02/01/2030: Sling tension')
})

test('what a shallow trench needs is told with the condition on which it goes without shoring', () => {
  // Takes the outputs from the real calculators, so the text is tested against what they answer
  // for 1.4 m.
  const results = (['egress', 'protectiveSystem'] as const).map((kind) => ({
    kind,
    ...calculate(kind, { depthM: 1.4 }, {}),
  }))
  const { result } = renderHook(() => useAssessment(planned('EXCAVATION', {}, results)))
  expect(result.current?.readiness).toBe('PROVIDE')
  // The groups keep the order of GROUPS, where UNJUDGED is last. It is shown here only because the
  // readiness is PROVIDE.
  expect(result.current?.groups.at(-1)?.findings[0]?.text).toMatch(/cave-in/)
})

test('a question that named the limit of the company is repeated as it was answered', () => {
  const governingLimits = [{ key: 'hotWorkClearanceRadiusM', effective: 15, governedBy: 'POLICY' }]
  // The limit is stored with the result, and describeContext takes it from there to put 15 m into
  // the question.
  const task = planned('HOT_WORK', { wallOrFloorOpeningsWithinRadius: false }, [
    { kind: 'hotWorkFireWatch', governingLimits },
  ])
  for (const [language, radius] of [
    ['en', 'within 15 m?'],
    ['ar', 'في حدود 15 م؟'],
  ] as const) {
    const [question] = describeContext(task, i18next.getFixedT(language, ['tasks', 'common']) as never)
    expect(question!.label).toContain(radius)
  }
})

test.each(ACTIVITY_KEYS)('what was entered is told in the words of its form: %s', (activity) => {
  const task = planned(activity, EXAMPLE_JOBS[activity].context)
  for (const language of ['en', 'ar']) {
    for (const { key, label, value } of describeContext(
      task,
      i18next.getFixedT(language, ['tasks', 'common']) as never,
    )) {
      // The label falls back to the key when the form has no such field, so this also finds
      // entries stored under a name that the form does not know.
      expect(label).not.toBe(key)
      // Catches raw booleans, codes with an underscore such as HOT_WORK, and the "(optional)"
      // meant for whoever fills the form.
      expect(`${label} ${value}`).not.toMatch(/\b(true|false|[A-Z]+_[A-Z_]+)\b|optional|اختياري/)
    }
  }
})
