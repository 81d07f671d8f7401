/*
 * Checks with canned answers that reading a shown asset again stays cheap while nothing has
 * changed, and that a changed status comes through even when another part fails.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { answerRequests, gateway } from '@/testing/answering'
import { readAssetAgain, readAssetFile } from './assetFile'

afterEach(() => vi.unstubAllGlobals())

test('a machine in sight is read whole only once its state is another one, also where some of it gets lost', async () => {
  const answers: Record<string, unknown> = {
    '/rest/v1/safety_equipment': { id: 'crane', name: 'Crane' },
    '/rest/v1/rpc/norva_site_safety_asset_status': 'AVAILABLE',
    '/rest/v1/rpc/get_norva_site_safety_asset_details': { reasonsAgainstUse: [] },
  }
  const asked = answerRequests(answers)
  const { data: shown } = await readAssetFile('crane')
  const whole = asked.length
  // The very same object, not an equal copy, comes back when nothing differs.
  expect((await readAssetAgain(shown!)).data).toBe(shown)
  expect(asked.length - whole).toBeLessThan(whole / 2)
  answers['/rest/v1/rpc/norva_site_safety_asset_status'] = 'BLOCKED'
  answers['/rest/v1/rpc/get_norva_site_safety_asset_details'] = gateway
  // The details that failed to load keep the value that was shown before.
  expect((await readAssetAgain(shown!)).data).toEqual({ ...shown, status: 'BLOCKED' })
})
