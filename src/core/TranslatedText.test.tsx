/*
 * Renders the text component with a fake clock and a backend client whose `invoke` knows a single
 * phrase. The tests move the clock on, then look at the markup and at how often `invoke` was
 * called.
 */
import { act, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { setAutoTranslateEnabled } from './autoTranslate'
import { backendClient } from './backendClient'
import { TranslatedText } from './TranslatedText'

const invoke = vi.fn()

/** The backend knows these words and no others. */
const WORDS: Record<string, string> = { 'صمام يسرّب': 'Leaking valve' }

/**
 * Moves the clock inside `act`, so that React has rendered what timers and promises changed before
 * the next line looks.
 */
const wait = (duration: number) => act(() => vi.advanceTimersByTimeAsync(duration))

beforeEach(() => {
  vi.useFakeTimers()
  // `mockReset` also drops the calls counted so far, so `toHaveBeenCalledOnce` counts those of one
  // test.
  vi.spyOn(backendClient, 'getClient').mockReturnValue({
    auth: { getSession: async () => ({ data: { session: {} } }) },
    functions: { invoke: invoke.mockReset().mockResolvedValue({ data: { data: { translations: WORDS } } }) },
  } as never)
})

afterEach(() => vi.useRealTimers())

test('shows the translation with the original at hand, as long as the switch is on', async () => {
  const { container } = render(<TranslatedText as="p" text="صمام يسرّب" />)
  const shown = () => container.querySelector('p')!
  expect(shown().textContent).toBe('صمام يسرّب')
  expect(shown().title).toBe('')

  await wait(300)
  expect(shown().textContent).toBe('Leaking valve')
  expect(shown().title).toBe('صمام يسرّب')
  expect(shown().dataset.translated).toBe('true')

  const original = screen.getByRole('button', { name: 'Show the original' })
  fireEvent.click(original)
  expect(shown().textContent).toBe('صمام يسرّب')
  fireEvent.click(original)
  expect(shown().textContent).toBe('Leaking valve')

  act(() => setAutoTranslateEnabled(false))
  expect(shown().textContent).toBe('صمام يسرّب')
  act(() => setAutoTranslateEnabled(true))
  expect(shown().textContent).toBe('Leaking valve')
  // Another second without a second request shows that switching back on uses the translation
  // already there.
  await wait(1000)
  expect(invoke).toHaveBeenCalledOnce()
})

test.each([
  ['a list', 'a'],
  ['the heading of a fold', 'summary'],
] as const)(
  'in %s, too, a translation is marked as one, ahead of the text that may be cut off',
  async (_, Around) => {
    const { container } = render(
      <Around>
        <TranslatedText text="صمام يسرّب" />
      </Around>,
    )
    await wait(300)
    // A link and a `summary` react to clicks themselves, so the sign must not be a button there.
    expect(screen.queryByRole('button')).toBeNull()
    expect(container.querySelector('span')!.firstElementChild!.tagName).toBe('svg')
  },
)

test('a text that the answer lacks is asked for once, however often others are translated', async () => {
  render(<TranslatedText text="نص بلا ترجمة" />)
  // `WORDS` lacks this text, so it stays as written, and five seconds bring no second request.
  await wait(5000)
  expect(screen.getByText('نص بلا ترجمة')).toBeTruthy()
  expect(invoke).toHaveBeenCalledOnce()
})
