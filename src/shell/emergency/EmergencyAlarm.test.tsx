import { act, screen } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { unreached } from '@/testing/answering'
import { showTo } from '@/testing/showTo'
import { EmergencyAlarm } from './EmergencyAlarm'

const wait = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1000))
const warning = () => screen.queryByText(/no alarm would reach this device/)

afterEach(() => void vi.useRealTimers())

test('whose device the server does not answer any more learns that no alarm would reach it', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true })
  let isReached = true
  await showTo({}, <EmergencyAlarm />, { '/rest/v1/notifications': () => (isReached ? [] : unreached) })
  await wait(1)
  isReached = false
  // One lost request is no news.
  await wait(20)
  expect(warning()).toBe(null)
  await wait(60)
  expect(warning()).not.toBe(null)
  isReached = true
  await wait(20)
  expect(warning()).toBe(null)
  // A device that has slept asks before its network is back.
  vi.setSystemTime(Date.now() + 600_000)
  isReached = false
  await wait(20)
  expect(warning()).toBe(null)
})

test.each([
  ['is lost', unreached],
  ['is answered by a gateway', new Response('no healthy upstream', { status: 503 })],
])('an alarm goes on when a request %s, until its emergency is over', async (_, failure) => {
  vi.useFakeTimers({ shouldAdvanceTime: true })
  const fire = { id: 'fire', body: 'Fire in hall 4', data: null, created_at: '2031-01-01T06:00:00Z' }
  let answer: unknown = [fire]
  await showTo(
    {},
    <MemoryRouter>
      <EmergencyAlarm />
    </MemoryRouter>,
    { '/rest/v1/notifications': () => answer },
  )
  const alarm = await screen.findByRole('alertdialog')
  answer = failure
  await wait(20)
  expect(screen.queryByRole('alertdialog')).toBe(alarm)
  answer = []
  await wait(20)
  expect(screen.queryByRole('alertdialog')).toBe(null)
})
