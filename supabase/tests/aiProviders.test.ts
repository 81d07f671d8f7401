import { expect, onTestFinished } from 'vitest'
import { openAiProvider, says } from './aiProvider.ts'
import { test } from './demonstration.ts'
import type { Person } from './person.ts'
import { invokeAs } from './signedInDevice.ts'

const KEY = 'sk-demo-0123456789-WXYZ'
const SET = 'set_norva_site_safety_ai_provider_key'
const LIST = 'list_norva_site_safety_ai_provider_configurations'
const DEACTIVATE = 'deactivate_norva_site_safety_ai_provider_configuration'
const ACCOUNT = '0123456789abcdef0123456789abcdef'
const CLOUDFLARE = 'https://api.cloudflare.com/client/v4/accounts'
const GEMINI = 'https://generativelanguage.googleapis.com/v1beta'

const key = (changes: object = {}) => ({
  p_scope: 'PERSONAL',
  p_provider: 'GROQ',
  p_model: 'llama',
  p_api_key: KEY,
  p_endpoint_url: null,
  ...changes,
})

interface Configuration {
  id: string
  scope: string
  model: string
  status: string
  endpoint_url: string | null
  key_display_hint: string
}

const listed = async (person: Person) => (await person.call(LIST, {})) as Configuration[]

test('a key is for its owner or, from the organisation’s owner, for everybody, and is never shown again', async ({
  as,
  database,
}) => {
  await as('owner').call(SET, key({ p_scope: 'ORGANIZATION' }))
  await as('viewer').call(SET, key({ p_model: 'own' }))
  await as('viewer').call(SET, key({ p_model: 'newer', p_api_key: `${KEY}2` }))
  expect(await listed(as('viewer'))).toMatchObject([
    { scope: 'PERSONAL', model: 'newer', key_display_hint: 'XYZ2' },
    { scope: 'ORGANIZATION', model: 'llama', key_display_hint: 'WXYZ' },
  ])
  expect(await listed(as('admin'))).toHaveLength(1)
  expect(await listed(as('neighbour'))).toEqual([])

  const stored = await database.postgres.query(
    'select ai_provider_configurations::text from ai_provider_configurations',
  )
  expect(JSON.stringify(stored.rows)).not.toContain('sk-demo')
  expect(
    await as('owner').refusal('open_norva_site_safety_ai_provider', {
      p_configuration_id: null,
      p_category: 'NONE',
    }),
  ).toMatch(/^permission denied/)
})

test('only whose key it is puts it out of use, and its secret is forgotten', async ({ as, database }) => {
  await as('owner').call(SET, key({ p_scope: 'ORGANIZATION' }))
  await as('viewer').call(SET, key())
  const [own, common] = (await listed(as('viewer'))).map(({ id }) => ({ p_configuration_id: id }))
  expect(await as('admin').refusal(DEACTIVATE, common!)).toBe(
    'ONLY THE OWNER MAY DEACTIVATE AN ORGANIZATION-SCOPED CONFIGURATION',
  )
  expect(await as('owner').refusal(DEACTIVATE, own!)).toBe(
    'YOU MAY ONLY DEACTIVATE YOUR OWN PERSONAL CONFIGURATION',
  )
  await as('viewer').call(DEACTIVATE, own!)
  expect(await listed(as('viewer'))).toMatchObject([{ status: 'inactive' }, { status: 'active' }])
  const { rows } = await database.postgres.query(
    'select count(*)::int as kept from ai_provider_configurations where sealed_key is not null',
  )
  expect(rows).toEqual([{ kept: 1 }])
})

