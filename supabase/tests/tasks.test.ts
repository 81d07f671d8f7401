import { expect } from 'vitest'
import { evaluateLimits, toLimitSnapshot } from '../../src/limits/limitEvaluation.ts'
import { ACTIVITY_KEYS } from '../../src/work/activities.ts'
import { CALCULATOR_KINDS, calculatorOf, type CalculationOutputKind } from '../../src/tasks/calculatorKeys.ts'
import { EXAMPLE_JOBS } from '../../src/tasks/forms/exampleJobs.ts'
import type { AccountHolder } from './accounts.ts'
import { type Position, test as base } from './demonstration.ts'

const CREATE = 'create_norva_site_safety_task'
const RECORD = 'record_norva_site_safety_calculation'
const DECIDE = 'decide_norva_site_safety_task_requirement'
const MOVE = 'transition_norva_site_safety_task_status'
const ANALYSE = 'begin_norva_site_safety_task_analysis'

const TRENCH = { p_activity_key: 'EXCAVATION', p_title: 'Trench at gate 5' }

const VOLUME = {
  p_calculator_key: 'excavation-core',
  p_calculator_version: '1.0.0',
  p_inputs: { lengthM: 10, widthM: 2, depthM: 1.5 },
  p_outputs: { kind: 'volume', bankVolumeM3: 30 },
}

const SILICA = {
  p_calculator_key: 'silica-exposure',
  p_calculator_version: '1.0.0',
  p_outputs: {
    kind: 'silicaExposure',
    twaUgM3: 20,
    abovePel: false,
    atOrAboveActionLevel: false,
    monitoringAction: 'MAY_DISCONTINUE',
  },
}

/** Each is named after the kind of result that it gives. */
const CALCULATORS: Record<string, unknown> = Object.assign(
  {},
  ...Object.values(import.meta.glob('../../src/tasks/calculators/!(*.test).ts', { eager: true })),
)

/** The demonstration, where the employee has planned a trench and shares it when asked. */
const test = base
  .extend('trench', async ({ as }) => {
    const { taskId } = await as('employee').call<{ taskId: string }>(CREATE, TRENCH)
    return { p_task_id: taskId }
  })
  .extend('share', ({ as, idOf, trench }) => async (colleague: AccountHolder, right: string) => {
    await as('employee').call('share_norva_site_safety_record', {
      p_record_type: 'TASK',
      p_record_id: trench.p_task_id,
      p_user_id: await idOf(colleague),
      p_permission: right,
    })
  })

test('the browser and the backend know the same activities and results', async ({ as }) => {
  const activities = await as('viewer').read<{ key: string }>('activity_key as key from safety_activities')
  expect(activities.map(({ key }) => key).toSorted()).toEqual([...ACTIVITY_KEYS].toSorted())
})

test('the backend takes what each calculator of the browser answers, and no other kind', async ({
  as,
  trench,
}) => {
  const known = await as('viewer').read(
    'distinct jsonb_object_keys(results) as kind from safety_calculator_versions',
  )
  expect(known).toHaveLength(Object.values(CALCULATOR_KINDS).flat().length)
  const jobs = Object.values(EXAMPLE_JOBS).flatMap(({ results = {}, context }) =>
    Object.entries(results).map(([kind, inputs]) => ({ kind, inputs, values: { ...context, ...inputs } })),
  )
  for (const { kind, inputs, values } of jobs) {
    const { calculatorKey: p_calculator_key, calculatorVersion: p_calculator_version } = calculatorOf(
      kind as CalculationOutputKind,
    )
    const calculate = CALCULATORS[kind] as (inputs: object) => object
    const p_outputs = { kind, ...calculate(values), governingLimits: toLimitSnapshot(evaluateLimits([])) }
    await as('employee').call(RECORD, {
      ...trench,
      p_calculator_key,
      p_calculator_version,
      p_inputs: inputs,
      p_outputs: JSON.parse(JSON.stringify(p_outputs)),
    })
  }
  expect(jobs).toHaveLength(known.length)
})

