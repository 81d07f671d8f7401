import { act, renderHook, waitFor } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { fail, ok, type ServiceResult, UNANSWERED } from './serviceResult'
import { useLoaded } from './useLoaded'
import { useInSight, useListSeenAgain, useSeenAgain } from './useSeenAgain'

afterEach(() => {
  vi.restoreAllMocks()
  vi.useRealTimers()
})

const pass = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1000))

const wake = () => act(async () => void document.dispatchEvent(new Event('visibilitychange')))

test('a woken phone shows what was blocked meanwhile as soon as it has a network, and says nothing before', async () => {
  let answer: ServiceResult<string> = ok('Available')
  const load = vi.fn(async () => answer)
  const { result } = renderHook(() => {
    const crane = useLoaded(load)
    useSeenAgain(crane.refresh)
    return crane
  })
  await waitFor(() => expect(result.current.value).toBe('Available'))
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const network = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)

  await wake()
  expect(load).toHaveBeenCalledOnce()
  // Browsers know of a network before it carries anything.
  network.mockReturnValue(true)
  answer = fail('Failed to fetch', UNANSWERED)
  await act(async () => void window.dispatchEvent(new Event('online')))
  expect(load).toHaveBeenCalledTimes(2)
  expect(result.current).toMatchObject({ value: 'Available', failure: '' })
  answer = ok('Blocked')
  await pass(10)
  expect(result.current.value).toBe('Blocked')
  await wake()
  expect(load).toHaveBeenCalledTimes(4)
})

test('a page that stays in sight shows within a minute what was blocked, but not under a finger, and asks for nothing unseen', async () => {
  let answer = 'Available'
  const load = vi.fn(async (_shown?: string | null) => ok(answer))
  const { result } = renderHook(() => {
    const crane = useLoaded(load)
    useInSight(crane.refresh)
    return crane
  })
  await waitFor(() => expect(result.current.value).toBe('Available'))
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'performance'] })
  await wake()
  answer = 'Blocked'
  await pass(58)
  window.dispatchEvent(new Event('pointerdown'))
  await pass(2)
  expect(result.current.value).toBe('Available')
  await pass(10)
  expect(result.current.value).toBe('Blocked')
  // What is shown already need not be read whole again each minute.
  expect(load.mock.calls).toEqual([[undefined], [undefined], ['Available']])
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  await pass(600)
  expect(load).toHaveBeenCalledTimes(3)
})

const records = (seen: string) => ['open', 'other'].map((id) => ({ id, seen }))

test('what somebody reads to decide on it stays as it was read, while the others show how they stand now', async () => {
  let answer = records('before')
  const { result } = renderHook(() => {
    const list = useLoaded(async () => ok(answer))
    useListSeenAgain(list, 'open')
    return list
  })
  await waitFor(() => expect(result.current.value).toEqual(answer))
  answer = records('after')
  await wake()
  expect(result.current.value).toEqual([
    { id: 'open', seen: 'before' },
    { id: 'other', seen: 'after' },
  ])
})

test.each([
  ['is still being read again', false],
  ['could not be read again', true],
])('what the reader has just decided shows on a woken phone whose list %s', async (_, isLost) => {
  let answer = Promise.resolve<ServiceResult<ReturnType<typeof records>>>(ok(records('before')))
  const { result } = renderHook(() => {
    const list = useLoaded(() => answer)
    useListSeenAgain(list, 'open')
    return list
  })
  await waitFor(() => expect(result.current.value).not.toBeNull())
  answer = isLost ? Promise.resolve(fail('Failed to fetch', UNANSWERED)) : new Promise(() => {})
  await act(async () => void result.current.reload())
  answer = Promise.resolve(ok(records('decided')))
  await wake()
  expect(result.current.value).toEqual(records('decided'))
})
