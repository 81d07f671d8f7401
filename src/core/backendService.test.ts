import { expect, test, vi } from 'vitest'
import { answerRequests, unreached } from '@/testing/answering'
import { backendService, listOf, nothing } from './backendService'
import { UNANSWERED } from './serviceResult'

const refusal = (message: string) => Response.json({ code: 'P0001', message }, { status: 400 })
const gateway = new Response('<html>Bad gateway</html>', { status: 502 })

const PERMITS = backendService({ unavailable: 'Permit service unavailable.' })
const PORTAL = backendService({ unavailable: 'Service unavailable.', dropsStage: true })
const ASSETS = backendService({ unavailable: 'Service unavailable.', refused: 'Not completed.' })

const refused = 'Unable to do this.'
const gives = ({ id }: { id: number }) => id

test.each([
  ['an answer', PERMITS, {}, { id: 7 }, { id: 7 }],
  ['an answer to pick from', PERMITS, { gives }, { id: 7 }, 7],
  ['an answer without what is picked', PERMITS, { gives }, null, expect.stringContaining('id')],
  ['no list', PERMITS, { gives: listOf }, null, []],
  ['a refusal', PERMITS, {}, refusal('CHECK FAILED: PERMIT NOT FOUND'), 'CHECK FAILED: PERMIT NOT FOUND'],
  ['a refusal at a stage', PORTAL, {}, refusal('A FAILED: B FAILED: NOT ALLOWED'), 'NOT ALLOWED'],
  ['a stage on a later line', PORTAL, {}, refusal('FIRST\nB FAILED: SECOND'), 'FIRST\nB FAILED: SECOND'],
  ["a gateway's page", PERMITS, {}, gateway, 'Permit service unavailable.'],
  ['a flag that nobody reads', PERMITS, { gives: nothing }, { success: false }, null],
  ['a false flag', PERMITS, { refused }, { success: false }, refused],
  ['a false flag to a service that reads them all', ASSETS, {}, { success: false }, 'Not completed.'],
  ['no flag where none is needed', PERMITS, { refused }, { id: 7 }, { id: 7 }],
  ['no flag where one is needed', PERMITS, { unconfirmed: refused }, { id: 7 }, refused],
  ['a flag where one is needed', PERMITS, { unconfirmed: refused }, { success: true }, { success: true }],
])('a database function that gives %s', async (_, service, reading, answer, expected) => {
  answerRequests({ '/rest/v1/rpc/get_norva_site_safety_dashboard': answer })
  const { success, data, message } = await service.call(
    'get_norva_site_safety_dashboard',
    {},
    reading as object,
  )
  expect(success ? data : message).toEqual(expected)
})

test.each([
  ['until no deadlock undoes it', '40P01', 4],
  ['no second time after anything else', '57014', 1],
])('a database function is asked %s', async (_, code, times) => {
  const refusals = Array.from({ length: 3 }, () =>
    Response.json({ code, message: 'UNDONE' }, { status: 500 }),
  )
  const asked = answerRequests({
    '/rest/v1/rpc/get_norva_site_safety_dashboard': () => refusals.pop() ?? { id: 7 },
  })
  const { success } = await PERMITS.call('get_norva_site_safety_dashboard')
  expect([asked.length, success]).toEqual([times, times > 1])
})

test.each([
  ['its data', { success: true, data: { id: 7 } }, { id: 7 }],
  ['nothing', { success: true }, null],
  ['a polite refusal', { success: false, error: { message: 'INVALID CODE' } }, 'INVALID CODE'],
  ['a refusal', Response.json({ error: { message: 'INVALID CODE' } }, { status: 400 }), 'INVALID CODE'],
  ['a refusal without words', { success: false }, refused],
  ['no answer at all', unreached, 'Failed to fetch'],
])('a serverless function that gives %s', async (_, answer, expected) => {
  answerRequests({ '/functions/v1/do-it': answer })
  const { success, data, message } = await PERMITS.invoke('do-it', {}, { refused })
  expect(success ? data : message).toEqual(expected)
})

test.each([
  ['no network', () => unreached, true],
  ['a phone that lost it meanwhile', () => Promise.reject(new TypeError('The connection was lost.')), true],
  ["a gateway's page", () => new Response('<html>Bad gateway</html>', { status: 502 }), true],
  ["a gateway's line", () => new Response('error code: 522', { status: 522 }), true],
  ['a refusal', () => refusal('PERMIT IS CLOSED'), false],
  ['a page that is not there', () => new Response('<html>Not found</html>', { status: 404 }), false],
])('%s is told from an answer', async (_, answer, isUnanswered) => {
  answerRequests({
    '/rest/v1/rpc/get_norva_site_safety_dashboard': answer,
    '/functions/v1/do-it': answer,
    '/storage/v1/object/photos/one': answer,
  })
  const answers = await Promise.all([
    PERMITS.act('get_norva_site_safety_dashboard'),
    PERMITS.invoke('do-it', {}),
    PERMITS.ask(({ storage }) => storage.from('photos').upload('one', new Blob())),
  ])
  const codes = answers.map(({ success, code }) => !success && code === UNANSWERED)
  expect(codes).toEqual(answers.map(() => isUnanswered))
})

test('a question for which the database had no time was not refused', async () => {
  const answer = refusal('canceling statement due to statement timeout')
  answerRequests({ '/rest/v1/rpc/get_norva_site_safety_dashboard': answer })
  expect(await PERMITS.act('get_norva_site_safety_dashboard')).toMatchObject({ code: UNANSWERED })
})

test('a table is read to its end, though no answer holds more than 1,000 rows', async () => {
  const stored = Array.from({ length: 2001 }, (_, id) => ({ id: String(id) }))
  vi.stubGlobal('fetch', async (address: string) => {
    const from = Number(new URL(address).searchParams.get('offset'))
    const headers = { 'content-range': `${from}-${from + 999}/${stored.length}` }
    return Response.json(stored.slice(from, from + 1000), { headers })
  })
  const { data } = await PERMITS.list((client) => client.from('users').select('id'))
  expect(data).toEqual(stored)
})
