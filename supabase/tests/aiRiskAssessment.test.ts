import { expect, onTestFinished } from 'vitest'
import { methodStatementRepository } from '@/planning/methodStatementRepository'
import { connectProvider, openAiProvider, says } from './aiProvider.ts'
import { test } from './assessed.ts'
import { invokeAs } from './signedInDevice.ts'

/** What the model says of a step. */
type Words = (asked: { step: { description: string } }) => unknown

const SAYS_NOTHING: Words = () => 'I cannot say.'

interface Line {
  step_sequence_no: number
  hazard_identification: string
  control_suggestions: { title: string }[]
  initial_severity: number | null
}

test('the provider judges each step on its own, and people find its proposals beside the library’s hazards', async ({
  approve,
  as,
  plan,
  server,
}) => {
  let words: Words = SAYS_NOTHING
  const provider = await openAiProvider(({ body }) =>
    says(JSON.stringify(words(JSON.parse(body.messages![1]!.content)))),
  )
  onTestFinished(provider.close)
  const methodStatementId = await plan(as('employee'), [
    { description: 'Carry the pump out', contextFactors: ['MANUAL_LOADS'] },
    { description: 'Have tea' },
    { description: 'Clean the pit', activityKeys: ['CONFINED_SPACES'], contextFactors: ['BIOLOGICAL'] },
  ])
  const generate = (person: 'employee' | 'supervisor' = 'employee', language = 'en') =>
    invokeAs(server, person, 'ai-risk-assessment', { methodStatementId, provider: 'GROQ', language })
  expect((await generate()).error.message).toMatch(
    /^A RISK ASSESSMENT CAN ONLY BE GENERATED FROM AN APPROVED/,
  )
  await approve(as('employee'), methodStatementId)
  expect((await generate('employee', 'ar')).error.message).toMatch(/^لم يُضبط مزوّد/)
  await connectProvider(as('owner'))
  expect(await generate('supervisor')).toMatchObject({ success: false })
  expect(provider.requests).toHaveLength(0)

  expect(await generate()).toMatchObject({ error: { code: 'AI_INVALID_OUTPUT' } })
  expect(await as('employee').read(`id from safety_risk_assessments where generated_by = 'AI'`)).toEqual([])

  const rating = { initialSeverity: 4, initialLikelihood: 4, finalSeverity: 5, finalLikelihood: 2 }
  const newControl = { type: 'ADMINISTRATIVE', title: 'Close the stairs' }
  words = ({ step: { description } }) =>
    description === 'Clean the pit'
      ? []
      : [
          {
            candidate: 1,
            ...rating,
            controls: [0, 77, newControl, { title: 'No type' }],
            rationale: 'It is heavy.',
          },
          { candidate: 0, ...rating, initialSeverity: 9, rationale: 'Out of range.' },
          { candidate: 55, ...rating, hazard: 'Not there', rationale: 'No such place.' },
          {
            candidate: null,
            ...rating,
            hazard: 'Pump rolls downstairs',
            description: 'It slips',
            rationale: 'Steep.',
          },
          null,
        ]
  const { data } = await generate()
  const lines = await as('employee').read<Line>(
    'safety_risk_assessment_rows.* from safety_risk_assessment_rows where risk_assessment_id = $1 order by sequence_no',
    [data.riskAssessmentId],
  )
  expect(data.rowsGenerated).toBe(lines.length)
  expect(lines.map((line) => line.step_sequence_no)).toEqual(
    lines.map((line) => line.step_sequence_no).toSorted(),
  )
  expect(lines.slice(0, 4)).toMatchObject([
    { ai_suggested: false, initial_severity: 3 },
    {
      ai_suggested: true,
      ai_rationale: 'It is heavy.',
      initial_severity: 4,
      suggested_initial_likelihood: 4,
      // No control makes anything worse.
      suggested_final_severity: 4,
      suggested_control_measures: [expect.any(String), newControl.title],
    },
    { ai_not_in_library: true, hazard_identification: 'Pump rolls downstairs', initial_severity: null },
    { applicability: 'REQUIRES_FIELD_VERIFICATION', ai_suggested: false },
  ])
  // What the library offers goes into the record without anybody having accepted it.
  for (const { control_suggestions } of lines)
    expect(control_suggestions.map(({ title }) => title)).not.toContain(newControl.title)
  expect(
    await as('employee').read(
      'generated_by, ai_provider, ai_model, created_by is not null as by_somebody from safety_risk_assessments where id = $1',
      [data.riskAssessmentId],
    ),
  ).toEqual([{ generated_by: 'AI', ai_provider: 'GROQ', ai_model: 'llama', by_somebody: true }])
  expect(
    await as('owner').refusal('add_norva_site_safety_ai_suggestions', {
      p_risk_assessment_id: data.riskAssessmentId,
      p_provider: 'GROQ',
      p_model: 'llama',
      p_suggestions: [],
    }),
  ).toMatch(/^permission denied/)
})

