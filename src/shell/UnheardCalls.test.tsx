import { act, fireEvent, render, screen } from '@testing-library/react'
import { MemoryRouter } from 'react-router'
import { beforeEach, expect, test, vi } from 'vitest'
import { callsForHelp, stopCalls } from '@/permits/urgentCalls'
import { emergencyCalls } from '@/site/emergencyCalls'
import { answerRequests, gateway, keepSession, unreached } from '@/testing/answering'
import { UnheardCalls } from './UnheardCalls'

const STOP = '/rest/v1/rpc/transition_norva_site_safety_permit'
const HELP = '/rest/v1/rpc/check_in_norva_site_safety_lone_worker'
const EMERGENCY = '/rest/v1/rpc/report_norva_site_safety_emergency'
const refused = () => Response.json({ message: 'Not authenticated or no organization.' }, { status: 400 })
const NOT_HEARD = /Nobody has heard your call. Call somebody now./

const stop = () => stopCalls.call({ permitId: 'hot', payload: {} })

beforeEach(() => {
  keepSession('account')
  vi.useFakeTimers({ shouldAdvanceTime: true })
  return () => void vi.useRealTimers()
})

test.each([
  ['a call for help', HELP, () => callsForHelp.call({ permitId: 'alone', note: '' })],
  ['a stop of work', STOP, stop],
  ['an emergency report', EMERGENCY, () => emergencyCalls.call('Fire in hall 4')],
])('%s is sent again when a gateway answers in the place of the backend', async (_, address, call) => {
  const answers = [{ success: true }, gateway]
  answerRequests({ [address]: () => answers.pop() })
  const arrival = call()
  await vi.advanceTimersByTimeAsync(6000)
  expect(await arrival).toBe(true)
})

test('a stop of work that arrives hours later says when it was, and what was chosen where nobody typed a reason', async () => {
  vi.setSystemTime(new Date('2026-12-29T20:57'))
  const told: unknown[] = []
  answerRequests({
    [STOP]: ({ body }: { body: { p_payload: object } }) => told.push(body.p_payload) > 1 || gateway,
  })
  const arrival = stopCalls.call({ permitId: 'hot', payload: { reason: '', trigger: 'NEW_HAZARD' } })
  await vi.advanceTimersByTimeAsync(1000)
  vi.setSystemTime(new Date('2026-12-30T07:00'))
  await vi.advanceTimersByTimeAsync(6000)
  expect(await arrival).toBe(true)
  expect(told).toEqual([
    { reason: '', trigger: 'NEW_HAZARD' },
    { reason: '29/12/2026, 20:57 · NEW_HAZARD', trigger: 'NEW_HAZARD' },
  ])
})

test('whoever is refused while they report an emergency reads that nobody has heard it', async () => {
  answerRequests({ [EMERGENCY]: refused })
  render(<UnheardCalls />)
  await act(() => emergencyCalls.call('Fire in hall 4'))
  expect(screen.getByRole('status').textContent).toMatch(NOT_HEARD)
  answerRequests({ [EMERGENCY]: { success: true } })
  await act(() => emergencyCalls.call('Fire in hall 4'))
  expect(screen.queryByRole('status')).toBe(null)
})

test('a stop of work that waited for the network, and is refused, is told on every page until its permit is opened', async () => {
  const over = Response.json({ message: 'A CLOSED PERMIT CANNOT BE MOVED BY SUSPEND' }, { status: 400 })
  answerRequests({ [STOP]: over })
  const view = render(<UnheardCalls />, { wrapper: MemoryRouter })
  await act(stop)
  // Its form is still there to say so.
  expect(screen.queryByRole('status')).toBe(null)
  const answers = [unreached]
  answerRequests({ [STOP]: () => answers.pop() ?? over })
  await act(async () => {
    const arrival = stop()
    await vi.advanceTimersByTimeAsync(6000)
    await arrival
  })
  expect((await screen.findByRole('status')).textContent).toMatch(/Your stop of work was refused/)
  // Whoever signs in next on this device has stopped nothing.
  keepSession('other')
  view.rerender(<UnheardCalls />)
  expect(screen.queryByRole('status')).toBe(null)
  keepSession('account')
  view.rerender(<UnheardCalls />)
  const [link] = screen.getAllByRole('link')
  expect(link!.getAttribute('href')).toBe('/permits?focus=hot')
  fireEvent.click(link!)
  expect(screen.queryByRole('status')).toBe(null)
})

test('a stop that was refused is not told of while the next one is on its way', async () => {
  const answers: unknown[] = [refused(), unreached]
  answerRequests({ [STOP]: () => answers.pop() ?? new Promise(() => {}) })
  render(<UnheardCalls />, { wrapper: MemoryRouter })
  await act(async () => {
    const arrival = stop()
    await vi.advanceTimersByTimeAsync(6000)
    await arrival
  })
  await screen.findByRole('status')
  act(() => void stop())
  expect(screen.queryByText(/Your stop of work was refused/)).toBe(null)
})
