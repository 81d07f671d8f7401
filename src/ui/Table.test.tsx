import { act, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { Table } from './Table'

afterEach(() => vi.unstubAllGlobals())

test('a long table holds only the rows near the window', () => {
  const lookAt = new Map<Element, (isNear: boolean) => void>()
  class Observer {
    constructor(private see: (entries: object[]) => void) {}
    observe(group: Element) {
      const boundingClientRect = { height: 2000 }
      lookAt.set(group, (isIntersecting) => this.see([{ isIntersecting, boundingClientRect }]))
    }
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
  screen.getByText('row 0')
  expect(screen.queryByText('row 4999')).toBeNull()

  const groups = [...lookAt.values()]
  act(() => {
    groups.at(0)!(false)
    groups.at(-1)!(true)
  })
  screen.getByText('row 4999')
  expect(screen.queryByText('row 0')).toBeNull()
})
