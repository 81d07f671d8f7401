/*
 * Checks the two times around a gas test: the form must send when a reading was typed, not when it
 * was sent, and the shown line must tell the moment of entry once it lies five minutes after the
 * test.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react'
import type { ComponentProps } from 'react'
import { afterEach, expect, test, vi } from 'vitest'
import { formatMoment } from '@/core/formatMoment'
import { showTo } from '@/testing/showTo'
import { GasReadings } from './GasTest'
import { GasTests } from './GasTests'
import type { PermitPart } from './PermitCard'

// The faked date has to go as well, or it would carry over into the next test.
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('readings that wait for the network tell when they were typed', async () => {
  const sent = vi.fn()
  const permit = {
    id: 'p1',
    status: 'READY',
    permitType: 'CONFINED_SPACE',
    gasTests: [],
    warnings: [],
    blockers: [],
  }
  const page = {
    canWrite: true,
    busy: null,
    // Runs the operation at once and ignores the callback, so the fields are not emptied here.
    act: (_: string, operation: () => Promise<unknown>) => operation(),
  }
  await showTo({ isOwner: true }, <GasTests {...({ permit, page } as unknown as PermitPart)} />, {
    record_norva_site_safety_gas_test: ({ body }: { body: { p_fields: object } }) => sent(body.p_fields),
  })
  // Only Date is faked. Timers stay real, as waitFor needs them to go on polling.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-05-04T06:00:00Z') })
  fireEvent.change(screen.getByLabelText('O₂ %'), { target: { value: '20.9' } })
  // Two hours pass before the tester's name is typed. That field must not move typedAt, which
  // stays at 06:00.
  vi.setSystemTime(new Date('2026-05-04T08:00:00Z'))
  fireEvent.change(screen.getByLabelText(/Tested by/), { target: { value: 'Amr' } })
  fireEvent.click(screen.getByRole('button', { name: 'Record reading' }))
  await waitFor(() =>
    expect(sent).toHaveBeenCalledWith(
      expect.objectContaining({ oxygenPercent: '20.9', typedAt: '2026-05-04T06:00:00.000Z' }),
    ),
  )
})

// Four minutes are still under the limit, so the first pattern demands that Entered is absent.
// Exactly five are no longer less than it, so the line appears.
test.each([
  ['09:04', /^(?!.*Entered)/],
  ['09:05', /Entered 04\/05\/2026, 09:05, by Amr/],
])('readings of 09:00 that were entered at %s', async (time, text) => {
  const entry = {
    testedAt: '2026-05-04T09:00',
    testedByName: 'Amr',
    recordedAt: `2026-05-04T${time}`,
    recordedByName: 'Amr',
  }
  const props = { test: entry, page: { when: (at: string) => formatMoment(at, 'en', 'short') } }
  await showTo({}, <GasReadings {...(props as unknown as ComponentProps<typeof GasReadings>)} />, {})
  // Non-breaking spaces become plain ones, or the pattern would not match.
  expect(document.body.textContent.replaceAll('\u00a0', ' ')).toMatch(text)
})
