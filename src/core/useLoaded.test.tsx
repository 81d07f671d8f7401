import { act, renderHook, waitFor } from '@testing-library/react'
import { expect, test } from 'vitest'
import { fail, ok, type ServiceResult } from './serviceResult'
import { useAction } from './useAction'
import { useLoaded } from './useLoaded'

function answersInTurn() {
  const waiting: ((result: ServiceResult<string>) => void)[] = []
  return {
    load: () => new Promise<ServiceResult<string>>((resolve) => waiting.push(resolve)),
    answer: (index: number, result: ServiceResult<string>) => act(async () => waiting[index]?.(result)),
  }
}

test('a screen shows its own record only, and keeps it when loading again fails', async () => {
  const { load, answer } = answersInTurn()
  const { result, rerender } = renderHook(({ id }) => useLoaded(load, [id]), { initialProps: { id: 1 } })
  rerender({ id: 2 })
  await answer(1, ok('second'))
  await answer(0, ok('first, late'))
  expect(result.current).toMatchObject({ value: 'second', loading: false, failure: '' })

  act(() => void result.current.reload())
  expect(result.current).toMatchObject({ value: 'second', loading: true })
  await answer(2, fail('OUT OF REACH'))
  expect(result.current).toMatchObject({ value: 'second', loading: false, failure: 'OUT OF REACH' })

  const { reload } = result.current
  rerender({ id: 3 })
  expect(result.current).toMatchObject({ value: null, loading: true, failure: '' })
  await answer(3, ok('third'))
  // What somebody did with the second record is done only now.
  act(() => void reload())
  expect(result.current).toMatchObject({ value: 'third', loading: false })
})

test('what is loaded again faster than the network answers shows all the same, and never goes back', async () => {
  const { load, answer } = answersInTurn()
  const { result } = renderHook(() => useLoaded(load))
  for (let again = 0; again < 3; again++) act(() => void result.current.reload())
  await answer(1, ok('second'))
  expect(result.current.value).toBe('second')
  await answer(0, ok('first, late'))
  expect(result.current.value).toBe('second')
  await answer(3, fail('OUT OF REACH'))
  await answer(2, ok('third'))
  expect(result.current).toMatchObject({ value: 'third', failure: '' })
})

test('a button pressed twice acts once, and says why it failed', async () => {
  const { load, answer } = answersInTurn()
  const { result } = renderHook(() => useAction())
  let calls = 0
  const press = () =>
    act(() => void result.current.run('save', () => (calls++, load()), { failed: 'It was not saved.' }))
  press()
  press()
  expect([calls, result.current.busy]).toEqual([1, 'save'])
  await answer(0, fail(''))
  await waitFor(() => expect(result.current).toMatchObject({ busy: null, error: 'It was not saved.' }))
})

test('what could not be loaded comes once the network is back', async () => {
  const { load, answer } = answersInTurn()
  const { result } = renderHook(() => useLoaded(load))
  await answer(0, fail('OUT OF REACH'))
  act(() => void window.dispatchEvent(new Event('online')))
  await answer(1, ok('there'))
  expect(result.current).toMatchObject({ value: 'there', failure: '' })
})
