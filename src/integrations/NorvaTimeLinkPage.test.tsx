/*
 * Checks the time link page as an admin sees it, with the server's answers given by the name of
 * the call. One test covers a status that cannot be loaded, the other the way from typing a key to
 * what is sent.
 */
import { screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { MemoryRouter } from 'react-router'
import { expect, test } from 'vitest'
import { unreached } from '@/testing/answering'
import { showTo } from '@/testing/showTo'
import { NorvaTimeLinkPage } from './NorvaTimeLinkPage'

const STATUS = 'get_norva_site_safety_time_integration'

const show = (role: string, answers: Record<string, unknown>) =>
  showTo(
    { role },
    <MemoryRouter>
      <NorvaTimeLinkPage />
    </MemoryRouter>,
    answers,
  )

test('a link that cannot be loaded does not look like one that is not there', async () => {
  await show('admin', { [STATUS]: unreached })
  expect(await screen.findByText('The link could not be loaded.')).toBeTruthy()
  // The connection form must stay away, or an existing link would look as if it had not been set
  // up.
  expect(screen.queryByLabelText('NORVA Time API key')).toBeNull()
})

test('a key is sent without the blanks around it, once it is long enough', async () => {
  const sent: unknown[] = []
  await show('admin', {
    [STATUS]: { configured: false, enabled: false, keyHint: null, lastSummary: null, siteMap: [] },
    // Keeps the body of the call, so that the test can compare exactly what was sent.
    set_norva_site_safety_time_integration: ({ body }: { body: unknown }) => {
      sent.push(body)
      return { success: true }
    },
  })
  const user = userEvent.setup()
  const key = await screen.findByLabelText('NORVA Time API key')
  const connect = screen.getByRole<HTMLButtonElement>('button', { name: 'Connect' })
  // Eleven characters, but nine without the blanks: too short.
  await user.type(key, ' 123456789 ')
  expect(connect.disabled).toBe(true)
  // Removes the last blank and adds "0 ", which leaves ten characters between the blanks.
  await user.type(key, '{backspace}0 ')
  // An address of nothing but blanks has to arrive as null.
  await user.type(screen.getByLabelText('NORVA Time address'), '  ')
  await user.click(connect)
  expect(await screen.findByText('Saved.')).toBeTruthy()
  expect(sent).toEqual([{ p_api_key: '1234567890', p_base_url: null }])
  expect((key as HTMLInputElement).value).toBe('')
})
