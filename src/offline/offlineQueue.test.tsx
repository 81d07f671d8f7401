/*
 * Runs the offline queue against an IndexedDB in memory and scripted backend answers. A test
 * queues records, tells `answerRequests` what each path answers, starts a run, and compares the
 * run's counts, the paths asked for and what still waits. The distinction that recurs is between a
 * refusal, which marks a record as failed with its reason, and silence or a lost session, which
 * leaves it waiting. Each test begins with a new account, and since people see only their own
 * records, what an earlier test left waiting does not count.
 */
import 'fake-indexeddb/auto'
import { Blob, File as StoredFile } from 'node:buffer'
import { render, screen } from '@testing-library/react'
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { answerRequests, gateway, keepSession, unreached } from '@/testing/answering'
import { FailureText } from '@/core/FailureText'
import { switchLanguage } from '@/core/translations'
import { getChecklistCopy, keepChecklistCopies } from './checklistCopies'
import { keepDraftPhotos, keepInspectionDraft, resumeInspection } from './inspectionDrafts'
import { openOfflineDatabase } from './queue/database'
import {
  cacheServerTask,
  getOfflineTask,
  getPendingCounts,
  leavePhotoOut,
  listOfflineTasks,
  listPendingCalculationsForTask,
  listPendingInspections,
  listRecordFiles,
  queuePendingCalculation,
  queuePendingEvidence,
  queuePendingInspection,
  sendFiles,
  sendFinishedInspection,
  syncOfflineQueue,
  type NewInspection,
  type OfflineTask,
} from './offlineQueue'

const RPC = '/rest/v1/rpc'
/**
 * Ends in the organization's folder, so records queued here must have `org` as their
 * `organizationId`.
 */
const FILES = '/storage/v1/object/task-evidence/org'
const ATTACH = `${RPC}/attach_norva_site_safety_file`
const CALCULATE = `${RPC}/record_norva_site_safety_calculation`
const CREATE = `${RPC}/create_norva_site_safety_task`
const EVIDENCE = `${RPC}/record_norva_site_safety_evidence`
const INSPECT = `${RPC}/record_norva_site_safety_asset_inspection`
const PHOTO = `${RPC}/record_norva_site_safety_defect_photo`
const SIGN = `${RPC}/record_norva_site_safety_inspection_signature`

const done = { success: true }
const stored = { Id: 'f', Key: 'f' }
/**
 * P0001 is PostgreSQL's code for an exception raised in a function. The message matters: the queue
 * keeps it as the reason, except where it tells of a lost session.
 */
const refusal = (message: string) => Response.json({ code: 'P0001', message }, { status: 400 })

const picture = () => new Blob(['a picture'], { type: 'image/png' }) as unknown as globalThis.Blob

/**
 * The depth only tells several calculations of one task apart.
 */
const calculationFor = (localTaskId: string, depth = 1) => ({
  localTaskId,
  calculatorKey: 'excavation',
  calculatorVersion: '1.0.0',
  inputs: { depth },
  outputs: { kind: 'EXCAVATION' },
})

const serverTask = {
  id: 'task',
  title: 'Dig',
  description: null,
  status: 'DRAFT',
  activityKey: 'EXCAVATION',
  countryCode: 'EG',
  createdAt: '2030-01-01T00:00:00.000Z',
}

/**
 * A task that the server does not have yet: `pending_create` makes a run send it, and the server's
 * answer replaces its id.
 */
const localTask: OfflineTask = {
  ...serverTask,
  id: 'local-1',
  context: { depth: 2 },
  hazards: [],
  controls: [],
  syncStatus: 'pending_create',
  syncError: null,
}

/**
 * The photo's id is also its record's, which lets `sceneOf` foretell the path. Ids such as `near`
 * and `far` are short enough to stay whole when the path takes the first eight characters.
 */
const photoOf = (entityId: string, content = 'a picture') => ({
  id: entityId,
  organizationId: 'org',
  entity: 'OBSERVATION',
  entityId,
  title: 'Scene',
  file: new StoredFile([content], 'scene.png', { type: 'image/png' }) as unknown as File,
})

/**
 * `setTimeout` hands its third argument to `resolve`, so the upload succeeds after 20 seconds.
 */
