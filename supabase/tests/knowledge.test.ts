import { expect } from 'vitest'
import type { KnowledgeBundle } from '../../src/assistant/ai/knowledge.ts'
import { test } from './demonstration.ts'

test.for([
  ['ما مخاطر العمل على ارتفاع؟', 'Working at Height', 'السقوط من حافة مفتوحة'],
  ['اشتراطات الأماكنِ المحصورة', 'Confined Spaces', 'نقص الأكسجين'],
  ['انقلاب الونش وهو بيرفع', 'Lifting Operations', 'انقلاب الونش'],
  ['what does the law require for scaffolds?', 'Scaffolding', 'انفصال السقالة عن المبنى'],
  ['hearing', 'Noise Exposure', 'فقد السمع من ضوضاء كل يوم'],
])('"%s" is answered from the library, without AI', async ([question, activity, first], { as }) => {
  const bundle = (await as('viewer').call('retrieve_norva_site_safety_knowledge', {
    p_query: question,
  })) as KnowledgeBundle
  expect(bundle.activities.map(({ name }) => name)).toEqual([activity])
  expect(bundle.hazards[0]!.titleAr).toBe(first)
  expect(bundle.hazards.every(({ controls }) => controls.length > 0)).toBe(true)
  expect(bundle.requirements.length).toBeGreaterThan(0)
})

test("a company's stricter rule stands beside the law's", async ({ as }) => {
  const ask = async (who: 'viewer' | 'neighbour') => {
    const bundle = (await as(who).call('retrieve_norva_site_safety_knowledge', {
      p_query: 'fall protection at height',
    })) as KnowledgeBundle
    return bundle.policies.map(({ clause }) => clause)
  }
  expect(await ask('viewer')).toEqual(['3.1'])
  expect(await ask('neighbour')).toEqual([])
})
