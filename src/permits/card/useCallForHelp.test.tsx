/*
 * Runs the hook on fake timers against a mocked check-in that fails twice and then succeeds.
 */
import { act, renderHook } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { fail, ok } from '@/core/serviceResult'
import { permitExtrasService } from '../permitExtrasService'
import { useCallForHelp } from './useCallForHelp'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('a call for help is sent again until it has arrived, and no longer', async () => {
  // The wording of the failure counts: one that isOfflineError did not accept would end the call
  // through onRefused after the first send.
  const send = vi
    .spyOn(permitExtrasService, 'checkIn')
    .mockResolvedValueOnce(fail('Failed to fetch'))
    .mockResolvedValueOnce(fail('Failed to fetch'))
    .mockResolvedValue(ok())
  const [arrived, refused] = [vi.fn(), vi.fn()]
  const { result } = renderHook(() => useCallForHelp('permit', arrived, refused))

  act(() => result.current.callForHelp('Fallen'))
  await act(() => vi.advanceTimersByTimeAsync(9_000))
  // With five seconds between tries, nine seconds leave room for two sends at most, and both of
  // those fail.
  expect(result.current.isCalling).toBe(true)
  await act(() => vi.advanceTimersByTimeAsync(60_000))
  expect(result.current.isCalling).toBe(false)
  expect(send).toHaveBeenCalledTimes(3)
  expect(send).toHaveBeenLastCalledWith('permit', 'HELP', 'Fallen')
  expect([arrived.mock.calls.length, refused.mock.calls.length]).toEqual([1, 0])
})
