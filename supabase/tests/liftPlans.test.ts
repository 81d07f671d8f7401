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

const sling = (check: string, maxLegTensionKg: number) => ({
  p_calculator_key: 'sling-tension',
  p_version: '1.0.0',
  p_inputs: {},
  p_result: {
    calculatorId: 'sling-tension',
    inputs: {},
    status: 'VALID',
    result: { maxLegTensionKg, availableWllKg: 1000, check },
  },
  p_label: '',
  p_permit_id: null,
})

interface Plan {
  id: string
  status: string
  revision: number
  gaps: object[]
  calculations: object[]
}

const test = base.extend('plan', async ({ as }) => {
  const { liftPlanId: id } = await as('employee').call<{ liftPlanId: string }>(SAVE, {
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
  plan,
}) => {
  const { id, find, step } = plan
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