test.for<[string, Position, string, object]>([
  ['VIEWERS HAVE READ-ONLY ACCESS', 'viewer', CREATE, TRENCH],
  ['REVIEWERS ONLY DECIDE ON RECORDS SENT TO THEM FOR FINAL APPROVAL', 'reviewer', CREATE, TRENCH],
  ['WORK SUPERVISORS WORK ON PERMITS ONLY', 'workSupervisor', CREATE, TRENCH],
  ['ACTIVITY NOT AVAILABLE: DIVING', 'employee', CREATE, { ...TRENCH, p_activity_key: 'DIVING' }],
  ['TITLE IS REQUIRED', 'employee', CREATE, { ...TRENCH, p_title: ' \n' }],
  ['FORM DETAILS MUST BE AN OBJECT', 'employee', CREATE, { ...TRENCH, p_context: '[1]' }],
  [
    'CALCULATOR VERSION NOT FOUND OR NOT ACTIVE: excavation-core 2.0.0',
    'employee',
    RECORD,
    { ...VOLUME, p_calculator_version: '2.0.0' },
  ],
  [
    'THE RESULT DOES NOT MATCH THE CALCULATOR CONTRACT',
    'employee',
    RECORD,
    { ...VOLUME, p_outputs: { kind: 'noiseExposure' } },
  ],
  ...[
    null,
    { kind: 'volume' },
    { kind: 'volume', bankVolumeM3: { much: true } },
    { ...VOLUME.p_outputs, governingLimits: [null] },
    { ...VOLUME.p_outputs, governingLimits: 'none' },
  ].map((p_outputs): [string, Position, string, object] => [
    'THE RESULT DOES NOT MATCH THE CALCULATOR CONTRACT',
    'employee',
    RECORD,
    { ...VOLUME, p_outputs },
  ]),
  ...[{ lengthM: [1] }, { lengthM: { m: 1 } }, []].map((p_inputs): [string, Position, string, object] => [
    'THE RESULT DOES NOT MATCH THE CALCULATOR CONTRACT',
    'employee',
    RECORD,
    { ...VOLUME, p_inputs },
  ]),
  ...[{}, { samples: 'many' }, { samples: [null] }, { samples: [{ hours: [] }] }].map(
    (p_inputs): [string, Position, string, object] => [
      'THE RESULT DOES NOT MATCH THE CALCULATOR CONTRACT',
      'employee',
      RECORD,
      { ...SILICA, p_inputs },
    ],
  ),
  ['TASK NOT FOUND IN THIS ORGANIZATION', 'supervisor', RECORD, VOLUME],
  ['TASK NOT FOUND IN THIS ORGANIZATION', 'neighbour', RECORD, VOLUME],
  ['TASK NOT FOUND IN THIS ORGANIZATION', 'admin', ANALYSE, {}],
  ['CANNOT TRANSITION FROM DRAFT TO PUBLISHED', 'owner', MOVE, { p_new_status: 'PUBLISHED' }],
])('%s, says the backend to the %s', async ([refusal, person, name, args], { as, trench }) => {
  const about = name === CREATE ? {} : trench
  expect(await as(person).refusal(name, { ...about, ...args })).toBe(refusal)
})

test('a task that is sent again, as after a lost answer, is one task', async ({ as }) => {
  const plan = (person: Position, p_capture_id: string) =>
    as(person).call<{ taskId: string }>(CREATE, { ...TRENCH, p_capture_id, p_context: '{"depthM": 2}' })
  const first = await plan('employee', 'local-1')
  expect(await plan('employee', 'local-1')).toEqual(first)
  const others = [await plan('employee', 'local-2'), await plan('supervisor', 'local-1')]
  expect(others.map(({ taskId }) => taskId)).not.toContain(first.taskId)
})

test('a result counts once, however often and from how many tabs it is sent', async ({ as, trench }) => {
  const record = (changes = {}) =>
    as('employee').call<{ calculationId: string }>(RECORD, { ...trench, ...VOLUME, ...changes })
  const [first, ...repeats] = await Promise.all([record(), record(), record()])
  expect(repeats).toEqual([first, first])
  const deeper = await record({ p_inputs: { ...VOLUME.p_inputs, depthM: 2 } })
  expect(deeper.calculationId).not.toBe(first!.calculationId)
  expect(
    await as('owner').read('id from safety_calculations where task_id = $1 order by created_at', [
      trench.p_task_id,
    ]),
  ).toEqual([{ id: first!.calculationId }, { id: deeper.calculationId }])
})

test('an approved task takes no other calculation, but knows those that it has, and takes photographs', async ({
  as,
  trench,
  database,
}) => {
  const first = await as('employee').call(RECORD, { ...trench, ...VOLUME })
  await database.postgres.query(`update safety_tasks set status = 'APPROVED' where id = $1`, [
    trench.p_task_id,
  ])
  expect(await as('employee').call(RECORD, { ...trench, ...VOLUME })).toEqual(first)
  expect(await as('employee').refusal(RECORD, { ...trench, ...VOLUME, p_inputs: {} })).toBe(
    'NO CALCULATION IS ADDED TO A TASK THAT IS APPROVED OR WITHDRAWN',
  )
  await as('employee').call('attach_norva_site_safety_file', {
    p_entity_type: 'TASK',
    p_entity_id: trench.p_task_id,
    p_path: 'https://site.example/wall',
    p_title: 'Wall',
    p_file_kind: 'LINK',
    p_category: null,
  })
})

