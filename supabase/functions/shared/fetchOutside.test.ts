import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fetchOutside } from './fetchOutside.ts'

/** What each name leads to. */
const NAMES: Record<string, string> = {
  'hooks.example': '203.0.113.7',
  'elsewhere.example': '2606:4700::1111',
  'inside.example': '127.0.0.1',
}
const ask = (address: string, request?: RequestInit) =>
  fetchOutside(address, request, async (name) => [{ address: NAMES[name] ?? name }])

const asked = vi.fn<typeof fetch>()
beforeEach(() => void vi.spyOn(globalThis, 'fetch').mockImplementation(asked.mockReset()))
afterEach(() => vi.restoreAllMocks())

const leadTo = (location: string) => new Response(null, { status: 307, headers: { location } })

const REFUSAL = 'THE ADDRESS MUST BE A PUBLIC HTTPS ADDRESS'

test.each([
  'http://hooks.example',
  'https://me:word@hooks.example',
  'https://inside.example',
  'https://2130706433',
  'https://10.1.2.3',
  'https://169.254.169.254/latest',
  'https://100.100.100.200',
  'https://172.31.0.1',
  'https://[::1]',
  'https://[::ffff:10.0.0.1]',
  'https://[fd00::1]',
  'https://[2002:7f00:1::]',
])('%s is not asked', async (address) => {
  await expect(ask(address)).rejects.toThrow(REFUSAL)
  expect(asked).not.toHaveBeenCalled()
})

test('a redirect is looked at like the address itself, and takes no key to somebody else', async () => {
  const request = {
    method: 'POST',
    headers: { 'x-api-key': 'secret', 'x-norva-event': 'PERMIT' },
    body: '{}',
  }
  asked.mockResolvedValueOnce(leadTo('/new')).mockResolvedValueOnce(leadTo('https://elsewhere.example'))
  asked.mockResolvedValueOnce(new Response('taken'))
  expect(await (await ask('https://hooks.example/old', request)).text()).toBe('taken')
  const seen = asked.mock.calls.map(([address, { headers } = {}]) => [
    String(address),
    Object.fromEntries(new Headers(headers)),
  ])
  expect(seen.at(-1)).toEqual(['https://elsewhere.example/', { 'x-norva-event': 'PERMIT' }])
  expect(seen).toHaveLength(3)

  asked.mockResolvedValueOnce(leadTo('https://inside.example/admin'))
  await expect(ask('https://hooks.example', request)).rejects.toThrow(REFUSAL)
})
