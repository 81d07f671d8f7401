/*
 * Checks how texts are gathered into requests, shared, remembered and given back untranslated when
 * no translation comes. Each test opens a fresh page over a faked backend, asks for texts, moves
 * the fake clock on by hand, and only then awaits the answers, since the requests wait on timers.
 * The sizes of the requests sent so far show what was really asked for.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'

/** What invoking the function comes to. */
type Reply = (texts: string[]) => { data: unknown; error?: unknown }

const invoke =
  vi.fn<(name: string, call: { body: { texts: string[]; target: string } }) => Promise<unknown>>()

/** A page just opened: nothing translated yet. The backend answers `reply`. */
async function openPage(reply: Reply, session: object | null = {}) {
  // The modules remember translations between calls, so each page needs new copies. They are
  // imported after this reset, and the client is spied on in the same new copy that they will use.
  vi.resetModules()
  const { backendClient } = await import('../backendClient')
  vi.spyOn(backendClient, 'getClient').mockReturnValue({
    auth: { getSession: async () => ({ data: { session } }) },
    functions: { invoke },
  } as never)
  // Also forgets the calls of an earlier page, so that batches() counts from zero.
  invoke.mockReset().mockImplementation(async (_name, { body }) => reply(body.texts))
  return {
    ...(await import('./translateText')),
    ...(await import('../pretranslateTexts')),
    ...(await import('../autoTranslate')),
  }
}

const translated: Reply = (texts) => ({
  data: { data: { translations: Object.fromEntries(texts.map((text) => [text, `(${text})`])) } },
})

const batches = () => invoke.mock.calls.map(([, { body }]) => body.texts.length)

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

test('120 texts asked for at once leave in requests of 50, 50 and 20, 50 ms apart', async () => {
  const page = await openPage(translated)
  const texts = Array.from({ length: 120 }, (_, place) => `Check valve ${place}`)
  // The repeated text, the empty one and null add nothing to the 120.
  const lookUp = page.pretranslateTexts([...texts, texts[0]!, '', null], 'ar')

  const sent: number[][] = []
  // These add up to 249, 250, 299, 300, 349, 350 and 850 ms: the first request leaves at 250, the
  // others at 300 and 350, and none follows.
  for (const wait of [249, 1, 49, 1, 49, 1, 500]) {
    await vi.advanceTimersByTimeAsync(wait)
    sent.push(batches())
  }
  expect(sent).toEqual([[], [50], [50], [50, 50], [50, 50], [50, 50, 20], [50, 50, 20]])
  expect(invoke.mock.calls[0]).toMatchObject(['translate-texts', { body: { target: 'ar' } }])
  expect(texts.map(await lookUp)).toEqual(texts.map((text) => `(${text})`))
})

test('whoever asks for a text while it is collected shares one request, and later ones need none', async () => {
  const page = await openPage(translated)
  const answers = Promise.all([page.translateText('Leaking', 'ar'), page.translateText('Leaking', 'ar')])
  await vi.advanceTimersByTimeAsync(300)
  expect(await answers).toEqual(['(Leaking)', '(Leaking)'])
  expect(await page.translateText('Leaking', 'ar')).toBe('(Leaking)')
  expect(batches()).toEqual([1])
})

test.each<[string, Reply]>([
  ['lacks the text', () => ({ data: { data: { translations: {} } } })],
  ['is a refusal', () => ({ data: null, error: new Error('FORBIDDEN') })],
  [
    'never comes',
    () => {
      throw new Error('Failed to fetch')
    },
  ],
])('an answer that %s gives the text back, and it is asked for again the next time', async (_, reply) => {
  const page = await openPage(reply)
  for (const times of [1, 2]) {
    // Every plain object inherits something under this name, so a lookup in one would find a
    // function where no translation exists.
    const answer = page.translateText('constructor', 'ar')
    await vi.advanceTimersByTimeAsync(1000)
    expect(await answer).toBe('constructor')
    expect(batches()).toHaveLength(times)
  }
})

test('nothing is asked for by a signed-out visitor, nor for texts that need no translation', async () => {
  const visitor = await openPage(translated, null)
  const answer = visitor.translateText('Leaking', 'ar')
  await vi.advanceTimersByTimeAsync(1000)
  expect(await answer).toBe('Leaking')

  const member = await openPage(translated)
  // Two letters are too few for a guess, digits and blanks have none, and the last text's tie of
  // two against two counts as Arabic, which is already the target.
  const texts = ['ok', '12 / 7', '  ', 'تسرب', 'بئ ab']
  const answers = Promise.all(texts.map((text) => member.translateText(text, 'ar')))
  await vi.advanceTimersByTimeAsync(1000)
  expect(await answers).toEqual(texts)
  expect(invoke).not.toHaveBeenCalled()
})

test('without a provider the waiting texts still leave, and later ones are not asked for', async () => {
  const page = await openPage(() => ({ data: { data: { unavailable: 'AI_NOT_CONFIGURED' } } }))
  const texts = Array.from({ length: 60 }, (_, place) => `Valve ${place}`)
  const lookUp = page.pretranslateTexts(texts, 'ar')
  await vi.advanceTimersByTimeAsync(1000)
  expect((await lookUp)('Valve 1')).toBe('Valve 1')
  expect(await page.translateText('Another', 'ar')).toBe('Another')
  await vi.advanceTimersByTimeAsync(1000)
  // The first 50 learn that there is no provider, the 10 already waiting still go, and 'Another'
  // adds no third request.
  expect(batches()).toEqual([50, 10])
})
