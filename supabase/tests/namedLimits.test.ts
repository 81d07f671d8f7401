import { expect } from 'vitest'
import { powerLineClearance } from '../../src/tasks/calculators/powerLine.ts'
import { test } from './demonstration.ts'

test('permits keep as far from power lines as tasks and the library, in both languages', async ({
  database,
}) => {
  const { rows } = await database.postgres.query<{ text: string }>(`
    select unnest(array[text_en, text_ar]) as text from safety_permit_form_items where text_en ~ '^Power lines'
    union all
    select unnest(array[description, description_ar]) from safety_controls where code = 'PWR-01-4' and organization_id is null
  `)
  const { tableAClearanceM = 0 } = powerLineClearance({ voltageKv: 50 })
  const metres = Math.ceil(tableAClearanceM * 10) / 10
  expect(rows).toHaveLength(6)
  for (const { text } of rows) expect(text).toMatch(new RegExp(`(?<![\\d.])${metres} [mم].*50 (kV|كيلوفولت)`))
})
