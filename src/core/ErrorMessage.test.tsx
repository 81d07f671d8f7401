import { render, screen, waitFor } from '@testing-library/react'
import { userEvent } from '@testing-library/user-event'
import { afterEach, expect, test, vi } from 'vitest'
import arabic from '@/locales/ar'
import english from '@/locales/en'
import { ErrorMessage } from './ErrorMessage'
import { switchLanguage } from './translations'
import { useAction } from './useAction'

const kinds = { en: english.common.serverErrors, ar: arabic.common.serverErrors }

const alert = () => screen.queryByRole('alertdialog')

afterEach(() => switchLanguage('en'))

test.each([
  ['X FAILED: PERMIT NOT FOUND', 'Permit not found.', 'التصريح غير موجود'],
  ['TypeError: Failed to fetch', kinds.en.network, kinds.ar.network],
  ['file type exe not allowed', kinds.en.fileType, kinds.ar.fileType],
  ['THIS PROJECT CODE IS ALREADY USED', kinds.en.duplicate, 'رمز المشروع مستخدم مسبقًا'],
  ['X FAILED: ', 'X FAILED: ', 'X FAILED: '],
  ['Choose a site first.', 'Choose a site first.', 'Choose a site first.'],
])('%s reads: %s / %s', async (failure, inEnglish, inArabic) => {
  render(<ErrorMessage>{failure}</ErrorMessage>)
  expect(screen.getByRole('status').textContent).toBe(inEnglish)
  expect(alert()).toHaveProperty('textContent', expect.stringContaining(inEnglish))
  await switchLanguage('ar')
  await waitFor(() => expect(screen.getByRole('status').textContent).toBe(inArabic))
})

test('the alert opens for every new failure, and the line stays when it is closed', async () => {
  const user = userEvent.setup()
  const { rerender } = render(<ErrorMessage>{''}</ErrorMessage>)
  const show = (content: React.ReactNode) => rerender(<ErrorMessage>{content}</ErrorMessage>)
  expect(document.body.textContent).toBe('')

  for (const again of ['First', 'Second', <em key="1">Third</em>, 'Second']) {
    show(again)
    await user.click(screen.getByRole('button', { name: 'OK' }))
    expect(alert()).toBeNull()
    show(again)
    expect(alert()).toBeNull()
    expect(screen.getByRole('status')).toBeTruthy()
  }
  show('')
  show('Second')
  expect(alert()).toBeTruthy()
})

function Attendance() {
  const { error, setError } = useAction()
  return (
    <>
      <button onClick={() => setError('No such card')}>Add</button>
      <ErrorMessage>{error}</ErrorMessage>
    </>
  )
}

test('a second refusal for the same reason is told as the first was', async () => {
  const user = userEvent.setup()
  render(<Attendance />)
  for (let time = 0; time < 2; time++) {
    await user.click(screen.getByRole('button', { name: 'Add' }))
    expect(alert()).toHaveProperty('textContent', expect.stringContaining('No such card'))
    await user.click(screen.getByRole('button', { name: 'OK' }))
  }
})

test('the keys that close the alert do nothing else, and the focus returns to where it was', async () => {
  const user = userEvent.setup()
  const send = vi.fn((event: React.FormEvent) => event.preventDefault())
  const form = (failure: string) => (
    <form onSubmit={send}>
      <input aria-label="Name" />
      <ErrorMessage>{failure}</ErrorMessage>
    </form>
  )
  const { rerender } = render(form(''))
  const field = screen.getByRole('textbox')
  await user.click(field)
  rerender(form('No name'))
  expect(document.activeElement).toBe(screen.getByRole('button', { name: 'OK' }))
  await user.keyboard('{Escape}')
  expect(document.activeElement).toBe(field)

  rerender(form('Name too long'))
  field.focus()
  await user.keyboard('{Enter}')
  expect(alert()).toBeNull()
  expect(send).not.toHaveBeenCalled()
})