test.for<[object, string]>([
  [{ p_scope: 'ORGANIZATION' }, 'ONLY THE OWNER MAY CONFIGURE AN ORGANIZATION-SCOPED AI PROVIDER KEY'],
  [{ p_provider: 'ACME' }, 'UNSUPPORTED PROVIDER'],
  [{ p_api_key: ' ' }, 'A VALID API KEY IS REQUIRED'],
  [{ p_api_key: 'two words here' }, 'A VALID API KEY IS REQUIRED'],
  [{ p_model: ' ' }, 'A MODEL NAME IS REQUIRED FOR THIS PROVIDER'],
  [{ p_endpoint_url: GEMINI }, 'AN ENDPOINT URL IS ONLY USED FOR GEMINI AND CLOUDFLARE'],
  [{ p_provider: 'GOOGLE', p_endpoint_url: 'http://a.b' }, 'THE ENDPOINT URL MUST START WITH https://'],
  [
    { p_provider: 'GOOGLE', p_endpoint_url: `${GEMINI}?key=x` },
    'DO NOT PUT THE API KEY IN THE URL - ENTER IT IN THE API KEY FIELD',
  ],
  ...[
    'https://evil.example/v1beta',
    `${GEMINI}@evil.example`.replace('/v1beta', ''),
    'https://a.googleapis.com',
  ].map((address): [object, string] => [
    { p_provider: 'GOOGLE', p_endpoint_url: address },
    'ONLY GOOGLE GEMINI API HOSTS ARE ACCEPTED (GENERATIVELANGUAGE.GOOGLEAPIS.COM, AIPLATFORM.GOOGLEAPIS.COM)',
  ]),
  [
    { p_provider: 'GOOGLE', p_model: 'a', p_endpoint_url: `${GEMINI}/models/b:generateContent` },
    'THE MODEL NAME (a) DIFFERS FROM THE MODEL IN THE ENDPOINT URL (b)',
  ],
  [{ p_provider: 'CLOUDFLARE' }, 'CLOUDFLARE WORKERS AI NEEDS YOUR ACCOUNT ID IN THE ENDPOINT FIELD'],
  [
    { p_provider: 'CLOUDFLARE', p_endpoint_url: `${CLOUDFLARE}/me` },
    'THE CLOUDFLARE URL DOES NOT CONTAIN AN ACCOUNT ID',
  ],
  [
    { p_provider: 'CLOUDFLARE', p_endpoint_url: 'me' },
    'ENTER THE CLOUDFLARE ACCOUNT ID, OR AN ADDRESS LIKE HTTPS://API.CLOUDFLARE.COM/CLIENT/V4/ACCOUNTS/<ID>',
  ],
])('a key with %o is refused: %s', async ([changes, sentence], { as }) => {
  expect(await as('admin').refusal(SET, key(changes))).toBe(sentence)
})

test.for<[object, string, string]>([
  [{ p_provider: 'ANTHROPIC' }, '/anthropic/v1/messages', 'x-api-key'],
  [{ p_provider: 'OPENAI' }, '/openai/v1/chat/completions', 'authorization'],
  [{ p_provider: 'GOOGLE' }, '/google/v1beta/models/llama:generateContent', 'x-goog-api-key'],
  [
    { p_provider: 'GOOGLE', p_model: '', p_endpoint_url: `${GEMINI}/models/flash:generateContent` },
    '/google/v1beta/models/flash:generateContent',
    'x-goog-api-key',
  ],
  [
    { p_provider: 'CLOUDFLARE', p_endpoint_url: `${CLOUDFLARE}/${ACCOUNT}/ai/run` },
    `/cloudflare/client/v4/accounts/${ACCOUNT}/ai/v1/chat/completions`,
    'authorization',
  ],
])('the connection of %o is tried at %s', async ([changes, path, header], { as, server }) => {
  const provider = await openAiProvider(() => ({
    body: {
      ...says(' Yes ').body,
      content: [{ type: 'text', text: ' Yes ' }],
      stop_reason: 'stop',
      candidates: [{ content: { parts: [{ text: ' Yes ' }] }, finishReason: 'stop' }],
    },
  }))
  onTestFinished(provider.close)
  const configuration = key(changes)
  await as('employee').call(SET, configuration)
  const wish = { mode: 'test', provider: configuration.p_provider }
  expect(await invokeAs(server, 'employee', 'ai-risk-assessment', wish)).toMatchObject({
    success: true,
    data: { reply: 'Yes', attempts: 1, finishReason: 'stop' },
  })
  expect(provider.requests.map((asked) => asked.path)).toEqual([path])
  expect(provider.requests[0]!.headers[header]).toContain(KEY)
  expect(await invokeAs(server, 'admin', 'ai-risk-assessment', wish)).toMatchObject({
    error: { message: 'CONFIGURATION NOT FOUND' },
  })
})

test.for<[number, string, string, number]>([
  [401, 'The key KEY is wrong', 'AI_AUTH', 1],
  [404, 'no such model', 'AI_INVALID_MODEL', 1],
  [429, 'You exceeded your current quota', 'AI_QUOTA_EXCEEDED', 1],
  [429, 'Slow down', 'AI_RATE_LIMITED', 3],
  [200, '', 'AI_EMPTY_RESPONSE', 1],
])(
  'a provider that answers %i, "%s" is reported as %s',
  async ([status, words, code, attempts], { as, server }) => {
    const provider = await openAiProvider(() =>
      status === 200 ? says('') : { status, body: { error: { message: words.replace('KEY', KEY) } } },
    )
    onTestFinished(provider.close)
    await as('owner').call(SET, key())
    const { error } = await invokeAs(server, 'owner', 'ai-risk-assessment', {
      mode: 'test',
      provider: 'GROQ',
    })
    expect(error.code).toBe(code)
    expect(error.message).not.toContain(KEY)
    expect(provider.requests).toHaveLength(attempts)
  },
)

