import { expect } from 'vitest'
import { test } from './demonstration.ts'

test('an answer without a field that pages read fails the test that gets it', async ({
  as,
  database: { postgres },
}) => {
  const ASKED = 'get_norva_site_safety_asset_kpis'
  await postgres.exec(`
    alter function ${ASKED} rename to asked_before;
    create function ${ASKED}() returns jsonb language sql security definer as $$
      select asked_before()::jsonb - 'failedAssets'
    $$;
    grant execute on function ${ASKED} to authenticated;
  `)
  try {
    await expect(as('owner').call(ASKED)).rejects.toThrow(
      `src/assets/assetService.ts declares another answer: ${ASKED}().failedAssets is undefined.`,
    )
  } finally {
    await postgres.exec(`drop function ${ASKED}; alter function asked_before rename to ${ASKED}`)
  }
})
