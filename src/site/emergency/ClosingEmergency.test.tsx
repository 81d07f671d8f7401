/*
 * Tests the roll call from two sides: the question put before an emergency is closed, and the list
 * on which people are marked. In most tests, variables play the backend: the handlers look at them
 * on each call, so changing one changes what the next reading brings.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { gateway, unreached } from '@/testing/answering'
import { showTo } from '@/testing/showTo'
import { ClosingEmergency } from './ClosingEmergency'
import { RollCallList } from './RollCallList'

afterEach(() => vi.unstubAllGlobals())

/**
 * One person, whose status also makes the counts: SAFE gives 1 safe and 0 missing, while null
 * gives 0 for both and leaves Amr unaccounted for.
 */
const rollCall = (status: 'SAFE' | 'MISSING' | null) => ({
  readAt: null,
  counts: { safe: Number(status === 'SAFE'), missing: Number(status === 'MISSING'), notOnSite: 0 },
  people: [{ personKey: '1', name: 'Amr', site: null, leftAt: null, status }],
})

const LIST = (
  <MemoryRouter>
    <RollCallList emergencyId="fire" onMark={() => {}} />
  </MemoryRouter>
)

test('whoever was marked as missing when an emergency is closed is named at once', async () => {
  let status: 'SAFE' | 'MISSING' = 'SAFE'
  const closings: string[][] = []
  await showTo(
    {},
    <ClosingEmergency
      emergencyId="fire"
      isBusy={false}
      onResolve={async (missing) => {
        // Keeps what was passed, then lets Amr be missing from the next reading on, as if he had
        // been marked in the meantime.
        closings.push(missing)
        status = 'MISSING'
      }}
      onCancel={() => {}}
    />,
    { get_norva_site_safety_rollcall: () => rollCall(status) },
  )
  const close = await screen.findByRole<HTMLButtonElement>('button', { name: 'Resolve' })
  // The button waits for the first reading, and a press before that would be lost.
  await waitFor(() => expect(close.disabled).toBe(false))
  fireEvent.click(close)
  await screen.findByText('Amr')
  fireEvent.click(close)
  // The first press knew of nobody. The reading after it brought Amr, so the second press passes
  // his key.
  expect(closings).toEqual([[], ['1']])
})

test.each([
  ['somebody is not accounted for', rollCall(null), /1 not yet accounted for/],
  ['nobody knows who was there', { ...rollCall(null), people: [] }, /No attendance for today/],
])('whoever closes an emergency reads that %s', async (_, answer, warning) => {
  await showTo(
    {},
    <ClosingEmergency emergencyId="fire" isBusy={false} onResolve={async () => {}} onCancel={() => {}} />,
    { get_norva_site_safety_rollcall: answer },
  )
  // Goes from the button to its description, so a warning that is on the page but not tied to the
  // button fails the test.
  const close = await screen.findByRole('button', { name: 'Resolve' })
  expect(document.getElementById(close.getAttribute('aria-describedby')!)!.textContent).toMatch(warning)
})

/** The lines have just moved: a press is taken once they stand still. */
const press = (name: string) =>
  waitFor(() => {
    // A failed expectation makes waitFor run all of this again, so a press that was not taken is
    // repeated on the button as it then stands.
    const button = screen.getByRole('button', { name })
    fireEvent.click(button)
    expect(button.getAttribute('aria-pressed')).toBe('true')
  })

test('nobody is shown as missing before it has arrived, and the last press counts', async () => {
  const marks: string[] = []
  let stored: 'SAFE' | 'MISSING' | null = null
  let arrive!: () => void
  // Holds back the answer to a mark until arrive is called. A promise runs its function at once,
  // so arrive is set before anything uses it.
  const late = new Promise<void>((resolve) => (arrive = resolve))
  await showTo({}, LIST, {
    get_norva_site_safety_rollcall: () => rollCall(stored),
    mark_norva_site_safety_rollcall: async ({ body }: { body: { p_status: 'SAFE' | 'MISSING' } }) => {
      marks.push(body.p_status)
      await late
      stored = body.p_status
      return { success: true }
    },
  })
  await screen.findByText(/0 missing/)
  await press('Missing')
  await screen.findByText('Being sent')
  // The mark is on its way, but the count still shows what the backend last said.
  expect(screen.getByText(/0 missing/)).toBeDefined()
  await press('Safe')
  arrive()
  await screen.findByText(/1 safe/)
  // Both marks are sent in the order of the presses, so SAFE is what remains stored.
  expect(marks).toEqual(['MISSING', 'SAFE'])
})

test('a mark is sent again when a gateway answers in the place of the backend', async () => {
  // The faked clock also moves along with real time, so the find queries still work, while the
  // test can jump ahead.
  vi.useFakeTimers({ shouldAdvanceTime: true })
  // Taken from the end: the gateway answers first, the backend second. The reading shows Amr as
  // missing only when both are used up, which proves the second attempt.
  const answers = [{ success: true }, gateway]
  await showTo({}, LIST, {
    get_norva_site_safety_rollcall: () => rollCall(answers.length > 0 ? null : 'MISSING'),
    mark_norva_site_safety_rollcall: () => answers.pop(),
  })
  await screen.findByText(/0 missing/)
  await press('Missing')
  await act(() => vi.advanceTimersByTimeAsync(6000))
  // Above the list, which may be long.
  expect(screen.getAllByRole('listitem')[0]!.textContent).toBe('Amr')
  vi.useRealTimers()
})

test('a roll call that cannot be read again says so beside its old numbers', async () => {
  let hasNetwork = true
  await showTo({}, LIST, {
    get_norva_site_safety_rollcall: () => (hasNetwork ? rollCall(null) : unreached),
    mark_norva_site_safety_rollcall: () => ({ success: true }),
  })
  await screen.findByText(/0 missing/)
  // The mark itself still succeeds; only the reading after it fails, so the old count must stay
  // beside the message.
  hasNetwork = false
  await press('Safe')
  await screen.findByText(/could not be reached/)
  expect(screen.getByText(/0 missing/)).toBeDefined()
})
