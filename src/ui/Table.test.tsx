import { act, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { Table } from './Table'

afterEach(() => {
  vi.unstubAllGlobals()
  vi.useRealTimers()
})

const COLUMNS = [{ key: 'name', header: '', render: (row: string) => row }]
const rowsOf = (count: number) => Array.from({ length: count }, (_, index) => `row ${index}`)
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
  const { rerender } = render(<Table columns={COLUMNS} data={rowsOf(5000)} getRowId={(row) => row} />)
  expect([0, 1999, 4999].map(isThere)).toEqual([true, false, false])
  act(() => comeNear.at(-1)!())
  expect([0, 1999, 4999].map(isThere)).toEqual([true, false, true])
  await act(() => vi.advanceTimersByTimeAsync(10_000))
  expect([0, 1999, 4998].map(isThere)).toEqual([true, true, true])
  // Somebody types a search, and waits for the first rows only.
  rerender(<Table columns={COLUMNS} data={rowsOf(3000)} getRowId={(row) => row} />)
  expect([0, 1999].map(isThere)).toEqual([true, false])
})

test('a row that somebody adds above leaves those of a long table in place', () => {
  const { rerender } = render(<Table columns={COLUMNS} data={rowsOf(120)} getRowId={(row) => row} />)
  const under = screen.getByText('row 70')
  rerender(<Table columns={COLUMNS} data={['new', ...rowsOf(120)]} getRowId={(row) => row} />)
  expect(screen.getByText('row 70')).toBe(under)
})