const storedSlowly = () => new Promise((resolve) => setTimeout(resolve, 20_000, stored))

/** Where it is stored. */
const sceneOf = (entityId: string) =>
  `${FILES}/OBSERVATION/${entityId}/${new Date().toISOString().slice(0, 10)}-${entityId}-scene.png`

/**
 * Three photos of one failed item, matching its `photoCount`. The third has an Arabic name, which
 * is stored as `_.png`.
 */
const inspectionOf = (assetId: string): NewInspection => ({
  organizationId: 'org',
  assetId,
  assetName: 'Crane',
  templateId: 'template',
  answers: [{ templateItemId: 'hook', outcome: 'FAIL', photoCount: 3 }],
  notes: '',
  performer: { jobTitle: 'Inspector', declaration: 'true', clientCaptureId: `capture-${assetId}` },
  nextDueAt: null,
  photos: ['a', 'b', 'ج'].map((name) => ({
    templateItemId: 'hook',
    file: picture(),
    fileName: `${name}.png`,
  })),
  signature: picture(),
})

beforeEach(() => keepSession(crypto.randomUUID()))

/** Somebody else signs in on the same device before the answer arrives. */
const takeOver = (answer: object) => () => {
  // Runs when the request is answered, not when the answer is set up: the request leaves under one
  // person, and its answer meets another.
  keepSession('the next person')
  return answer
}

test('runs that are started together send each record once, and an empty queue nothing', async () => {
  await Promise.all([1, 2, 3].map((depth) => queuePendingCalculation(calculationFor('task', depth))))
  const asked = answerRequests({ [CALCULATE]: done })
  const runs = await Promise.all([1, 2, 3].map(() => syncOfflineQueue()))
  expect(asked).toEqual([CALCULATE, CALCULATE, CALCULATE])
  // The first run takes all three records; the two started beside it find nothing left to send.
  expect(runs.map((run) => run.calculationsSynced)).toEqual([3, 0, 0])
  // Compares all eight counters of a run by position, so a counter added to the result has to be
  // added here.
  expect(Object.values(runs[2]!)).toEqual([0, 0, 0, 0, 0, 0, 0, 0])
})

test('what the backend refuses stays with its reason, and the next run tries it again', async () => {
  await queuePendingCalculation(calculationFor('task'))
  await queuePendingEvidence({
    localTaskId: 'task',
    organizationId: 'org',
    file: picture(),
    fileName: 'صورة 1.png',
    fileKind: 'PHOTO',
  })
  answerRequests({ [CALCULATE]: refusal('TASK NOT FOUND IN THIS ORGANIZATION') })
  // The photo fails as well, since its upload has no answer set up.
  expect(await syncOfflineQueue()).toMatchObject({ calculationsFailed: 1, evidenceFailed: 1 })
  expect(await getPendingCounts()).toMatchObject({ calculations: 1, evidence: 1, failed: 2 })
  const [refused] = await listPendingCalculationsForTask('task')
  expect(refused).toMatchObject({ status: 'failed', error: 'TASK NOT FOUND IN THIS ORGANIZATION' })

  // The photo's id is made when it is queued and is part of its path, so it has to be read back
  // first.
  const [photo] = await (await openOfflineDatabase()).getAll('pendingEvidence')
  // `storedFileName` replaces each of the four Arabic letters by an underscore and keeps the
  // space, here as `%20`; `sanitizeFileName` would make a single underscore of them all.
  const path = `${FILES}/TASK/task/${photo!.id}-____%201.png`
  // What an earlier attempt has already stored counts as stored: the queue goes on to record the
  // evidence. The 409 stands in the body, while the response itself has status 400.
  const taken = Response.json({ statusCode: '409', message: 'The resource already exists' }, { status: 400 })
  const asked = answerRequests({ [CALCULATE]: done, [path]: taken, [EVIDENCE]: done })
  expect(await syncOfflineQueue()).toMatchObject({ calculationsSynced: 1, evidenceSynced: 1 })
  expect(asked).toEqual([CALCULATE, path, EVIDENCE])
  expect(await getPendingCounts()).toMatchObject({ calculations: 0, evidence: 0, failed: 0 })
})

