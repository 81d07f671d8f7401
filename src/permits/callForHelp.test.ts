/*
 * Follows a call for help through failing and working answers and through reloads, with fake
 * timers so that a minute passes at once. A reload is played by loading the modules afresh.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { fail, ok } from '@/core/serviceResult'

// Vitest runs the returned function after each test, which brings the real timers back.
beforeEach(() => {
  vi.useFakeTimers()
  return () => void vi.useRealTimers()
})

/** The page as it begins when somebody opens or reloads it. */
async function openPage(checkIn: typeof import('./permitExtrasService').permitExtrasService.checkIn) {
  vi.resetModules()
  // Imported only after the reset, so that the spy sits on the same instance that callForHelp
  // imports next.
  const { permitExtrasService } = await import('./permitExtrasService')
  vi.spyOn(permitExtrasService, 'checkIn').mockImplementation(checkIn)
  return import('./callForHelp')
}

test('a call for help is sent until it has arrived, through a reload, and no longer', async () => {
  const withoutNetwork = vi.fn(async () => fail('Failed to fetch'))
  void (await openPage(withoutNetwork)).callForHelp('permit', 'Fallen')
  await vi.advanceTimersByTimeAsync(9_000)
  expect(withoutNetwork).toHaveBeenCalledTimes(2)

  const withNetwork = vi.fn(async () => ok())
  await openPage(withNetwork)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(withNetwork.mock.calls).toEqual([['permit', 'HELP', 'Fallen']])

  await openPage(withNetwork)
  await vi.advanceTimersByTimeAsync(60_000)
  expect(withNetwork).toHaveBeenCalledTimes(1)
})
