import { expect } from 'vitest'
import { test as base } from './demonstration.ts'

const SAVE = 'save_norva_site_safety_lift_plan'
const MOVE = 'transition_norva_site_safety_lift_plan'
const RECORD = 'record_norva_site_safety_engineering_calculation'
const LIST = 'list_norva_site_safety_lift_plans'

const said = (...names: string[]) => Object.fromEntries(names.map((name) => [name, 'as measured']))

const COMPLETE = {
  title: 'Pump onto its base',
  details: {
    equipmentType: 'HOIST',
    ...said('loadDescription', 'verifiedWeightSource', 'liftingPoints', 'riggingDescription', 'radiusM'),
    ...said('liftHeightM', 'exclusionZone', 'landingArea', 'communications', 'sequence', 'emergency'),
  },
  personnel: [{ role: 'LIFT_SUPERVISOR', name: 'Dina' }],
  prestartChecks: [{ item: 'Hoist tagged', done: true }],
}

const calculation = (p_calculator_key: string, result: object) => ({
  p_calculator_key,
  p_version: '1.0.0',
  p_inputs: {},
  p_result: { calculatorId: p_calculator_key, inputs: {}, status: 'VALID', result },
  p_label: '',
  p_permit_id: null,
})

const sling = (check: string, maxLegTensionKg: number) =>
  calculation('sling-tension', { maxLegTensionKg, availableWllKg: 1000, check })

interface Plan {
  id: string
  status: string
  revision: number
  gaps: object[]
  calculations: object[]
}

const test = base.extend('write', ({ as }) => async (author: 'employee' | 'admin') => {
  const { liftPlanId: id } = await as(author).call<{ liftPlanId: string }>(SAVE, {
    p_id: null,
    p_fields: COMPLETE,
  })
  const find = async () =>
    (await as('viewer').call<{ plans: Plan[] }>(LIST)).plans.find((plan) => plan.id === id)!
  const step = (action: string, note: string | null = null) => ({ p_id: id, p_action: action, p_note: note })
  return { id, find, step }
})

test('a plan goes forward only with calculations that hold, and through two other people', async ({
  as,
  write,
}) => {
  const { id, find, step } = await write('employee')
  expect((await find()).gaps).toEqual([{ code: 'CALCULATION_MISSING', calculator: 'sling-tension' }])
  await as('employee').call(RECORD, { ...sling('FAIL', 1200), p_lift_plan_id: id })
  expect(await as('employee').refusal(MOVE, step('SUBMIT'))).toMatch(
    /^THE LIFT PLAN IS NOT COMPLETE: \[\{.*"CALCULATION_NOT_VALID".*\}\]$/,
  )
  expect(await as('employee').refusal(RECORD, { ...sling('PASS', 1200), p_lift_plan_id: id })).toBe(
    'THE RESULT DOES NOT MATCH THE CALCULATOR CONTRACT',
  )
  await as('employee').call(RECORD, { ...sling('PASS', 800), p_lift_plan_id: id })
  await as('employee').call(MOVE, step('SUBMIT'))
  expect(await as('employee').refusal(MOVE, step('REVIEW', 'Fine'))).toBe(
    'ONLY THE OWNER, AN ADMIN OR A SUPERVISOR MAY REVIEW A LIFT PLAN',
  )
  expect(await as('supervisor').refusal(MOVE, step('REVIEW'))).toBe('A REVIEW NOTE IS REQUIRED')
  await as('supervisor').call(MOVE, step('REVIEW', 'Walked the path'))
  expect(await as('supervisor').refusal(MOVE, step('APPROVE'))).toBe(
    'ONLY THE OWNER OR AN ADMIN MAY APPROVE A LIFT PLAN',
  )
  await as('admin').call(MOVE, step('APPROVE'))
  expect(await as('admin').refusal(MOVE, step('APPROVE'))).toBe('A APPROVED LIFT PLAN CANNOT BE APPROVED')
  expect(await as('employee').refusal(SAVE, { p_id: id, p_fields: { title: 'Another pump' } })).toBe(
    'A SUBMITTED OR APPROVED PLAN CANNOT BE EDITED; CREATE A REVISION',
  )
  await as('employee').call(MOVE, step('REVISE', 'Heavier pump'))
  const { plans } = await as('viewer').call<{ plans: (Plan & { title: string })[] }>(LIST)
  const revisions = plans.filter(({ title }) => title === COMPLETE.title)
  expect(revisions).toMatchObject([
    { status: 'DRAFT', revision: 2, calculations: [] },
    { status: 'SUPERSEDED', revision: 1 },
  ])
})