test('a full disk keeps no reasons, yet holds up nothing behind a refused record', async () => {
  await Promise.all([1, 2].map((depth) => queuePendingCalculation(calculationFor('task', depth))))
  // The first calculation sent is refused and the second accepted, whichever of the two depths
  // comes first.
  const answers = [refusal('INVALID DATA'), done]
  answerRequests({ [CALCULATE]: () => answers.shift() })
  const database = await openOfflineDatabase()
  // Reaches the queue only as long as `openOfflineDatabase` hands it this same connection. Only
  // `put` fails; sent records can still be deleted.
  const full = vi.spyOn(database, 'put').mockRejectedValue(new DOMException('Full', 'QuotaExceededError'))
  expect(await syncOfflineQueue()).toMatchObject({ calculationsSynced: 1, calculationsFailed: 1 })
  // The refused calculation remains, but `failed` is 0: its mark could not be written. The run's
  // own result above still reports the failure.
  expect(await getPendingCounts()).toMatchObject({ calculations: 1, failed: 0 })
  full.mockRestore()
})

test('a device that is full says so in words, in both languages', async () => {
  // Here the error comes from the store itself, once, while the record is being queued, so nothing
  // has been kept and the caller must be told.
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementationOnce(() => {
    throw new DOMException('', 'QuotaExceededError')
  })
  const refused = await queuePendingCalculation(calculationFor('task')).catch((error: Error) => error.message)
  expect(refused).toContain('Free some space')
  // The language changes after the message was made, so `FailureText` has to translate it when it
  // is shown.
  await switchLanguage('ar')
  render(<FailureText>{refused!}</FailureText>)
  await screen.findByText(/أفرغ بعض المساحة/)
})

test('a task of this device waits for an answer, and gives its new id to what waits for it', async () => {
  const database = await openOfflineDatabase()
  await database.put('tasks', localTask)
  await database.put('tasks', { ...localTask, id: 'local-2', title: 'Refused' })
  await queuePendingCalculation(calculationFor('local-1'))

  // Neither a request that never arrives nor a gateway's answer is a verdict on the task: it
  // counts as neither synced nor failed. The calculation did get an answer, and is refused.
  for (const silence of [unreached, gateway]) {
    answerRequests({ [CREATE]: silence, [CALCULATE]: refusal('TASK NOT FOUND') })
    expect(await syncOfflineQueue()).toMatchObject({ tasksSynced: 0, tasksFailed: 0, calculationsFailed: 1 })
  }
  expect(await getPendingCounts()).toMatchObject({ tasks: 2, failed: 1 })

  // The title tells the two tasks apart. The refusal carries no message, so the queue's own words
  // appear as the reason.
  answerRequests({
    [CREATE]: ({ body }: { body: { p_title: string } }) =>
      body.p_title === 'Refused' ? { success: false } : { success: true, taskId: 'server-1' },
    [CALCULATE]: unreached,
  })
  expect(await syncOfflineQueue()).toMatchObject({ tasksSynced: 1, tasksFailed: 1 })
  expect(
    (await listOfflineTasks()).map(({ id, syncStatus, syncError }) => [id, syncStatus, syncError]),
  ).toEqual([
    ['local-2', 'sync_failed', 'Unable to sync this task.'],
    ['server-1', 'synced', null],
  ])

  const sent = vi.fn(() => done)
  const asked = answerRequests({ [CALCULATE]: sent })
  await syncOfflineQueue()
  // No task is sent again: one is synced, and the other was refused. Unlike a refused calculation,
  // a refused task is not taken up by the next run.
  expect(asked).toEqual([CALCULATE])
  // Queued under `local-1`, the calculation must now name the id that the server gave its task.
  expect(sent).toHaveBeenCalledWith(
    expect.objectContaining({ body: expect.objectContaining({ p_task_id: 'server-1' }) }),
  )
})

test('a task waits for its author whose session has ended elsewhere', async () => {
  const account = crypto.randomUUID()
  keepSession(account)
  await (await openOfflineDatabase()).put('tasks', localTask)
  // The refusal alone does not show whether the account or the session is at fault; the answer
  // about the user says that the session is gone. The task therefore stays pending instead of
  // failing.
  answerRequests({
    [CREATE]: refusal('NOT AUTHENTICATED OR NO ORGANIZATION'),
    '/auth/v1/user': Response.json({ error_code: 'session_not_found' }, { status: 403 }),
  })
  expect(await syncOfflineQueue()).toMatchObject({ tasksFailed: 0 })
  keepSession(account)
  answerRequests({ [CREATE]: { success: true, taskId: 'server-1' } })
  expect(await syncOfflineQueue()).toMatchObject({ tasksSynced: 1 })
})

