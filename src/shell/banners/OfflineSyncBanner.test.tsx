import 'fake-indexeddb/auto'
import { act, render, screen, waitFor } from '@testing-library/react'
import { userEvent } from '@testing-library/user-event'
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { answerRequests, keepSession, unreached } from '@/testing/answering'
import { queuePendingCalculation, queuePendingInspection } from '@/offline/offlineQueue'
import { OfflineSyncBanner } from './OfflineSyncBanner'

const CALCULATE = '/rest/v1/rpc/record_norva_site_safety_calculation'
const INSPECT = '/rest/v1/rpc/record_norva_site_safety_asset_inspection'
const SIGN = '/rest/v1/rpc/record_norva_site_safety_inspection_signature'
const USERS = '/rest/v1/users'

const queueCalculation = (depth = 1) =>
  queuePendingCalculation({
    localTaskId: 'task',
    calculatorKey: 'excavation',
    calculatorVersion: '1.0.0',
    inputs: { depth },
    outputs: {},
  })

const queueInspection = (files: { signature?: 'REGISTERED' } = {}) =>
  queuePendingInspection({
    organizationId: 'org',
    assetId: 'crane',
    assetName: 'Crane',
    templateId: 'template',
    answers: [],
    notes: '',
    performer: { jobTitle: 'Inspector', declaration: 'true' },
    nextDueAt: null,
    photos: [],
    ...files,
  })

function setOnline(isOnline: boolean) {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(isOnline)
  act(() => void window.dispatchEvent(new Event(isOnline ? 'online' : 'offline')))
}

async function waitTenMinutes() {
  // The banner hears of what has changed after each `act` only.
  for (let step = 0; step < 60; step++) await act(() => vi.advanceTimersByTimeAsync(10_000))
}

beforeEach(() => keepSession(crypto.randomUUID()))
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test('the return of the network sends what was recorded without it, once', async () => {
  setOnline(false)
  await Promise.all([queueCalculation(1), queueCalculation(2), queueCalculation(3), queueInspection()])
  const asked = answerRequests({ [CALCULATE]: { success: true }, [INSPECT]: unreached })
  render(<OfflineSyncBanner />)
  await screen.findByText("4 item(s) will sync when you're back online.")
  await queueInspection()
  await screen.findByText("5 item(s) will sync when you're back online.")
  expect(screen.getByText('2 inspections waiting to be sent')).toBeTruthy()
  expect(screen.queryByRole('button')).toBeNull()

  for (const isOnline of [true, true, false, true]) setOnline(isOnline)
  await screen.findByText('2 item(s) waiting to sync.')
  await screen.findByRole('button', { name: 'Sync now' })
  expect(asked.filter((path) => path === CALCULATE)).toHaveLength(3)
})

test('what got no answer is sent once the backend answers again, though the browser was online all the time', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true })
  const attempts = (asked: string[]) => asked.filter((path) => path === INSPECT)
  await queueInspection()
  const unheard = answerRequests({ [INSPECT]: unreached, [USERS]: unreached })
  const { container } = render(<OfflineSyncBanner />)
  await waitTenMinutes()
  expect(attempts(unheard)).toHaveLength(1)

  const refused = answerRequests({ [INSPECT]: { success: false }, [USERS]: { id: 'sara' } })
  await waitTenMinutes()
  expect(attempts(refused)).toHaveLength(1)
  expect(screen.getByText('1 item(s) failed to sync.')).toBeTruthy()

  const recorded = { [INSPECT]: { inspectionId: 'inspection' }, [USERS]: { id: 'sara' } }
  answerRequests(recorded)
  await act(() => queueInspection())
  await waitTenMinutes()
  expect(container.textContent).toBe('')

  // Files that hang each minute would hold up the next inspection.
  const unsigned = answerRequests({ ...recorded, [SIGN]: unreached })
  await act(() => queueInspection({ signature: 'REGISTERED' }))
  await waitTenMinutes()
  expect(unsigned.filter((path) => path === SIGN)).toHaveLength(1)
})

test('while another tab still sends, nothing is sent again beside it', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true })
  let held: { name: string }[] = []
  // This browser knows no locks. The other tab takes this one right after the first run.
  const request = (name: string, send: () => Promise<unknown>) => {
    held = [{ name }]
    return send()
  }
  const locks = { request, query: async () => ({ held }) }
  Object.defineProperty(navigator, 'locks', { value: locks, configurable: true })
  onTestFinished(() => void Reflect.deleteProperty(navigator, 'locks'))
  await queueInspection()
  const asked = answerRequests({ [INSPECT]: unreached, [USERS]: { id: 'sara' } })
  render(<OfflineSyncBanner />)
  await waitTenMinutes()
  expect(asked.filter((path) => path === INSPECT)).toHaveLength(1)
  held = []
  await waitTenMinutes()
  expect(asked.filter((path) => path === INSPECT).length).toBeGreaterThan(1)
})

test('a refused record is shown as failed until a retry has sent it', async () => {
  await queueCalculation()
  answerRequests({ [CALCULATE]: { success: false } })
  const { container } = render(<OfflineSyncBanner />)
  const retry = await screen.findByRole('button', { name: 'Retry sync' })
  expect(screen.getByText('1 item(s) failed to sync.')).toBeTruthy()

  answerRequests({ [CALCULATE]: { success: true } })
  await userEvent.click(retry)
  expect(screen.getByRole('button', { name: 'Syncing…' })).toHaveProperty('disabled', true)
  await waitFor(() => expect(container.textContent).toBe(''))
})

test('a device whose store fails leaves the banner as it was, with a button that works again', async () => {
  await queueCalculation()
  answerRequests({ [CALCULATE]: { success: true } })
  const broken = vi.spyOn(IDBObjectStore.prototype, 'delete').mockImplementation(() => {
    throw new DOMException('Broken', 'UnknownError')
  })
  const { container } = render(<OfflineSyncBanner />)
  const again = await screen.findByRole('button', { name: 'Sync now' })
  expect(screen.getByText('1 item(s) waiting to sync.')).toBeTruthy()
  broken.mockRestore()
  await userEvent.click(again)
  await waitFor(() => expect(container.textContent).toBe(''))
})