/** Puts a text in brackets, with a friendly sentence before it. It leaves one out, and refuses another. */
const openTranslator = () =>
  openAiProvider(({ body }) => {
    const { text } = JSON.parse(body.messages![1]!.content) as { text: string }
    if (text === 'refused') return { status: 400, body: {} }
    const answer = text === 'left out' ? {} : { text: `(${text})` }
    return says(`Here you are:\n\`\`\`json\n${JSON.stringify(answer)}\n\`\`\``)
  })

test('a text is translated once for an organisation, and kept from others', async ({ as, server }) => {
  const provider = await openTranslator()
  onTestFinished(provider.close)
  const translate = (person: 'viewer' | 'employee' | 'neighbour', texts: unknown) =>
    invokeAs(server, person, 'translate-texts', { texts, target: 'en' })

  const UNAVAILABLE = { success: true, data: { translations: {}, unavailable: 'AI_NOT_CONFIGURED' } }
  expect(await translate('neighbour', ['تسرب'])).toEqual(UNAVAILABLE)
  // The demonstration has translations, and no provider.
  expect(await translate('viewer', ['تسرب', 'سقوط من ارتفاع'])).toEqual({
    success: true,
    data: { translations: { 'سقوط من ارتفاع': 'Fall from height' } },
  })
  await as('owner').call(SET, key({ p_scope: 'ORGANIZATION' }))
  expect(await translate('viewer', ['تسرب', 'تسرب', 'constructor'])).toEqual({
    success: true,
    data: { translations: { تسرب: '(تسرب)', constructor: '(constructor)' } },
  })
  expect(await translate('employee', ['تسرب'])).toMatchObject({ data: { translations: { تسرب: '(تسرب)' } } })
  // A code is no text.
  const CODES = [
    'WORKER_NOT_COMPETENT',
    'PTW-00019: WORKER_NOT_COMPETENT · Ahmed Ali',
    '\u2068PTW-1\u2069 · \u2068WORKER_NOT_COMPETENT · Ahmed Ali\u2069',
  ]
  expect(await translate('viewer', CODES)).toEqual({ success: true, data: { translations: {} } })
  const warning = 'ممنوع الدخول: PUMP_HOUSE'
  expect(await translate('viewer', [warning])).toMatchObject({
    data: { translations: { [warning]: `(${warning})` } },
  })
  // No text can tell the model what another one means.
  expect(provider.requests.map(({ body }) => body.messages![1]!.content)).toEqual([
    '{"text":"تسرب"}',
    '{"text":"constructor"}',
    `{"text":"${warning}"}`,
  ])
  expect(await translate('neighbour', ['تسرب'])).toEqual(UNAVAILABLE)
  for (const nonsense of ['تسرب', [], [1], Array(51).fill('a')]) {
    expect(await translate('viewer', nonsense)).toMatchObject({ error: { message: 'INVALID DATA' } })
  }
})

test('a text that the provider fails at costs no other its translation', async ({ as, server }) => {
  const provider = await openTranslator()
  onTestFinished(provider.close)
  await as('owner').call(SET, key({ p_scope: 'ORGANIZATION' }))
  const translate = async (...texts: string[]) =>
    (await invokeAs(server, 'viewer', 'translate-texts', { texts, target: 'en' })).data.translations
  expect(await translate('first', 'left out', 'refused', 'last')).toEqual({
    first: '(first)',
    last: '(last)',
  })
})

test('a colleague’s own provider translates for that colleague alone', async ({ as, server }) => {
  const provider = await openTranslator()
  onTestFinished(provider.close)
  const translate = (person: 'viewer' | 'employee') =>
    invokeAs(server, person, 'translate-texts', { texts: ['Do not enter'], target: 'ar' })
  await as('viewer').call(SET, key())
  expect(await translate('viewer')).toMatchObject({
    data: { translations: { 'Do not enter': '(Do not enter)' } },
  })
  expect(await translate('employee')).toMatchObject({ data: { translations: {} } })

  await as('owner').call(SET, key({ p_scope: 'ORGANIZATION', p_model: 'common' }))
  await translate('viewer')
  expect(provider.requests.at(-1)!.body.model).toBe('common')
  expect(await translate('employee')).toMatchObject({
    data: { translations: { 'Do not enter': '(Do not enter)' } },
  })
  expect(provider.requests).toHaveLength(2)
})

test('of several keys for one provider, the one that is asked for is tested', async ({ as, server }) => {
  const provider = await openAiProvider(() => says('Yes'))
  onTestFinished(provider.close)
  await as('employee').call(SET, key({ p_model: 'mine' }))
  const { configurationId } = await as('owner').call<{ configurationId: string }>(
    SET,
    key({ p_scope: 'ORGANIZATION', p_model: 'ours' }),
  )
  const wish = { mode: 'test', provider: 'GROQ', configurationId }
  const { data } = await invokeAs(server, 'employee', 'ai-risk-assessment', wish)
  expect(data.model).toBe('ours')
})