test('what is under way when its author signs out waits until they have signed in again, and arrives once', async () => {
  const account = crypto.randomUUID()
  keepSession(account)
  await (await openOfflineDatabase()).put('tasks', localTask)
  const { id } = await queuePendingInspection({ ...inspectionOf('crane'), photos: [] })
  const signature = `${FILES}/EQUIPMENT/crane/${id}-signature.png`
  // The request reaches the backend after the sign-out, and its answer the device after the next sign-in.
  const late = () => {
    // A new session of the same account is in place by the time the refusal arrives. It concerns
    // the session that has ended, so it must not be held against the record.
    keepSession(account)
    return refusal('NOT AUTHENTICATED OR NO ORGANIZATION')
  }
  answerRequests({ [CREATE]: late, [INSPECT]: late, [sceneOf('near')]: late })
  expect(await sendFinishedInspection(id, () => true)).toMatchObject({ became: 'waiting', refusal: '' })
  expect(await sendFiles('near', [photoOf('near')])).toEqual({ synced: 0, refused: [] })
  // Now the inspection itself is recorded, and only its signature meets the lost session; the task
  // and the photo are turned away as before.
  answerRequests({
    [CREATE]: late,
    [INSPECT]: { inspectionId: 'i' },
    [signature]: late,
    [sceneOf('near')]: late,
  })
  expect(await syncOfflineQueue()).toMatchObject({ tasksFailed: 0, inspectionsFailed: 0 })
  expect(await getPendingCounts()).toMatchObject({ tasks: 1, inspections: 1, evidence: 1, failed: 0 })

  // `INSPECT` has no answer here because the inspection was recorded in the run before; only its
  // signature is due.
  const asked = answerRequests({
    [CREATE]: { success: true, taskId: 'server-1' },
    [signature]: stored,
    [SIGN]: done,
    [sceneOf('near')]: stored,
    [ATTACH]: done,
  })
  await syncOfflineQueue()
  await syncOfflineQueue()
  // Sorted, since the order among tasks, inspections and files is not at issue. Two runs took
  // place, so a record sent twice would show as a second entry.
  expect(asked.toSorted()).toEqual([CREATE, signature, SIGN, sceneOf('near'), ATTACH].toSorted())
  expect(await getPendingCounts()).toMatchObject({ tasks: 0, inspections: 0, evidence: 0 })
})

test('an inspection goes on where it stopped: recorded once, the photos that failed, then the signature', async () => {
  const { id, photos } = await queuePendingInspection(inspectionOf('crane'))
  // Photo ids are made on queuing, and the stored name follows the dash: `a.png`, `b.png` and
  // `_.png`.
  const [first, second, third] = photos.map((photo) => `${FILES}/EQUIPMENT/crane/${photo.id}-`)
  const signature = `${FILES}/EQUIPMENT/crane/${id}-signature.png`
  const record = vi.fn(() => ({ success: true, inspectionId: 'i' }))

  for (const silence of [unreached, gateway]) {
    answerRequests({ [INSPECT]: silence })
    expect(await syncOfflineQueue()).toMatchObject({ inspectionsSynced: 0, inspectionsFailed: 0 })
  }
  // The second photo has no answer and fails, while the first and third arrive.
  answerRequests({ [INSPECT]: record, [`${first}a.png`]: stored, [`${third}_.png`]: stored, [PHOTO]: done })
  expect(await syncOfflineQueue()).toMatchObject({ inspectionsFailed: 1 })
  // The backend's id is kept with the inspection, so later runs skip the recording, and only the
  // photo that failed is still listed.
  expect(await listPendingInspections()).toMatchObject([{ serverInspectionId: 'i', photos: [photos[1]] }])
  expect(record).toHaveBeenCalledWith(
    expect.objectContaining({
      body: expect.objectContaining({
        p_performer: expect.objectContaining({ clientCaptureId: 'capture-crane' }),
      }),
    }),
  )

  // Silence this time: the inspection goes back to waiting and is not counted as failed.
  answerRequests({ [`${second}b.png`]: unreached, [signature]: unreached })
  expect(await syncOfflineQueue()).toMatchObject({ inspectionsSynced: 0, inspectionsFailed: 0 })

  const asked = answerRequests({
    [`${second}b.png`]: stored,
    [PHOTO]: done,
    [signature]: stored,
    [SIGN]: done,
  })
  expect(await syncOfflineQueue()).toMatchObject({ inspectionsSynced: 1 })
  // The order matters: each file is stored before it is recorded, and the signature comes after
  // the photos.
  expect(asked).toEqual([`${second}b.png`, PHOTO, signature, SIGN])
  expect(await listPendingInspections()).toEqual([])
})

