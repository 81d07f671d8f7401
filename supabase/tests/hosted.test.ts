import { readdir } from 'node:fs/promises'
import { expect, onTestFinished } from 'vitest'
import { law } from '../functions/extract-reference-source/reading/hostileFiles.ts'
import { openDeno } from './deno.ts'
import { deviceOf } from './signedInDevice.ts'
import { test } from './storedSource.ts'

/** What each function answers to its question, with no other settings than a project gives by itself. */
const ANSWERS = {
  'ai-risk-assessment': { error: { message: 'INVALID DATA' } },
  'analyze-safety-task': { error: { message: 'TASK NOT FOUND IN THIS ORGANIZATION' } },
  'deliver-webhooks': { success: true },
  'extract-reference-source': { data: { extractionStatus: 'SUCCEEDED' } },
  'invite-site-safety-user': { error: { message: 'A VALID EMAIL IS REQUIRED' } },
  'redeem-site-safety-invitation': { error: { message: 'Password should be at least 10 characters.' } },
  'send-messages': { success: true },
  'sync-norva-time': { error: { message: 'INVALID DATA' } },
  'translate-texts': { error: { message: 'INVALID DATA' } },
}

test('every serverless function runs where it is hosted', async ({ server, storeSource }) => {
  const deno = await openDeno({
    SUPABASE_URL: server.origin,
    SUPABASE_SECRET_KEYS: JSON.stringify({ default: server.serviceKey }),
  })
  onTestFinished(deno.close)
  const { sourceFileId } = await storeSource('law.pdf', law(1))
  const { data } = await (await deviceOf(server, 'owner')).auth.getSession()
  const headers = { authorization: `Bearer ${data.session!.access_token}` }
  const folders = await readdir('supabase/functions')
  const answers = folders
    .filter((name) => name !== 'shared')
    .map(async (name) => {
      const address = await deno.start(name)
      expect((await fetch(address, { method: 'OPTIONS' })).status, name).toBe(204)
      const body = JSON.stringify({ sourceFileId })
      return [name, await (await fetch(address, { method: 'POST', headers, body })).json()]
    })
  expect(Object.fromEntries(await Promise.all(answers))).toMatchObject(ANSWERS)
})
