/*
 * Renders the public report page against faked server answers and checks what somebody on site
 * sees when the connection fails, returns, or drops in the middle of sending. The answers depend
 * on variables inside each test, so the signal can come back while the page stands open. The last
 * test leaves the page aside and checks the address that buildReportUrl makes for a code.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { answerRequests, unreached } from '@/testing/answering'
import { PublicReportPage } from './PublicReportPage'
import { buildReportUrl } from './workerReportRepository'

// Undoes the fake clock, the stubbed location and the stubbed environment, so that no test starts
// with what another left behind.
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  vi.unstubAllEnvs()
})

const LINK = { organization: 'Nile Gate', label: 'North gate', project: null, allowAnonymous: true }

/**
 * Matches any of several wordings, as the tests care that the connection is blamed and not how.
 */
const NO_ANSWER = /could not be reached|no connection|internet/i

const open = () =>
  render(
    <MemoryRouter>
      <PublicReportPage />
    </MemoryRouter>,
  )

const send = () => fireEvent.click(screen.getByRole('button', { name: 'Send report' }))

function check() {
  fireEvent.change(screen.getByLabelText('Tracking code'), { target: { value: 'ABCDE-FGHJK' } })
  fireEvent.click(screen.getByRole('button', { name: 'Check' }))
}

test('without a signal no code is said to be dead, and the form comes with the signal', async () => {
  // With shouldAdvanceTime the fake clock also moves along with real time; without it the waiting
  // in findByText and waitFor could hang.
  vi.useFakeTimers({ shouldAdvanceTime: true })
  const show = vi.spyOn(Element.prototype, 'scrollIntoView')
  // Read anew at each request, so setting it to true later changes the answers for the page that
  // is already open.
  let hasSignal = false
  answerRequests({
    '/rest/v1/rpc/get_norva_site_safety_report_link': () => (hasSignal ? LINK : unreached),
    '/rest/v1/rpc/get_norva_site_safety_report_status': () => (hasSignal ? null : unreached),
  })
  open()
  await screen.findByText(NO_ANSWER)
  expect(screen.queryByText(/not active/)).toBeNull()
  // Whoever stands beside somebody who is hurt must not wait for it.
  screen.getByText(/this form raises no alarm/)

  check()
  // One message comes from the link that didn't load, the other from the code that was just
  // checked.
  await waitFor(() => expect(screen.getAllByText(NO_ANSWER)).toHaveLength(2))
  expect(screen.queryByText('No report with this code.')).toBeNull()

  hasSignal = true
  // The page tries again every 5000 ms, so 6000 ms lets one attempt run without a press on any
  // button.
  await vi.advanceTimersByTimeAsync(6000)
  await screen.findByText('Nile Gate')
  check()
  // It stands below a phone's screen.
  expect(show.mock.contexts).toContain(await screen.findByText('No report with this code.'))
})

test('after a reload a report is still there, and the same one when it is sent again, but not who tells it', async () => {
  // Keeps the body of each submission in order, so that the two attempts can be compared at the
  // end.
  const heard: { p_fields: { description: string; clientCaptureId: string } }[] = []
  answerRequests({
    '/rest/v1/rpc/get_norva_site_safety_report_link': LINK,
    '/rest/v1/rpc/submit_norva_site_safety_worker_report': ({ body }: { body: (typeof heard)[number] }) => {
      heard.push(body)
      // The body is stored before the answer is chosen: the first attempt finds a length of 1 and
      // fails, the second finds 2 and gets a tracking code.
      return heard.length > 1 ? { trackingCode: 'ABCDE-FGHJK' } : unreached
    },
  })
  const { unmount } = open()
  fireEvent.click(await screen.findByRole('button', { name: 'Stop-work request' }))
  fireEvent.change(screen.getByLabelText('What did you see? (required)'), {
    target: { value: 'Gas smell' },
  })
  fireEvent.change(screen.getByLabelText('Name (optional)'), { target: { value: 'Omar' } })
  send()
  await screen.findByRole('alertdialog')
  // Unmounting and rendering again stands for the reload: state held in the components is gone,
  // and only what was stored elsewhere can return.
  unmount()
  const { unmount: leave } = open()
  await screen.findByDisplayValue('Gas smell')
  // The next person at a tablet may read it.
  const name = screen.getByLabelText<HTMLInputElement>('Name (optional)')
  expect(name.value).toBe('')
  fireEvent.change(name, { target: { value: 'Omar' } })
  send()
  await screen.findByText('ABCDE-FGHJK')
  screen.getByText(/this form raises no alarm/)
  expect(heard.map(({ p_fields: { description } }) => description)).toEqual(['Gas smell', 'Gas smell'])
  // A set drops duplicates, so a size of 1 proves that both attempts carried the same
  // clientCaptureId.
  expect(new Set(heard.map(({ p_fields: { clientCaptureId } }) => clientCaptureId)).size).toBe(1)
  // A third visit, after the successful one, must start with the form and not show the code to
  // whoever comes next.
  leave()
  open()
  await screen.findByRole('button', { name: 'Send report' })
  expect(screen.queryByText('ABCDE-FGHJK')).toBeNull()
})

// On https: the page's own origin wins even though another is named. On app: the named origin is
// used, and its trailing slash doesn't end up doubled before /report/a1. With nothing named, the
// app's own origin is what remains.
test.each([
  ['https:', 'https://site.example', 'https://public.example', 'https://site.example/report/a1'],
  ['app:', 'app://norva', 'https://public.example/', 'https://public.example/report/a1'],
  ['app:', 'app://norva', '', 'app://norva/report/a1'],
])('a code made at %s %s leads where any phone can go', (protocol, origin, named, address) => {
  vi.stubEnv('VITE_QR_PUBLIC_ORIGIN', named)
  vi.stubGlobal('location', { protocol, origin })
  expect(buildReportUrl('a1')).toBe(address)
})
