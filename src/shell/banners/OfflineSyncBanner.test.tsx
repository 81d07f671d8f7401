import 'fake-indexeddb/auto'
import { act, render, screen, waitFor } from '@testing-library/react'
import { userEvent } from '@testing-library/user-event'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { answerRequests, keepSession, unreached } from '@/testing/answering'
import { queuePendingCalculation, queuePendingInspection } from '@/offline/offlineQueue'
import { OfflineSyncBanner } from './OfflineSyncBanner'

const CALCULATE = '/rest/v1/rpc/record_norva_site_safety_calculation'
const INSPECT = '/rest/v1/rpc/record_norva_site_safety_asset_inspection'

const queueCalculation = (depth = 1) =>
  queuePendingCalculation({
    localTaskId: 'task',
    calculatorKey: 'excavation',
    calculatorVersion: '1.0.0',
    inputs: { depth },
    outputs: {},
  })

const queueInspection = () =>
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
  })

function setOnline(isOnline: boolean) {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(isOnline)
  act(() => void window.dispatchEvent(new Event(isOnline ? 'online' : 'offline')))
}

beforeEach(() => keepSession(crypto.randomUUID()))
afterEach(() => vi.restoreAllMocks())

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
