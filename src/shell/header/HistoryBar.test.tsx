/*
 * Plays journeys through a router held in memory and checks what the bar offers at their end. The
 * helper travel makes the moves one by one and sums up the last state in a short string, which the
 * table compares. The last test skips the bar and gives the history functions their visits
 * directly, because the place of an entry in the tab can't be set through a memory router.
 */
import { act, fireEvent, render, screen } from '@testing-library/react'
import { createMemoryRouter, RouterProvider } from 'react-router'
import { expect, test } from 'vitest'
import { HistoryBar } from './HistoryBar'
import { reachOf, recordVisit, startHistory } from './inAppHistory'

type Move =
  | `/${string}`
  | `=/${string}`
  | 'browser back'
  | 'browser forward'
  | 'browser back two'
  | 'Back'
  | 'Forward'

/**
 * Distances for router.navigate, where a number is a step through the history and no new page.
 */
const BROWSER_STEPS: Record<string, number> = {
  'browser back': -1,
  'browser forward': 1,
  'browser back two': -2,
}

/**
 * Throws when the button is missing, so a bar that was not drawn can't pass for a disabled one.
 */
const enabled = (name: string) => !screen.getByRole<HTMLButtonElement>('button', { name }).disabled

/** Opens pages ("/a"), is redirected ("=/a") or steps through the history, with the browser's buttons or the bar's. */
async function travel(moves: Move[]) {
  // With no initialIndex the router starts at the last entry, so the bar first appears on /a and
  // knows nothing of /older behind it.
  const router = createMemoryRouter([{ path: '*', element: <HistoryBar /> }], {
    initialEntries: ['/older', '/a'],
  })
  render(<RouterProvider router={router} />)
  for (const move of moves) {
    // Each move is awaited inside act, because the next one needs the bar as redrawn: a click on a
    // button that is still disabled does nothing.
    if (move in BROWSER_STEPS) await act(() => router.navigate(BROWSER_STEPS[move]!))
    else if (move.startsWith('=')) await act(() => router.navigate(move.slice(1), { replace: true }))
    else if (move.startsWith('/')) await act(() => router.navigate(move))
    else await act(async () => fireEvent.click(screen.getByRole('button', { name: move })))
  }
  const { pathname, search } = router.state.location
  // Reads like the bar: '< /b >' means that both buttons work on /b, and '-' stands for a disabled
  // one.
  return `${enabled('Back') ? '<' : '-'} ${pathname}${search} ${enabled('Forward') ? '>' : '-'}`
}

// For /b, /b?focus=7, Back the visits are /a, /b, /b with position 1. Behind lies another path,
// ahead the same one, hence '< /b -'. A second Back reaches /a, from where /b counts as ahead.
test.each<[string, Move[], string]>([
  ['nothing to step to at the start', [], '- /a -'],
  ['back to the first page', ['/b', '/c', 'Back', 'Back'], '- /a >'],
  ['a new page ends the way forward', ['/b', '/c', 'Back', 'Back', '/d'], '< /d -'],
  ["the browser's own buttons count", ['/b', '/c', 'browser back'], '< /b >'],
  ['and so do its jumps', ['/b', '/c', 'browser back two', 'browser forward'], '< /b >'],
  ['opening a record in a page is no step', ['/a?focus=7'], '- /a?focus=7 -'],
  [
    'opening the page before by a link is not a step back',
    ['/dashboard', '/b', '/dashboard'],
    '< /dashboard -',
  ],
  [
    'from there Back and Forward still work',
    ['/dashboard', '/b', '/dashboard', 'Back', 'Back', 'Forward'],
    '< /b >',
  ],
  ['a step back that only closes a record', ['/b', '/b?focus=7', 'Back'], '< /b -'],
  ['leaves Back alive', ['/b', '/b?focus=7', 'Back', 'Back'], '- /a >'],
  ['and Forward too', ['/b', '/b?focus=7', 'Back', 'Back', 'Forward'], '< /b -'],
  [
    'a record opened after stepping back ends the way forward',
    ['/b', 'Back', '/a?focus=7'],
    '- /a?focus=7 -',
  ],
  ['a page from before the frame appeared', ['browser back'], '- /older >'],
  ['a redirect leaves no trace', ['/equipment', '=/assets', 'Back'], '- /a >'],
])('%s', async (_, moves, expected) => {
  expect(await travel(moves)).toBe(expected)
})

// The key 'c' is unknown, so its place decides: 5 is beyond 4, which puts the visit after /b and
// makes /b a page to go back to.
test('a tab that was loaded again after stepping back finds the pages ahead of it', () => {
  const start = startHistory({ key: 'b', path: '/b', place: 4 })
  const ahead = recordVisit(start, { key: 'c', path: '/c', place: 5 }, 'POP')
  expect(reachOf(ahead)).toEqual({ canGoBack: true, canGoForward: false })
})
