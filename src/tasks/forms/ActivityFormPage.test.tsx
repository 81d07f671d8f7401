/*
 * Drives the activity forms as a user would and checks what is shown, what is sent and what stays
 * on the device. openForm renders a form with chosen answers to its requests, enter fills in
 * fields by name, and sent collects what the form posted. The cases go from forms that must not be
 * sent, through hints shown while typing, to limits that arrive late and results that could not be
 * recorded.
 */
import 'fake-indexeddb/auto'
import { screen } from '@testing-library/react'
import i18next from 'i18next'
import { afterEach, expect, test, vi } from 'vitest'
import { keepSession, unreached } from '@/testing/answering'
import { listPendingCalculationsForTask } from '@/offline/offlineQueue'
import english from '@/locales/en'
import type { SafetyActivityKey } from '@/work/activities'
import { describeResult } from '../results/describeResult'
import type { StoredCalculation } from '../results/storedResult'
import type { Entries } from './exampleJobs'
import { openForm, RECORD, RULES, submit } from './openForm'

// Stubbed globals would otherwise carry over into the next test.
afterEach(() => vi.unstubAllGlobals())

const TOO_LONG = { 'levelDba-0': '95', 'hours-0': '24.5' }

// The first two cases differ only in the title. With three spaces submitError is expected, with a
// real title noHoursTooMany, so a blank title is answered before the 24.5 hours are.
test.each<[SafetyActivityKey, Entries, keyof typeof english.tasks]>([
  ['NOISE', { ...TOO_LONG, title: '   ' }, 'submitError'],
  ['NOISE', { ...TOO_LONG, title: 'Job' }, 'noHoursTooMany'],
  ['SILICA_DUST', { 'concentration-0': '9', 'hours-0': '25', title: 'Job' }, 'sdHoursTooMany'],
  ['GAS_CYLINDERS', { barrierPresent: true, title: 'Job' }, 'gcBarrierDetailsRequired'],
])('%s with %o is not sent, but answered in words', async (activity, entries, text) => {
  const { enter, sent, container } = openForm(activity)
  enter(entries)
  submit()
  expect((await screen.findByRole('alertdialog')).textContent).toContain(english.tasks[text])
  expect(sent.task).toBeUndefined()
  // A refusal must leave the entries standing, down to the blanks in the title.
  expect(container.querySelector<HTMLInputElement>('[name=title]')!.value).toBe(entries.title)
})

// These texts have no single reading: 1,500 could be 1500 or 1.5. The form must not pick one, so
// it moves the focus to that field and sends nothing.
test.each<[SafetyActivityKey, Entries, string]>([
  ['LADDERS_STAIRWAYS', { landingExtensionM: '1/2' }, 'landingExtensionM'],
  ['SILICA_DUST', { 'concentration-0': '1,500', 'hours-0': '8' }, 'concentration-0'],
  ['LIFTING', { loadKg: '12.500' }, 'loadKg'],
])('%s with %o waits for the number that nobody can read', async (activity, entries, name) => {
  const { enter, sent, container } = openForm(activity)
  enter({ title: 'Job', ...entries })
  submit()
  expect(document.activeElement).toBe(container.querySelector(`[name="${name}"]`))
  expect(sent.task).toBeUndefined()
})

type Texts = typeof english.tasks

// After the entries come the check expected to be named and the labels of the fields it lacks.
// Without a check no line may appear, which holds both for a form not begun and for one with all
// its check needs. A value of no use counts as lacking: 0 legs is asked for again, together with
// the missing angle.
test.each<[SafetyActivityKey, Entries, (keyof Texts['check'])?, ...(keyof Texts)[]]>([
  ['LIFTING', {}],
  ['LIFTING', { loadKg: '900', legAngleFromHorizontalDeg: '60' }],
  ['LIFTING', { loadKg: '900', legs: '0' }, 'slingTension', 'legsLabel', 'legAngleLabel'],
  ['HOT_WORK', { wallOpeningsLabel: true }, 'hotWorkFireWatch', 'nearestCombustibleLabel'],
  [
    'LADDERS_STAIRWAYS',
    { workingLengthM: '4', landingExtensionM: '1' },
    'ladderSetupCompliance',
    'lsBaseDistanceLabel',
  ],
  ['NOISE', { 'levelDba-0': '95' }, 'noiseExposure', 'noHoursLabel'],
  ['NOISE', { impulsePeakDb: '130' }, 'noiseExposure', 'noLevelLabel', 'noHoursLabel'],
  [
    'DEMOLITION',
    { chuteAngleFromHorizontalDeg: '95', dropDistanceM: '1' },
    'demolitionChuteSafety',
    'deChuteAngleLabel',
  ],
])('%s with %o says what its check still needs', async (activity, entries, check, ...fields) => {
  const { enter } = openForm(activity)
  enter(entries)
  const lines = screen.queryAllByRole('listitem').map(({ textContent }) => textContent)
  const wanted = fields.map((field) => `“${english.tasks[field] as string}”`).join(' and ')
  // Comparing the whole list also proves that no other check is announced.
  expect(lines).toEqual(
    check ? [`${english.tasks.check[check]}: not complete without a valid value for ${wanted}`] : [],
  )
})

