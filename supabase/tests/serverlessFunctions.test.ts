import { readdir } from 'node:fs/promises'
import { expect } from 'vitest'
import { test } from './demonstration.ts'
import { invoke } from './signedInDevice.ts'

/** Functions that serve whoever calls them, each with the reason. */
const OPEN_TO_ANYONE = [
  // The database's timer calls it, which has no session. It tells nothing.
  'deliver-webhooks',
  // Invited people have no account yet. Their code is what it judges.
  'redeem-site-safety-invitation',
  // As deliver-webhooks.
  'send-messages',
]

/** Enough for each function to come to the question who is calling. */
const REQUEST = {
  provider: 'anthropic',
  methodStatementId: crypto.randomUUID(),
  question: 'Who am I?',
  mode: 'sites',
  since: '2030-01-01',
  until: '2030-01-31',
  texts: ['Who am I?'],
  target: 'ar',
}

test('every serverless function begins without a look at the session, and then judges it itself', async ({
  server,
}) => {
  const devices = {
    'signed out': server.device(),
    'session has ended': server.device(server.tokenOf(crypto.randomUUID(), -1)),
    'in no organisation': server.device(server.tokenOf(crypto.randomUUID())),
  }
  const names = (await readdir('supabase/functions')).filter((name) => name !== 'shared').toSorted()
  for (const [caller, device] of Object.entries(devices)) {
    const answering = []
    for (const name of names) {
      const { error } = await invoke(device, name, REQUEST)
      if (error?.message !== 'NOT AUTHENTICATED OR NO ORGANIZATION') answering.push(name)
    }
    expect(answering, caller).toEqual(OPEN_TO_ANYONE)
  }
})