test('of two people who edit one plan, neither loses what the other changed', async ({ as, write }) => {
  const { id, find } = await write('employee')
  const change = (changedDetails: unknown) => ({ p_id: id, p_fields: { changedDetails } })
  await as('employee').call(SAVE, change({ windLimit: '6 m/s' }))
  await as('admin').call(SAVE, change({ obstacles: 'Pipe rack' }))
  const details = { ...COMPLETE.details, windLimit: '6 m/s', obstacles: 'Pipe rack' }
  expect(await find()).toMatchObject({ title: COMPLETE.title, details })
  expect(await as('admin').refusal(SAVE, change(['Pipe rack']))).toBe('INVALID LIFT PLAN')
})

test('whoever wrote a plan neither reviews nor approves it', async ({ as, write }) => {
  const { id, step } = await write('admin')
  await as('admin').call(RECORD, { ...sling('PASS', 800), p_lift_plan_id: id })
  await as('admin').call(MOVE, step('SUBMIT'))
  expect(await as('admin').refusal(MOVE, step('REVIEW', 'Fine'))).toBe(
    'SOMEONE OTHER THAN THE AUTHOR MUST REVIEW THE LIFT PLAN',
  )
  await as('supervisor').call(MOVE, step('REVIEW', 'Walked the path'))
  expect(await as('admin').refusal(MOVE, step('APPROVE'))).toBe('THE AUTHOR CANNOT APPROVE THE LIFT PLAN')
  await as('owner').call(MOVE, step('APPROVE'))
})

const gap = (calculator: string, check: string) => ({
  code: 'CALCULATION_NOT_VALID',
  status: 'VALID',
  calculator,
  check,
})

test('wind above its limit is a gap in a plan, as is whatever else does not hold', async ({ as, write }) => {
  const { id, find, step } = await write('employee')
  const gapsWith = async (...results: [key: string, result: object][]) => {
    for (const [key, result] of results) {
      await as('employee').call(RECORD, { ...calculation(key, result), p_lift_plan_id: id })
    }
    return (await find()).gaps
  }
  expect(
    await gapsWith(
      ['crane-capacity', { grossLoadKg: 5001, ratedCapacityKg: 5000, check: 'FAIL' }],
      ['sling-tension', { maxLegTensionKg: 1001, availableWllKg: 1000, check: 'FAIL' }],
      ['wind', { 'm/s': 9.9, limitMs: 9.8, check: 'ABOVE_LIMIT' }],
      ['wll-check', { marginKg: null, check: 'INSUFFICIENT_DATA' }],
    ),
  ).toEqual([
    gap('crane-capacity', 'FAIL'),
    gap('sling-tension', 'FAIL'),
    gap('wind', 'ABOVE_LIMIT'),
    gap('wll-check', 'INSUFFICIENT_DATA'),
  ])
  expect(
    await gapsWith(
      ['crane-capacity', { grossLoadKg: 5000, ratedCapacityKg: 5000, check: 'PASS' }],
      ['sling-tension', { maxLegTensionKg: 1000, availableWllKg: 1000, check: 'PASS' }],
      ['wind', { 'm/s': 9.8, limitMs: 9.8, check: 'WITHIN_LIMIT' }],
      ['wll-check', { marginKg: 0, check: 'PASS' }],
    ),
  ).toEqual([])
  await as('employee').call(MOVE, step('SUBMIT'))
})
