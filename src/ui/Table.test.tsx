import { act, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { Table } from './Table'

afterEach(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

const isThere = (place: number) => screen.queryByText(`row ${place}`) !== null

test('a long table shows what is near the window first, and the rest when the device has time', async () => {
  vi.useFakeTimers()
  const comeNear: (() => void)[] = []
  class Observer {
    constructor(see: (entries: object[]) => void) {
      comeNear.push(() => see([{ isIntersecting: true }]))
    }
    observe() {}
    disconnect() {}
  }
  vi.stubGlobal('IntersectionObserver', Observer)
  const data = Array.from({ length: 5000 }, (_, index) => `row ${index}`)
  render(
    <Table
      columns={[{ key: 'name', header: '', render: (row) => row }]}
      data={data}
      getRowId={(row) => row}
    />,
  )
  expect([0, 1999, 4999].map(isThere)).toEqual([true, false, false])
  act(() => comeNear.at(-1)!())
  expect([0, 1999, 4999].map(isThere)).toEqual([true, false, true])
  await act(() => vi.advanceTimersByTimeAsync(10_000))
  expect([0, 1999, 4998].map(isThere)).toEqual([true, true, true])
})