test('an inspection that the backend has lost is recorded anew, and its signature follows', async () => {
  const { id } = await queuePendingInspection({ ...inspectionOf('crane'), photos: [] })
  // The hint `LOST` sets this answer apart from an ordinary refusal: the queue gives up the
  // inspection's id and records it again.
  const lost = Response.json(
    { code: 'P0001', message: 'INSPECTION NOT FOUND', hint: 'LOST' },
    { status: 400 },
  )
  const sign = vi.fn<(request: unknown) => unknown>(() => lost)
  let recorded = 0
  // Each recording gets the next number as its id, so `2` below proves that the signature belongs
  // to the second one.
  answerRequests({
    [INSPECT]: () => ({ inspectionId: `${(recorded += 1)}` }),
    [`${FILES}/EQUIPMENT/crane/${id}-signature.png`]: stored,
    [SIGN]: sign,
  })
  expect(await syncOfflineQueue()).toMatchObject({ inspectionsSynced: 0, inspectionsFailed: 0 })
  // The loss leaves the inspection waiting for the next run, not failed.
  expect(await getPendingCounts()).toMatchObject({ unheard: 1 })
  sign.mockReturnValue(done)
  expect(await syncOfflineQueue()).toMatchObject({ inspectionsSynced: 1 })
  expect(sign).toHaveBeenLastCalledWith(
    expect.objectContaining({ body: expect.objectContaining({ p_inspection_id: '2' }) }),
  )
})

test('a photo that the backend refuses holds up neither the others nor the signature, and can be left out', async () => {
  const { id, photos } = await queuePendingInspection(inspectionOf('crane'))
  const files = photos.map(
    (photo, place) => `${FILES}/EQUIPMENT/crane/${photo.id}-${['a', 'b', '_'][place]}.png`,
  )
  const signature = `${FILES}/EQUIPMENT/crane/${id}-signature.png`
  const tooLarge = 'The object exceeded the maximum allowed size'
  const asked = answerRequests({
    [INSPECT]: { success: true, inspectionId: 'i' },
    [files[0]!]: Response.json({ statusCode: '413', message: tooLarge }, { status: 400 }),
    [files[1]!]: stored,
    [files[2]!]: stored,
    [PHOTO]: done,
    [signature]: stored,
    [SIGN]: done,
  })
  expect(await syncOfflineQueue()).toMatchObject({ inspectionsFailed: 1 })
  // The signature is still sent, and last, although the first photo was refused.
  expect(asked.at(-1)).toBe(SIGN)
  // Only the refused photo is left. The signature is null once it has been accepted, which keeps
  // the next run from sending it again.
  expect(await listPendingInspections()).toMatchObject([
    {
      status: 'failed',
      error: tooLarge,
      photos: [{ fileName: 'a.png', refusal: tooLarge }],
      signature: null,
    },
  ])
  // With the refused photo gone nothing is left to send, and the next run can close the
  // inspection.
  await leavePhotoOut(id, photos[0]!.id)
  expect(await syncOfflineQueue()).toMatchObject({ inspectionsSynced: 1 })
  // `asked` goes on collecting over both runs, so this covers the second as well.
  expect(asked.filter((path) => path === SIGN)).toHaveLength(1)
  expect(await listPendingInspections()).toEqual([])
})

