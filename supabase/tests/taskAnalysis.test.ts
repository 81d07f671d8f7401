import { expect, onTestFinished } from 'vitest'
import { connectProvider, openAiProvider, says } from './aiProvider.ts'
import { test } from './demonstration.ts'
import { invokeAs } from './signedInDevice.ts'

const ANALYSE = 'analyze-safety-task'

test('the provider suggests references for a task, and nobody else’s task is analysed', async ({
  as,
  server,
}) => {
  let words = ''
  const provider = await openAiProvider(() => says(words))
  onTestFinished(provider.close)
  const { taskId } = await as('employee').call<{ taskId: string }>('create_norva_site_safety_task', {
    p_activity_key: 'EXCAVATION',
    p_title: 'Trench at gate 3',
    p_context: { depthM: 1.8 },
  })
  const analyse = (person: 'employee' | 'supervisor', language = 'en') =>
    invokeAs(server, person, ANALYSE, { taskId, language, web: true })
  const listed = () =>
    as('employee').read<{ title: string; status: string; ai_rationale: string }>(
      `title, requirement.status, ai_rationale from safety_task_requirements suggested
       join safety_requirements requirement on requirement.id = requirement_id
       where task_id = $1 order by similarity_score desc`,
      [taskId],
    )

  expect((await analyse('employee')).error.message).toMatch(/^No AI provider is set up yet/)
  expect((await analyse('employee', 'ar')).error.message).toMatch(/^لم يُضبط مزوّد/)
  await connectProvider(as('owner'))
  expect(await analyse('supervisor')).toMatchObject({ success: false })
  expect(provider.requests).toHaveLength(0)

  words = 'I cannot say.'
  expect(await analyse('employee')).toMatchObject({ error: { code: 'AI_INVALID_OUTPUT' } })

  const external = {
    candidate: null,
    title: 'Code of practice for earthworks',
    referenceType: 'INTERNATIONAL_STANDARD',
    issuingOrganization: 'Standards body',
    sourceUrl: 'javascript:alert(1)',
    rationale: 'It covers trenches.',
    similarity: 0.5,
  }
  words = JSON.stringify([
    { candidate: 0, rationale: 'It governs trenches.', similarity: 7 },
    { candidate: 999, rationale: 'It does not exist.' },
    { candidate: 0 },
    external,
    { ...external, title: 'Our own policy', referenceType: 'COMPANY_POLICY' },
    null,
  ])
  expect(await analyse('employee')).toMatchObject({
    success: true,
    data: { suggestionsCreated: 2, externalAdded: 1, provider: 'GROQ', web: false, sources: [] },
  })
  const asked = JSON.parse(provider.requests.at(-1)!.body.messages![1]!.content)
  expect(asked).toMatchObject({ title: 'Trench at gate 3', context: { depthM: 1.8 } })
  const suggested = [
    { title: asked.candidates[0].title, status: 'APPROVED_ACTIVE', ai_rationale: 'It governs trenches.' },
    { title: external.title, status: 'UNDER_REVIEW', ai_rationale: external.rationale },
  ]
  expect(await listed()).toEqual(suggested)
  expect(
    await as('owner').read('source_file_url from safety_requirements where title = $1', [external.title]),
  ).toEqual([{ source_file_url: null }])
  expect(await analyse('employee')).toMatchObject({ data: { suggestionsCreated: 0, externalAdded: 0 } })
  expect(await listed()).toEqual(suggested)
})
