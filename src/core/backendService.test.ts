import { expect, test } from 'vitest'
import { answerRequests } from './answering'
import { backendService } from './backendService'

const refusal = (message: string) => Response.json({ code: 'P0001', message }, { status: 400 })
const unreached = new TypeError('Failed to fetch')

const PERMITS = backendService({ unavailable: 'Permit service unavailable.' })
const PORTAL = backendService({ unavailable: 'Service unavailable.', dropsStage: true })
const CONFIRMED = { refused: 'Unable to do this.' }
const MUST = { ...CONFIRMED, mustConfirm: true }

test.each([
  ['an answer', PERMITS, {}, { id: 7 }, { id: 7 }],
  ['a refusal', PERMITS, {}, refusal('CHECK FAILED: PERMIT NOT FOUND'), 'CHECK FAILED: PERMIT NOT FOUND'],
  ['a refusal at a stage', PORTAL, {}, refusal('A FAILED: B FAILED: NOT ALLOWED'), 'NOT ALLOWED'],
  ['a stage on a later line', PORTAL, {}, refusal('FIRST\nB FAILED: SECOND'), 'FIRST\nB FAILED: SECOND'],
  ['a flag that nobody reads', PERMITS, {}, { success: false }, { success: false }],
  ['a false flag', PERMITS, CONFIRMED, { success: false }, 'Unable to do this.'],
  ['no flag where none is needed', PERMITS, CONFIRMED, { id: 7 }, { id: 7 }],
  ['no flag where one is needed', PERMITS, MUST, { id: 7 }, 'Unable to do this.'],
  ['a flag where one is needed', PERMITS, MUST, { success: true }, { success: true }],
])('a database function that gives %s', async (_, service, confirmation, answer, expected) => {
  answerRequests({ '/rest/v1/rpc/do_it': answer })
  const { success, data, message } = await service.call('do_it', {}, confirmation)
  expect(success ? data : message).toEqual(expected)
})

test.each([
  ['its data', { success: true, data: { id: 7 } }, { id: 7 }],
  ['nothing', { success: true }, null],
  ['a polite refusal', { success: false, error: { message: 'INVALID CODE' } }, 'INVALID CODE'],
  ['a refusal', Response.json({ error: { message: 'INVALID CODE' } }, { status: 400 }), 'INVALID CODE'],
  ['a refusal without words', { success: false }, 'Unable to do this.'],
  ['no answer at all', unreached, 'Failed to fetch'],
])('a serverless function that gives %s', async (_, answer, expected) => {
  answerRequests({ '/functions/v1/do-it': answer })
  const { success, data, message } = await PERMITS.invoke('do-it', {}, 'Unable to do this.')
  expect(success ? data : message).toEqual(expected)
})
