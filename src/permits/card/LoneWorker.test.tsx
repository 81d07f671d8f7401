/*
 * Checks when somebody who works alone is offered the call for help, which warning they see, and
 * that they can call again while the first call has no answer. Permit and page are small objects
 * cast to PermitPart, so a field that the component starts to read may have to be added here.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { unreached } from '@/testing/answering'
import { showTo } from '@/testing/showTo'
import { LoneWorker } from './LoneWorker'
import type { PermitPart } from './PermitCard'

afterEach(() => vi.unstubAllGlobals())

// EXPIRED without any danger still keeps the button, while HANDED_BACK without one takes it away.
test.each([
  ['ACTIVE', null, true, null],
  ['ACTIVE', 'HELP', true, 'HELP'],
  ['SUSPENDED', null, true, null],
  ['SUSPENDED', 'HELP', true, 'HELP'],
  ['EXPIRED', 'MISSED', true, 'Lone worker missed a check-in'],
  ['EXPIRED', null, true, null],
  ['HANDED_BACK', null, false, null],
])(
  'lone work that is %s, with %s: can call for help %s, warned of %s',
  async (status, dangerAlone, canCall, warning) => {
    const part = {
      permit: { id: 'alone', status, dangerAlone, details: {} },
      page: { canWrite: true, when: () => '' },
    } as unknown as PermitPart
    await showTo({}, <LoneWorker {...part} />, {})
    expect(screen.queryByRole('button', { name: 'HELP' }) !== null).toBe(canCall)
    // Where there is no notice the chain gives undefined, which toBe would not take for the null
    // of the table.
    expect(document.querySelector('[data-tone=danger] strong')?.textContent ?? null).toBe(warning)
  },
)

test('whose call for help has stayed without an answer can say more', async () => {
  // A set keeps the order of insertion, so the last check also proves which note went out first,
  // and sending one note twice adds nothing.
  const called = new Set<string>()
  const part = {
    permit: { id: 'alone', status: 'ACTIVE', details: {} },
    page: { canWrite: true, when: () => '', reload: async () => {} },
  } as unknown as PermitPart
  await showTo({}, <LoneWorker {...part} />, {
    check_in_norva_site_safety_lone_worker: ({ body }: { body: { p_note: string } }) =>
      called.add(body.p_note) && unreached,
  })
  for (const note of ['Fallen', 'Leg broken']) {
    fireEvent.change(screen.getByRole('textbox'), { target: { value: note } })
    fireEvent.click(await screen.findByRole('button', { name: 'HELP' }))
  }
  await waitFor(() => expect([...called]).toEqual(['Fallen', 'Leg broken']))
})