test('a resumed inspection has its photographs, however often its tab dies', async () => {
  const draft = { id: 'begun', assetId: 'crane', startedAt: '2030-05-06T10:20:00Z', entered: {} }
  await keepInspectionDraft(draft)
  await keepDraftPhotos(draft.id, 'hook', [new File(['a picture'], 'a.png')])
  // Each resumption moves the draft and its photos to a new id. The second one finds them only if
  // the first wrote both under the id it gave.
  for (const time of ['once', 'and again'])
    expect(await resumeInspection('crane'), time).toMatchObject({ photos: { hook: [expect.anything()] } })
})

test('whoever opens one checklist keeps the others on the device', async () => {
  // Stored one at a time: the second call drops only copies older than 30 days, so the crane's
  // must still be there.
  for (const id of ['crane', 'lift']) await keepChecklistCopies([{ id, checklist: {} }])
  expect(await getChecklistCopy('crane')).toBeDefined()
})

test('an upload that hangs holds up neither the photos of other records nor an inspection', async () => {
  const asked = answerRequests({
    // Never settles, so this upload stays under way until the test ends.
    [sceneOf('near')]: () => new Promise(() => {}),
    [sceneOf('far')]: stored,
    [ATTACH]: done,
    [INSPECT]: { success: true, inspectionId: 'i' },
  })
  void sendFiles('near', [photoOf('near')])
  // The hanging upload must have begun before the other is started, or the test would prove
  // nothing.
  await vi.waitFor(() => expect(asked).toHaveLength(1))
  expect(await sendFiles('far', [photoOf('far')])).toEqual({ synced: 1, refused: [] })
  await queuePendingInspection({ ...inspectionOf('crane'), photos: [], signature: null })
  expect(await syncOfflineQueue()).toMatchObject({ inspectionsSynced: 1 })
  // The hanging photo still counts among the evidence, but as under way and not as unheard.
  expect(await getPendingCounts()).toMatchObject({ evidence: 1, underWay: 1, unheard: 0 })
})

test('a photo that arrives when somebody else has signed in waits for its author, and is attached once', async () => {
  const author = localStorage.getItem('norva_site_safety_session')!
  const path = sceneOf('near')
  const asked = answerRequests({
    [path]: takeOver(stored),
    [ATTACH]: done,
  })
  expect(await sendFiles('near', [photoOf('near')])).toMatchObject({ synced: 0 })
  // Runs for the next person, who has nothing waiting, so no request is added.
  await syncOfflineQueue()
  expect(asked).toEqual([path])

  localStorage.setItem('norva_site_safety_session', author)
  // The file did arrive the first time, though its author's device could not use the answer.
  // Sending it again meets the stored copy, and only then is it attached.
  const taken = Response.json({ statusCode: '409', message: 'The resource already exists' }, { status: 400 })
  const askedAgain = answerRequests({ [path]: taken, [ATTACH]: done })
  await syncOfflineQueue()
  expect(askedAgain).toEqual([path, ATTACH])
  expect(await getPendingCounts()).toMatchObject({ evidence: 0 })
})

test('the rest of an inspection waits for its inspector when somebody else signs in meanwhile', async () => {
  const inspector = localStorage.getItem('norva_site_safety_session')!
  // A registered signature needs no upload, so signing is a single request.
  const { photos } = await queuePendingInspection({ ...inspectionOf('crane'), signature: 'REGISTERED' })
  const files = photos.map(
    (photo, place) => `${FILES}/EQUIPMENT/crane/${photo.id}-${['a', 'b', '_'][place]}.png`,
  )
  // Each round signs the inspector in again, since the one before may have left somebody else. The
  // given answers come last and replace the usual ones.
  const sent = async (answers: Parameters<typeof answerRequests>[0]) => {
    localStorage.setItem('norva_site_safety_session', inspector)
    const asked = answerRequests({
      [INSPECT]: { inspectionId: 'i' },
      ...Object.fromEntries(files.map((file) => [file, stored])),
      [PHOTO]: done,
      [SIGN]: done,
      ...answers,
    })
    // A run rejects when the session changes under it, which is expected here.
    await syncOfflineQueue().catch(() => {})
    return asked
  }
  // The run stops after the first photo, whose answer still counts: the next round begins with the
  // second.
  expect(await sent({ [PHOTO]: takeOver(done) })).toEqual([INSPECT, files[0], PHOTO])
  let arrived = 0
  // The second of the two remaining photos brings the change of person, just before the signature
  // would be sent.
  const lastOne = () => (++arrived === 2 ? takeOver(done)() : done)
  expect(await sent({ [PHOTO]: lastOne })).toEqual([files[1], PHOTO, files[2], PHOTO])
  expect(await sent({})).toEqual([SIGN])
})

