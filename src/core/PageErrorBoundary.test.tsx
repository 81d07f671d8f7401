import { fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { mayReload, PageErrorBoundary } from './PageErrorBoundary'

const RELOADED_AT = 'norva_page_reload_at'

const Broken = ({ message }: { message: string }) => {
  throw new Error(message)
}

// React and the simulated browser report what these tests provoke.
beforeEach(() => vi.spyOn(console, 'error').mockImplementation(() => {}))
afterEach(() => vi.restoreAllMocks())

const open = (message: string, path = '/a') => (
  <PageErrorBoundary resetKey={path}>
    {path === '/a' ? <Broken message={message} /> : 'another page'}
  </PageErrorBoundary>
)

test('a page that cannot be fetched is reloaded once in 30 seconds, and makes room for another page', () => {
  const { rerender } = render(open('Failed to fetch dynamically imported module'))
  const firstReload = sessionStorage.getItem(RELOADED_AT)
  expect(Number(firstReload)).toBeGreaterThan(Date.now() - 5000)
  render(open('Failed to fetch dynamically imported module'))
  expect(sessionStorage.getItem(RELOADED_AT)).toBe(firstReload)
  expect(screen.getAllByRole('alert')).toHaveLength(2)

  rerender(open('', '/b'))
  expect(screen.getAllByRole('alert')).toHaveLength(1)
  screen.getByText('another page')
})

test.each(['Loading chunk 7 failed', 'Unable to preload CSS for /built/a.css'])(
  'without a network nothing is reloaded: %s',
  (message) => {
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
    render(open(message))
    screen.getByRole('alert')
    expect(sessionStorage.getItem(RELOADED_AT)).toBeNull()
  },
)

test('a page that breaks leaves what stands around it, and can be tried again without a network', () => {
  let isBroken = true
  const Page = () =>
    isBroken ? <Broken message="Cannot read properties of undefined (reading 'id')" /> : 'mended'
  render(
    <>
      <button>Emergency</button>
      <PageErrorBoundary>
        <Page />
      </PageErrorBoundary>
    </>,
  )
  screen.getByRole('button', { name: 'Emergency' })
  expect(sessionStorage.getItem(RELOADED_AT)).toBeNull()
  isBroken = false
  fireEvent.click(screen.getByRole('button', { name: 'Try again' }))
  screen.getByText('mended')
})

test.each([
  ['navigate', true],
  ['reload', false],
])('where nothing can be noted down, a page that was opened by "%s" may reload: %s', (type, expected) => {
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new Error('blocked')
  })
  vi.spyOn(performance, 'getEntriesByType').mockReturnValue([{ type } as unknown as PerformanceEntry])
  expect(mayReload()).toBe(expected)
})
