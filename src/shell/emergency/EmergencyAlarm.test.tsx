import { act, fireEvent, screen } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { afterEach, expect, test, vi } from 'vitest'
import { gateway, unreached } from '@/testing/answering'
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

const FIRE = { id: 'fire', body: 'Fire in hall 4', data: null, created_at: '2031-01-01T06:00:00Z' }

const showAlarm = async (answers: Record<string, unknown>) => {
  vi.useFakeTimers({ shouldAdvanceTime: true })
  await showTo(
    {},
    <MemoryRouter>
      <EmergencyAlarm />
    </MemoryRouter>,
    answers,
  )
  return screen.findByRole('alertdialog')
}

test.each([
  ['is lost', unreached],
  ['is answered by a gateway', gateway],
])('an alarm goes on when a request %s, until its emergency is over', async (_, failure) => {
  let answer: unknown = [FIRE]
  const alarm = await showAlarm({ '/rest/v1/notifications': () => answer })
  answer = failure
  await wait(20)
  expect(screen.queryByRole('alertdialog')).toBe(alarm)
  answer = []
  await wait(20)
  expect(screen.queryByRole('alertdialog')).toBe(null)
})

test('an emergency that began yesterday still alarms whoever opens the application', async () => {
  const yesterday = new Date(Date.now() - 23 * 3_600_000).toISOString()
  const alarm = await showAlarm({
    '/rest/v1/notifications': ({ query }: { query: URLSearchParams }) =>
      query.get('created_at')! < `gte.${yesterday}` ? [FIRE] : [],
  })
  expect(alarm.textContent).toContain(FIRE.body)
  expect(alarm.textContent).toContain('Never go into a tank')
})

const acknowledge = () => fireEvent.click(screen.getByRole('button', { name: 'Dismiss' }))

test('an alarm comes back where its acknowledgement did not arrive', async () => {
  let answer: unknown = unreached
  const alarm = await showAlarm({
    '/rest/v1/notifications': [FIRE, { ...FIRE, id: 'gas' }],
    mark_notification_read: () => answer,
  })
  // Whoever dismisses it dismisses both.
  expect(alarm.textContent).toContain('and 1 more report')
  acknowledge()
  expect(screen.queryByRole('alertdialog')).toBe(null)
  await wait(20)
  expect(screen.queryByRole('alertdialog')).not.toBe(null)
  answer = { success: true }
  acknowledge()
  await wait(20)
  expect(screen.queryByRole('alertdialog')).toBe(null)
})