test('nobody hears of many photos while they arrive one after the other', async () => {
  // Only `setTimeout` is faked; other timers stay real, so whatever depends on them goes on by
  // itself.
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  answerRequests({ [sceneOf('near')]: storedSlowly, [sceneOf('far')]: storedSlowly, [ATTACH]: done })
  // The second photo has 15 × 50,000 = 750,000 bytes.
  const sending = sendFiles('near', [photoOf('near'), photoOf('far', 'a large picture'.repeat(50_000))])
  // One after the other the uploads take 2 × 20 = 40 seconds, well within the 55 that are stepped
  // through.
  for (let second = 0; second < 55; second++) {
    await vi.advanceTimersByTimeAsync(1000)
    const { evidence, underWay } = await getPendingCounts()
    // At each second whatever waits must also count as under way, including the photo whose turn
    // has not come yet.
    expect(evidence, `after ${second} s`).toBe(underWay)
  }
  expect(await sending).toEqual({ synced: 2, refused: [] })
})

test('a photo waits while the storage has too much to do, and leaves the device only when it is refused at once', async () => {
  // Too many requests and a server error say nothing about the photo itself. The second round
  // queues the same id again, so the count stays at 1.
  for (const status of [429, 500]) {
    answerRequests({ [sceneOf('near')]: Response.json({ statusCode: `${status}` }, { status }) })
    expect(await sendFiles('near', [photoOf('near')]), `${status}`).toEqual({ synced: 0, refused: [] })
    expect(await getPendingCounts()).toMatchObject({ evidence: 1, unheard: 1 })
  }
  const tooLarge = Response.json({ statusCode: '413' }, { status: 413 })
  answerRequests({
    [sceneOf('near')]: tooLarge,
    [sceneOf('near').replace('-near-', '-chosen now-')]: tooLarge,
  })
  const sent = await sendFiles('near', [{ ...photoOf('near'), id: 'chosen now' }])
  // Both are refused: the one that had been waiting since the loop, and the one just chosen.
  expect(sent.refused).toHaveLength(2)
  // Only the photo that had waited stays, marked as failed. The one refused at once is not kept.
  expect(await listRecordFiles('near')).toMatchObject([{ id: 'near', status: 'failed' }])
})

test('people who share a device neither see nor send what another has waiting', async () => {
  await Promise.all([1, 2].map((depth) => queuePendingCalculation(calculationFor('task', depth))))
  const first = localStorage.getItem('norva_site_safety_session')!
  const asked = answerRequests({
    [CALCULATE]: () => {
      keepSession('the next person')
      return done
    },
  })
  await expect(syncOfflineQueue()).rejects.toThrow('No authenticated session.')
  // The second calculation is not sent: the run stops as soon as the session is no longer that of
  // its author.
  expect(asked).toEqual([CALCULATE])
  expect(await getPendingCounts()).toMatchObject({ calculations: 0 })
  await syncOfflineQueue()
  expect(asked).toEqual([CALCULATE])

  localStorage.setItem('norva_site_safety_session', first)
  // One is left of two: the calculation that was accepted is gone, although its answer came after
  // the change of person.
  expect(await getPendingCounts()).toMatchObject({ calculations: 1 })
})

test("a copy of the server's task never replaces one that the server lacks", async () => {
  await (await openOfflineDatabase()).put('tasks', localTask)
  // Has the id of the task that waits to be created, so it must be ignored.
  await cacheServerTask({ ...serverTask, id: localTask.id, title: 'Other' })
  expect(await getOfflineTask(localTask.id)).toEqual(localTask)
  await cacheServerTask(serverTask)
  // A copy that is already synced, on the other hand, gives way to the newer one.
  await cacheServerTask({ ...serverTask, status: 'APPROVED' })
  expect(await getOfflineTask('task')).toMatchObject({
    status: 'APPROVED',
    syncStatus: 'synced',
    context: {},
  })
})
