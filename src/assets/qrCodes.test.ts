/*
 * Checks which origin buildQrUrl puts before the token, and that it throws where the page's own
 * origin is no web address.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { buildQrUrl } from './qrCodes'

// Without this, an origin or location stubbed in one test would still be there in the next.
afterEach(() => {
  vi.unstubAllEnvs()
  vi.unstubAllGlobals()
})

test('printed codes lead to the named address, or to where the page came from', () => {
  vi.stubEnv('VITE_QR_PUBLIC_ORIGIN', 'https://safety.example/')
  expect(buildQrUrl('0af3')).toBe('https://safety.example/qr/0af3')
  vi.stubEnv('VITE_QR_PUBLIC_ORIGIN', '')
  expect(buildQrUrl('0af3')).toBe(`${window.location.origin}/qr/0af3`)
})

test('within a phone no code is printed that leads to the phone itself', () => {
  vi.stubEnv('VITE_QR_PUBLIC_ORIGIN', '')
  vi.stubGlobal('location', { protocol: 'app:', origin: 'app://norva' })
  expect(() => buildQrUrl('0af3')).toThrow('Print them from a browser')
})