// The sentence is a fixed example, so 150 and 500 get the same words as 50. The hint comes from
// the size of the entry alone, and nothing needs to be submitted.
test.each<[SafetyActivityKey, Entries]>([
  ['EXCAVATION', { actualSetbackM: '50' }],
  ['HOT_WORK', { nearestCombustibleDistanceM: '50' }],
  ['GAS_CYLINDERS', { barrierPresent: true, barrierHeightM: '150' }],
  ['POWER_LINES_UTILITIES', { plannedClosestApproachM: '300' }],
  ['WORKING_AT_HEIGHT', { availableClearanceM: '500' }],
])('%s with %o, in centimetres, hears that metres are asked for', (activity, entries) => {
  openForm(activity).enter(entries)
  expect(screen.getByText('This is in metres: 50 cm is 0.5.')).toBeTruthy()
})

test('an isolation by several crews asks for their lock box before its task is created', () => {
  const { enter } = openForm('ISOLATION')
  enter({ energySourceCount: '2', crewCount: '4' })
  // getByRole throws if there are several list items, so this also proves that the lock box is the
  // only thing asked for.
  expect(screen.getByRole('listitem').textContent).toBe(english.tasks.needsLockBox)
})

/**
 * A company limit of 1.2 m, below the 1.5 m that applies without it. For this parameter the
 * smaller value is the stricter one.
 */
const DEPTH_RULE = {
  id: 'r1',
  kind: 'LIMIT',
  status: 'APPROVED_ACTIVE',
  parameterKey: 'protectiveSystemDepthM',
  value: 1.2,
  referenceId: 'd1',
  referenceTitle: 'Trench policy',
  referenceType: 'COMPANY_POLICY',
}

test.each([
  ['the company has set', [DEPTH_RULE], 1.2, 'REQUIRED_STANDARD_DESIGN', false],
  [
    'the law sets when the company has not answered, and says so',
    unreached,
    1.5,
    'NOT_REQUIRED_BELOW_THRESHOLD',
    true,
  ],
])('a job sent at once is still checked against the limit that %s', async (...given) => {
  // The first column only completes the test's name.
  const [, answer, depth, requirement, isLawAlone] = given
  let answerRules: (answer: unknown) => void
  // Held open until answerRules is called, so that the form is submitted while its limits are
  // still loading.
  const late = new Promise((resolve) => (answerRules = resolve))
  const { enter, sent } = openForm('EXCAVATION', { [RULES]: () => late })
  // A depth of 1.3 m lies between the two limits: above 1.2 it requires protection, below 1.5 it
  // does not. The recorded requirement thus reveals which limit was used.
  enter({ title: 'Job', depthM: '1.3' })
  submit()
  // Gives a submission that does not wait for the limits time to show up in sent; without the
  // pause the next check could pass too early.
  await new Promise((resolve) => setTimeout(resolve, 50))
  expect(sent.task).toBeUndefined()
  answerRules!(answer)
  await screen.findByText(/^opened/)
  const protection = sent.results.find(({ p_outputs }) => p_outputs.kind === 'protectiveSystem')!
  expect(protection.p_outputs).toMatchObject({ requirement })
  expect(protection.p_outputs.governingLimits![0]!.effective).toBe(depth)
  const stored = { inputs: protection.p_inputs, outputs: protection.p_outputs } as StoredCalculation
  // The sent result is described as the task page would describe a stored one. Its ownLimits note
  // must appear only when the company's rules could not be fetched.
  const { unjudged } = describeResult(stored, i18next.getFixedT('en', ['tasks', 'taskResults']), 'en')
  const told = unjudged.some(({ text }) => text === english.taskResults.unjudged.ownLimits)
  expect(told).toBe(isLawAlone)
})

test('a question names the limit of the company, where that is stricter than the law', async () => {
  // Reuses the depth rule for a clearance radius, where the larger value is the stricter one. The
  // 15 must end up in the wording of the question.
  const rule = { ...DEPTH_RULE, parameterKey: 'hotWorkClearanceRadiusM', value: 15 }
  openForm('HOT_WORK', { [RULES]: [rule] })
  expect(await screen.findByText('Wall or floor openings within 15 m?')).toBeTruthy()
})

test('the task page hears which results were refused, and not of those that wait on the device', async () => {
  // Handed out in order, one for each result: the first is recorded, the second refused with
  // status 400, and the last three never reach the server.
  const answers = [
    { success: true, calculationId: 'c' },
    Response.json({ message: 'TASK NOT FOUND IN THIS ORGANIZATION' }, { status: 400 }),
    unreached,
    unreached,
    unreached,
  ]
  keepSession('account')
  const { enter } = openForm('EXCAVATION', { [RECORD]: () => answers.shift() })
  enter({ title: 'Job', lengthM: '5', widthM: '1', depthM: '2' })
  submit()
  // Only the refused result travels to the task page, with the server's own message.
  const refused = {
    kind: 'protectiveSystem',
    message: 'TASK NOT FOUND IN THIS ORGANIZATION',
  }
  await screen.findByText(`opened /tasks/t1 ${JSON.stringify({ unrecordedResults: [refused] })}`)
  const waiting = await listPendingCalculationsForTask('t1')
  // Sorted, because the order in the queue does not matter here. The recorded and the refused
  // result must both be absent from it.
  expect(waiting.map(({ outputs }) => (outputs as { kind: string }).kind).toSorted()).toEqual([
    'atmosphere',
    'egress',
    'maxSlope',
  ])
})
