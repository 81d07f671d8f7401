import { fireEvent, screen, waitFor } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import { GasTests } from './GasTests'
import type { PermitPart } from './PermitCard'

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
    act: (_: string, operation: () => Promise<unknown>) => operation(),
  }
  await showTo({ isOwner: true }, <GasTests {...({ permit, page } as unknown as PermitPart)} />, {
    record_norva_site_safety_gas_test: ({ body }: { body: { p_fields: object } }) => sent(body.p_fields),
  })
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-05-04T06:00:00Z') })
  fireEvent.change(screen.getByLabelText('O₂ %'), { target: { value: '20.9' } })
  vi.setSystemTime(new Date('2026-05-04T08:00:00Z'))
  fireEvent.change(screen.getByLabelText(/Tested by/), { target: { value: 'Amr' } })
  fireEvent.click(screen.getByRole('button', { name: 'Record reading' }))
  await waitFor(() =>
    expect(sent).toHaveBeenCalledWith(
      expect.objectContaining({ oxygenPercent: '20.9', typedAt: '2026-05-04T06:00:00.000Z' }),
    ),
  )
})
