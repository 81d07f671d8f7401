import { expect, vi } from 'vitest'
import { backendClient } from '../../src/core/backendClient.ts'
import { noiseExposure } from '../../src/tasks/calculators/noise.ts'
import { taskRepository } from '../../src/tasks/taskRepository.ts'
import { test as base } from './demonstration.ts'
import { deviceOf } from './signedInDevice.ts'

/** The application's own service, signed in on a device that can store nothing. */
const test = base.extend('tasks', async ({ server }, { onCleanup }) => {
  vi.stubGlobal('navigator', { onLine: true })
  backendClient.client = await deviceOf(server, 'employee')
  onCleanup(() => {
    backendClient.reset()
    vi.unstubAllGlobals()
  })
  return taskRepository
})

test('a task comes back as it was planned and checked', async ({ tasks, database, empty }) => {
  await empty('safety_task_hazards', 'safety_task_controls', 'safety_controls', 'safety_hazards')
  await database.postgres.exec(`
    insert into safety_hazards (activity_key, code, title, title_ar, position) values
      ('NOISE', 'N-2', 'Masked warnings', 'حجب إشارات التحذير', 2), ('NOISE', 'N-1', 'Hearing loss', 'فقد السمع', 1);
    insert into safety_controls (hazard_id, code, title, position)
    select id, code || '-C', 'Control of ' || title, 1 from safety_hazards;
  `)
  const context = { hearingProtectionFitted: true, noiseSegments: [{ levelDba: 92, hours: 4 }], a: null }
  const created = await tasks.createTask('NOISE', { title: 'Break out the slab', description: '', context })
  const taskId = created.data!.taskId
  const day = { segments: [{ levelDba: 92, hours: 4 }] }
  const noise = {
    taskId,
    calculatorKey: 'noise-exposure',
    calculatorVersion: '1.0.0',
    inputs: day,
    outputs: { kind: 'noiseExposure', ...noiseExposure(day) },
  } as const
  expect(await tasks.recordCalculation(noise)).toMatchObject({ data: { calculationId: expect.any(String) } })

  const { data: task } = await tasks.getTask(taskId)
  expect(task).toMatchObject({
    id: taskId,
    title: 'Break out the slab',
    description: null,
    status: 'DRAFT',
    activityKey: 'NOISE',
    countryCode: 'EG',
    syncStatus: 'synced',
    unread: {},
    context: Object.entries(context).map(([fieldKey, fieldValue]) => ({ fieldKey, fieldValue })),
    hazards: [
      { code: 'N-1', title: 'Hearing loss', titleAr: 'فقد السمع', description: null, descriptionAr: null },
      { code: 'N-2' },
    ],
    controls: [
      { code: 'N-1-C', hazardId: task!.hazards[0]!.id },
      { code: 'N-2-C', hazardId: task!.hazards[1]!.id },
    ],
    calculations: [
      {
        calculatorKey: 'noise-exposure',
        calculatorVersion: '1.0.0',
        inputs: noise.inputs,
        outputs: noise.outputs,
      },
    ],
    requirementSuggestions: [],
  })
})

test('suggestions, activities, similar work, files and reviews are read as the pages want them', async ({
  as,
  tasks,
  database,
}) => {
  const { data: all } = await tasks.listTasks()
  const trench = all!.find(({ activityKey }) => activityKey === 'EXCAVATION')!
  const { data: task } = await tasks.getTask(trench.id)
  const [suggestion] = task!.requirementSuggestions
  expect(suggestion).toMatchObject({
    status: 'AI_SUGGESTED',
    similarityScore: 0.94,
    requirement: {
      referenceType: 'LAW',
      issuingOrganization: 'OSHA',
      titleAr: expect.stringContaining('أعمال الحفر'),
    },
  })
  expect(await tasks.decideRequirement(suggestion!.id, 'ACCEPTED')).toMatchObject({ success: true })
  // A law that the library's owner refuses binds nobody, whoever had accepted it.
  const statusOnceIt = async (is: string) => {
    await database.postgres.query('update safety_requirements set status = $1 where id = $2', [
      is,
      suggestion!.requirementId,
    ])
    return (await tasks.getTask(trench.id)).data!.requirementSuggestions[0]!.status
  }
  expect(await statusOnceIt('REJECTED')).toBe('REJECTED')
  expect(await statusOnceIt('APPROVED_ACTIVE')).toBe('ACCEPTED')

  expect((await tasks.listAvailableActivities()).data).toHaveLength(21)
  expect((await tasks.findSimilarApprovedTasks('VEHICLES')).data).toMatchObject([
    { status: 'APPROVED', calculationCount: 0 },
  ])

  await tasks.transitionStatus(trench.id, 'READY_FOR_REVIEW')
  expect((await tasks.getTaskReviewHistory(trench.id)).data).toMatchObject([
    {
      kind: 'SUBMISSION',
      previousStatus: 'AI_ANALYZED',
      newStatus: 'READY_FOR_REVIEW',
      reviewerName: 'سارة فؤاد',
    },
  ])
  expect(await as('neighbour').read('id from safety_reviews')).toEqual([])

  const { rows } = await database.postgres.query<{ id: string }>(
    'select organization_id as id from safety_tasks',
  )
  const photo = new File(['a photo'], 'جانب الخندق.png', { type: 'image/png' })
  expect(await tasks.uploadTaskEvidence(trench.id, rows[0]!.id, photo, 'PHOTO')).toMatchObject({
    success: true,
  })
  const { data: files } = await tasks.getTaskEvidence(trench.id)
  expect(files).toMatchObject([{ fileKind: 'PHOTO' }])
  const { data: link } = await tasks.getEvidenceSignedUrl(files![0]!.fileUrl)
  expect(await (await fetch(link!)).text()).toBe('a photo')
  expect((await tasks.listOrganizationEvidence()).data![0]).toMatchObject({
    taskTitle: trench.title,
    capturedByName: 'سارة فؤاد',
  })
})

test('a list is told apart from one that could not be read, and is read again before it counts', async ({
  tasks,
  database,
}) => {
  const { data: all } = await tasks.listTasks()
  await database.postgres.exec('revoke select on safety_calculations from authenticated')
  const { data: task } = await tasks.getTask(all![0]!.id)
  expect(task).toMatchObject({
    calculations: [],
    unread: { calculations: 'permission denied for table safety_calculations' },
  })
  expect(await tasks.completeTask(task!)).toMatchObject({ message: task!.unread.calculations })
  await database.postgres.exec('grant select on safety_calculations to authenticated')
  expect((await tasks.completeTask(task!)).data).toMatchObject({ calculations: { length: 5 }, unread: {} })
})

test('more tasks are listed than one answer holds, newest first', async ({ tasks, database }) => {
  await database.postgres.exec(`
    insert into safety_tasks (organization_id, activity_key, title, created_by, created_at)
    select organization_id, 'NOISE', number, id, now() + number * interval '1 minute'
    from users, generate_series(1, 2500) number where email = 'employee@demo.example'
  `)
  const { data } = await tasks.listTasks()
  const titles = data!.map(({ title }) => title)
  expect(titles.slice(0, 2500)).toEqual(Array.from({ length: 2500 }, (_, index) => String(2500 - index)))
  expect(titles).toHaveLength(2502)
})
