import { waitFor } from '@testing-library/react'
import 'fake-indexeddb/auto'
import { openDB } from 'idb'
import { beforeEach, expect, test, vi } from 'vitest'
import { answerRequests, keepSession, unreached } from '@/testing/answering'
import { listPendingCalculationsForTask } from '@/offline/offlineQueue'
import { taskRepository } from './taskRepository'

const TASKS = '/rest/v1/safety_tasks'
const RECORD = '/rest/v1/rpc/record_norva_site_safety_calculation'

const taskOf = (id: string, hour = 0) => ({
  id,
  title: `Task ${id}`,
  status: 'DRAFT',
  activityKey: 'NOISE',
  countryCode: 'EG',
  description: null,
  createdAt: `2030-01-01T0${hour}:00:00+00:00`,
})

const calculation = {
  calculatorKey: 'excavation-core',
  calculatorVersion: '1.0.0',
  inputs: { depthM: 2 },
  outputs: { kind: 'egress' },
} as const

const record = (taskId: string) => taskRepository.recordCalculation({ taskId, ...calculation })

const goOffline = () => vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)

const idsOf = async () => (await taskRepository.listTasks()).data?.map(({ id }) => id)

let account: string

beforeEach(() => {
  vi.restoreAllMocks()
  account = crypto.randomUUID()
  keepSession(account)
})

test('what needs the server is refused without a network, and asks nobody', async () => {
  const asked = answerRequests({})
  goOffline()
  const answers = [
    await taskRepository.createTask('NOISE', { title: 'Drill', description: '', context: {} }),
    await taskRepository.getTask('local-1'),
    await taskRepository.getTask('never-opened'),
    await taskRepository.analyzeTask('local-1'),
    await taskRepository.transitionStatus('local-1', 'READY_FOR_REVIEW'),
  ]
  expect(answers.map(({ message }) => message)).toEqual([
    'A NEW TASK NEEDS AN INTERNET CONNECTION',
    'This offline task could not be found.',
    'This task has not been cached for offline viewing yet - open it once while online first.',
    "Analysis needs a connection - this will be available once you're back online.",
    "Changing status needs a connection - this will be available once you're back online.",
  ])
  expect(asked).toEqual([])
})

test('a task is sent again under the same name until it is answered, and under a new one when it has changed', async () => {
  const sent: string[] = []
  const answers = [unreached, unreached, { success: true, taskId: 'a' }, { success: true, taskId: 'b' }]
  answerRequests({
    '/rest/v1/rpc/create_norva_site_safety_task': ({ body }: { body: { p_capture_id: string } }) => {
      sent.push(body.p_capture_id)
      return answers.shift()
    },
  })
  for (const title of ['Drill', 'Drill more', 'Drill more', 'Drill more']) {
    await taskRepository.createTask('NOISE', { title, description: '', context: {} })
  }
  expect(sent[1]).toBe(sent[2])
  expect(new Set(sent).size).toBe(3)
})

test('a new task opens although the network went as soon as it was created', async () => {
  answerRequests({ '/rest/v1/rpc/create_norva_site_safety_task': { success: true, taskId: 'new' } })
  await taskRepository.createTask('NOISE', { title: 'Drill', description: '', context: {} })
  goOffline()
  await waitFor(async () =>
    expect((await taskRepository.getTask('new')).data).toMatchObject({
      title: 'Drill',
      activityKey: 'NOISE',
    }),
  )
})

test('a result waits on the device without a network, for a task of the device, and when its answer was lost', async () => {
  const gatewayPage = new Response('<html>502 Bad Gateway</html>', { status: 502 })
  const network = { 'local-1': unreached, lost: unreached, restarting: gatewayPage }
  for (const [taskId, answer] of Object.entries(network)) {
    answerRequests({ [RECORD]: answer })
    expect(await record(taskId)).toMatchObject({ success: true, data: { calculationId: null } })
    expect(await listPendingCalculationsForTask(taskId)).toMatchObject([calculation])
  }
  answerRequests({ [RECORD]: Response.json({ message: 'TASK NOT FOUND' }, { status: 400 }) })
  expect(await record('refused')).toMatchObject({ message: 'TASK NOT FOUND' })
  expect(await listPendingCalculationsForTask('refused')).toEqual([])
})

test('tasks of this device come before the server’s, which can be read later without a network', async () => {
  answerRequests({ [TASKS]: [taskOf('b', 2), taskOf('a', 1)] })
  expect(await idsOf()).toEqual(['b', 'a'])
  const database = await openDB(`norva_site_safety_offline_${account}`)
  const unsynced = { context: { depthM: 2 }, hazards: [], controls: [], syncError: null }
  await database.put('tasks', { ...taskOf('local-1'), ...unsynced, syncStatus: 'pending_create' })
  await database.put('tasks', { ...taskOf('local-2', 3), ...unsynced, syncStatus: 'sync_failed' })
  database.close()
  expect(await idsOf()).toEqual(['local-1', 'local-2', 'b', 'a'])

  await record('local-1')
  expect((await taskRepository.getTask('local-1')).data).toMatchObject({
    syncStatus: 'pending_create',
    context: [{ fieldKey: 'depthM', fieldValue: 2 }],
    calculations: [{ ...calculation, computedAt: null }],
  })
  goOffline()
  expect(await idsOf()).toEqual(['local-2', 'b', 'a', 'local-1'])
  expect((await taskRepository.getTask('a')).data).toMatchObject({ title: 'Task a', hazards: [], unread: {} })
})

test('a device store that is full or blocked hides no task of the server', async () => {
  answerRequests({ [TASKS]: [taskOf('a')] })
  vi.spyOn(indexedDB, 'open').mockImplementationOnce(() => {
    throw new DOMException('Full', 'QuotaExceededError')
  })
  expect(await idsOf()).toEqual(['a'])

  const other = crypto.randomUUID()
  keepSession(other)
  const name = `norva_site_safety_offline_${other}`
  const heldByAnotherTab = await openDB(name, 1)
  const waitingBehindIt = openDB(name, 2)
  expect(await idsOf()).toEqual(['a'])
  heldByAnotherTab.close()
  ;(await waitingBehindIt).close()
})
