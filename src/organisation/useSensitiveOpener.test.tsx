/*
 * Drives useSensitiveOpener through a small page, first with a log that refuses and then with one
 * that accepts. The second attempt relies on the purpose chosen in the first, since a refusal
 * leaves the dialog and its fields as they were. The stubbed window.open hands back one fake tab,
 * which records whether it was closed or sent to an address.
 */
import { screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, expect, test, vi } from 'vitest'
import { showTo } from '@/testing/showTo'
import { useSensitiveOpener } from './useSensitiveOpener'

const LOG = 'log_norva_site_safety_sensitive_access'
const PATH = 'org/PERMIT_ACK/p1/1-signature.png'
const SIGN = `/storage/v1/object/sign/task-evidence/${PATH}`

afterEach(() => vi.unstubAllGlobals())

function Page({ onError }: { onError: (text: string) => void }) {
  const { open, modal } = useSensitiveOpener(onError)
  return (
    <>
      <button onClick={() => open('SIGNATURE', PATH)}>View signature</button>
      {modal}
    </>
  )
}

test('opens a signature only when its purpose is on record', async () => {
  const tab = { opener: {}, close: vi.fn(), location: { replace: vi.fn() } }
  vi.stubGlobal('open', () => tab)
  const onError = vi.fn()
  const log = vi.fn<(request: { body: unknown }) => unknown>(() =>
    Response.json({ message: 'LOGGING FAILED: CHOOSE THE PURPOSE' }, { status: 400 }),
  )
  const asked = await showTo({}, <Page onError={onError} />, {
    [LOG]: log,
    [SIGN]: { signedURL: '/object/sign/x?token=1' },
  })
  const user = userEvent.setup()
  await user.click(screen.getByRole('button', { name: 'View signature' }))
  const open = screen.getByRole<HTMLButtonElement>('button', { name: 'Open' })
  expect(open.disabled).toBe(true)
  await user.selectOptions(screen.getByRole('combobox'), 'AUDIT')

  await user.click(open)
  // The text before the colon is gone because the hook creates its backend service with
  // dropsStage.
  await waitFor(() => expect(onError).toHaveBeenLastCalledWith('CHOOSE THE PURPOSE'))
  // A refusal is returned before openUrl is reached, so no address is ever signed for the file.
  expect(asked).not.toContain(SIGN)
  expect(tab.close).toHaveBeenCalledOnce()
  expect(tab.location.replace).not.toHaveBeenCalled()

  log.mockReturnValue({ success: true })
  await user.click(await screen.findByRole('button', { name: 'Open' }))
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  expect(log.mock.lastCall![0].body).toEqual({
    p_kind: 'SIGNATURE',
    p_ref: PATH,
    p_purpose: 'AUDIT',
    p_note: '',
  })
  expect(tab.location.replace).toHaveBeenCalledWith(expect.stringContaining('/object/sign/x?token=1'))
  // The opened document keeps no handle on the page that opened it.
  expect(tab.opener).toBeNull()
})
