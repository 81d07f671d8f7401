import { expect } from 'vitest'
import { test } from './demonstration.ts'

interface Hit {
  kind: string
  id: string
  title: string
}

test('records are found however their words are spelled, and only by who may see them', async ({ as }) => {
  const search = async (who: Parameters<typeof as>[0], query: string) => {
    const hits = (await as(who).call('search_norva_site_safety', { p_query: query, p_limit: 50 })) as Hit[]
    return hits.map(({ kind, title }) => `${kind} ${title}`)
  }
  await as('owner').call('save_norva_site_safety_client', {
    p_id: null,
    p_fields: { name: 'شركة الإِنشاءات 50% المتقدمة' },
  })
  const client = ['CLIENT شركة الإِنشاءات 50% المتقدمة']
  for (const query of ['الانشاءات', 'انشاءات متقدمه', 'للإنشاءات', 'انشاءات 50%']) {
    expect(await search('viewer', query), query).toEqual(client)
  }
  expect(await search('viewer', 'انشاءات بحرية')).toEqual([])
  expect(await search('viewer', ' %_ ')).toEqual([])
  expect(await search('neighbour', 'الانشاءات')).toEqual([])
})
