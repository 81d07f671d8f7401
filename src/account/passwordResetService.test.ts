/*
 * Asks for a reset through a fake client and checks the address that the mail would lead back to:
 * it has to come from the configured public origin, not from the page's own.
 */
import { expect, test, vi } from 'vitest'
import { backendClient } from '@/core/backendClient'
import { passwordResetService } from './passwordResetService'

test('a reset asked for in a phone’s shell leads to the public address, which other devices open', async () => {
  const resetPasswordForEmail = vi.fn(async () => ({ data: {}, error: null }))
  vi.spyOn(backendClient, 'getClient').mockReturnValue({ auth: { resetPasswordForEmail } } as never)
  vi.stubEnv('VITE_QR_PUBLIC_ORIGIN', 'https://safety.example')
  vi.stubGlobal('location', { protocol: 'app:', origin: 'app://norva' })
  await passwordResetService.requestReset('mona@site.example')
  // Undone before the check, so that a failing one leaves no stubs behind.
  vi.unstubAllEnvs()
  vi.unstubAllGlobals()
  expect(resetPasswordForEmail).toHaveBeenCalledWith('mona@site.example', {
    redirectTo: 'https://safety.example/reset-password',
  })
})
