/*
 * Follows one card through failure and success, first typed and then held before a camera. The
 * camera is replaced by a mock that only keeps the onRead callback, and Date.now is set by hand,
 * so the test decides when a card is read. It counts the calls that reach the backend handler to
 * tell a held card from one that is sent again.
 */
import { act, fireEvent, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { useAction } from '@/core/useAction'
import * as camera from '@/core/readQrCodes'
import { showTo } from '@/testing/showTo'
import type { ToolboxTalk } from '../toolboxRecords'
import type { Worker } from '../workerRecords'
import { AttendanceByCard } from './AttendanceByCard'

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
  vi.unstubAllGlobals()
})

const WORKERS = [{ id: 'rami', workerCode: 'W-101' }] as Worker[]

/**
 * Takes the place of the parent that owns the action; its output element lets the test see when a
 * try has failed.
 */
function Attendance() {
  const action = useAction()
  return (
    <>
      <output>{action.error}</output>
      <AttendanceByCard
        talk={{ id: 'talk' } as ToolboxTalk}
        workers={WORKERS}
        action={action}
        failed="Not saved"
        onSaved={async () => {}}
      />
    </>
  )
}

test('whose card could not be recorded is recorded when it is shown or sent again', async () => {
  // Stays undefined until the camera is opened and readQrCodes receives its callback.
  let hold: ((card: string) => unknown) | undefined
  vi.spyOn(camera, 'hasCamera').mockReturnValue(true)
  vi.spyOn(camera, 'readQrCodes').mockImplementation(async (_video, onRead) => {
    hold = onRead
  })
  let isReachable = false
  const tries = vi.fn()
  await showTo({}, <Attendance />, {
    add_norva_site_safety_toolbox_attendance: () => {
      tries()
      if (!isReachable) throw new TypeError('Failed to fetch')
      return { workerName: 'Rami' }
    },
  })
  const attempts = async (count: number) => vi.waitFor(() => expect(tries).toHaveBeenCalledTimes(count))

  const field = screen.getByRole<HTMLInputElement>('textbox')
  fireEvent.change(field, { target: { value: 'W-101' } })
  fireEvent.click(screen.getByRole('button', { name: 'Add' }))
  await attempts(1)
  // A typed number that was not recorded comes back into the field.
  await vi.waitFor(() => expect(field.value).toBe('W-101'))

  fireEvent.click(screen.getByRole('button', { name: /camera/i }))
  const now = vi.spyOn(Date, 'now')
  const show = (at: number) => {
    now.mockReturnValue(at)
    act(() => void hold?.('W-101'))
  }
  // This read is sent, and holds the card until 11 500.
  show(10_000)
  await attempts(2)
  await vi.waitFor(() => expect(document.querySelector('output')!.textContent).not.toBe(''))
  // Only 1000 ms later the card still counts as in sight: nothing is sent, and the hold moves on
  // to 12 500.
  show(11_000)
  isReachable = true
  // A card that is read before the last one has its answer is held on.
  await vi.waitFor(() => {
    // 20 000 lies past the hold, so the card is sent again. The read is repeated because it is
    // dropped while the action is still busy; once it is sent, further reads at 20 000 fall within
    // the new hold.
    show(20_000)
    expect(tries).toHaveBeenCalledTimes(3)
  })
  await screen.findByText(/Rami/)
  // After success the hold has no end, so even a much later read sends nothing.
  show(40_000)
  expect(tries).toHaveBeenCalledTimes(3)
})