test('what a model made of an assessment is answered for before it is approved, sources first', async ({
  approve,
  as,
  plan,
  server,
  signIn,
}) => {
  const provider = await openAiProvider(() => says('[]'))
  onTestFinished(provider.close)
  await connectProvider(as('owner'))
  const methodStatementId = await plan(as('employee'), [
    { description: 'Carry the pump out', contextFactors: ['MANUAL_LOADS'] },
  ])
  await approve(as('employee'), methodStatementId)
  const { data } = await invokeAs(server, 'employee', 'ai-risk-assessment', {
    methodStatementId,
    provider: 'GROQ',
  })
  const approval = [
    'transition_norva_site_safety_risk_assessment_status',
    {
      p_risk_assessment_id: data.riskAssessmentId,
      p_new_status: 'APPROVED',
    },
  ] as const
  const listed = async (who: 'employee' | 'owner' | 'supervisor') =>
    (
      await as(who).call<{ records: { id: string; riskAssessmentId: string }[] }>(
        'list_norva_site_safety_ai_provenance',
      )
    ).records.find(({ riskAssessmentId }) => riskAssessmentId === data.riskAssessmentId)
  const { id } = (await listed('employee'))!
  // It is as private as its assessment.
  expect(await listed('supervisor')).toBeUndefined()
  expect(await as('supervisor').refusal('open_norva_site_safety_ai_sources', { p_id: id })).toMatch(
    /NOT FOUND/,
  )

  const REVIEW = 'review_norva_site_safety_ai_output'
  const review = { p_id: id, p_decision: 'APPROVED', p_final: 'unused', p_note: '' }
  expect(await as('employee').refusal(...approval)).toMatch(/^REVIEW THE AI OUTPUT OF THIS RISK ASSESSMENT/)
  await as('owner').call('open_norva_site_safety_ai_sources', { p_id: id })
  expect(await as('employee').refusal(REVIEW, review)).toBe('OPEN THE SOURCES BEFORE REVIEWING')
  await as('employee').call('open_norva_site_safety_ai_sources', { p_id: id })
  const competency = 'set_norva_site_safety_ai_reviewer_competency'
  await as('admin').call(competency, { p_activity_key: 'LIFTING' })
  expect(await as('employee').refusal(REVIEW, review)).toBe(
    'THE REVIEWER DOES NOT HOLD THE REQUIRED COMPETENCY',
  )
  expect(await as('admin').refusal(competency, { p_activity_key: 'COOKING' })).toBe('UNKNOWN COMPETENCY')
  await as('admin').call(competency, { p_activity_key: '' })
  for (const [changes, refusal] of [
    [{ p_decision: 'REJECTED' }, 'SAY WHY THE OUTPUT IS REJECTED'],
    [{ p_decision: 'EDITED', p_final: ' ' }, 'AN EDITED DECISION NEEDS THE FINAL TEXT'],
    [{ p_decision: 'MAYBE' }, 'INVALID DECISION'],
  ] as const) {
    expect(await as('employee').refusal(REVIEW, { ...review, ...changes })).toBe(refusal)
  }
  const read = async () => (await methodStatementRepository.getRiskAssessment(data.riskAssessmentId)).data!
  await signIn('employee')
  expect((await read()).aiRejection).toBeNull()
  await as('employee').call(REVIEW, { ...review, p_decision: 'REJECTED', p_note: 'The hazards are wrong' })
  expect(await as('employee').refusal(REVIEW, review)).toBe('THIS OUTPUT IS ALREADY REVIEWED')
  // Whoever approves it all the same reads that first.
  expect((await read()).aiRejection).toMatchObject({ reviewNote: 'The hazards are wrong' })
  expect(await as('employee').refusal(...approval)).not.toMatch(/AI OUTPUT/)
})