test('whom a task is shown to may only look at it, until they are let in further', async ({
  as,
  trench,
  share,
}) => {
  await share('supervisor', 'VIEW')
  expect(await as('supervisor').refusal(RECORD, { ...trench, ...VOLUME })).toBe(
    'YOU DO NOT HAVE ACCESS TO CHANGE THIS TASK',
  )
  await share('supervisor', 'EDIT')
  await as('supervisor').call(RECORD, { ...trench, ...VOLUME })
  expect(
    await as('supervisor').read('id from safety_calculations where task_id = $1', [trench.p_task_id]),
  ).toHaveLength(1)
  await as('supervisor').call(MOVE, { ...trench, p_new_status: 'READY_FOR_REVIEW' })
  expect(await as('supervisor').refusal(MOVE, { ...trench, p_new_status: 'REVIEW_IN_PROGRESS' })).toBe(
    'YOU DO NOT HAVE ACCESS TO CHANGE THIS TASK',
  )
})

test('what the AI provider suggests is decided by people, once', async ({ as, database, trench }) => {
  const { candidates } = await as('employee').call<{ candidates: { id: string }[] }>(ANALYSE, trench)
  const suggest = async (suggestions: object[]) => {
    const { rows } = await database.postgres.query<{ answer: unknown }>(
      'select save_norva_site_safety_task_analysis($1, $2) as answer',
      [trench.p_task_id, JSON.stringify(suggestions)],
    )
    return rows[0]!.answer
  }
  const known = { id: candidates[0]!.id, rationale: 'It is a trench.', similarity: 0.9 }
  const found = {
    title: 'Cairo road works code',
    referenceType: 'OFFICIAL_GUIDANCE',
    issuingOrganization: 'Cairo Governorate',
    sourceUrl: 'javascript:alert(1)',
    rationale: 'The trench lies beside a road.',
  }
  expect(await suggest([known, found])).toEqual({ suggestionsCreated: 2, externalAdded: 1 })
  expect(
    await as('viewer').read(
      `status, source_file_url, organization_id is null as is_global from safety_requirements where title = $1`,
      [found.title],
    ),
  ).toEqual([{ status: 'UNDER_REVIEW', source_file_url: null, is_global: false }])

  const suggestions = () =>
    as('employee').read<{ id: string; status: string }>(
      'id, status from safety_task_requirements where task_id = $1 order by similarity_score nulls last',
      [trench.p_task_id],
    )
  const [first] = await suggestions()
  const decide = (decision: string) => ({ p_task_requirement_id: first!.id, p_decision: decision })
  expect(await as('admin').refusal(DECIDE, decide('ACCEPTED'))).toBe(
    'TASK REQUIREMENT SUGGESTION NOT FOUND IN THIS ORGANIZATION',
  )
  await as('employee').call(DECIDE, decide('REJECTED'))
  await as('owner').call(DECIDE, decide('REJECTED'))
  expect(await as('owner').refusal(DECIDE, decide('ACCEPTED'))).toBe('ALREADY DECIDED')

  expect(await suggest([known, found])).toEqual({ suggestionsCreated: 0, externalAdded: 0 })
  expect((await suggestions()).map(({ status }) => status)).toEqual(['REJECTED', 'AI_SUGGESTED'])
})

test('a task is published by way of a review, and serves whoever may open it', async ({
  as,
  trench,
  share,
}) => {
  const similar = async (person: Position) =>
    (
      await as(person).read<{ title: string }>(
        `title from find_similar_approved_norva_site_safety_tasks('EXCAVATION')`,
      )
    ).map(({ title }) => title)
  const move = (status: string, comment = '') =>
    as('owner').call(MOVE, { ...trench, p_new_status: status, p_comment: comment })

  await move('READY_FOR_REVIEW')
  await move('REVIEW_IN_PROGRESS')
  expect(
    await as('owner').refusal(MOVE, { ...trench, p_new_status: 'CHANGES_REQUESTED', p_comment: ' ' }),
  ).toBe('A COMMENT EXPLAINING THE REQUESTED CHANGES IS REQUIRED')
  await move('CHANGES_REQUESTED', 'Where does the spoil go?')
  expect(await similar('owner')).toEqual([])
  for (const status of ['READY_FOR_REVIEW', 'REVIEW_IN_PROGRESS', 'APPROVED']) await move(status)
  expect(await move('PUBLISHED')).toEqual({
    success: true,
    previousStatus: 'APPROVED',
    newStatus: 'PUBLISHED',
  })

  expect(
    await as('employee').read(
      `type, data from notifications where data ->> 'recordType' = 'TASK' order by type`,
    ),
  ).toEqual([
    { type: 'TASK_CHANGES_REQUESTED', data: { recordType: 'TASK', subject: TRENCH.p_title } },
    { type: 'TASK_PUBLISHED', data: { recordType: 'TASK', subject: TRENCH.p_title } },
  ])
  expect(await similar('owner')).toEqual([TRENCH.p_title])
  expect(await similar('supervisor')).toEqual([])
  await share('supervisor', 'VIEW')
  expect(await similar('supervisor')).toEqual([TRENCH.p_title])
})
