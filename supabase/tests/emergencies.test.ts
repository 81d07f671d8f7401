import { expect } from 'vitest'
import { EMAILS } from './accounts.ts'
import { test } from './demonstration.ts'

const REPORT = 'report_norva_site_safety_emergency'
const UPDATE = 'update_norva_site_safety_emergency_status'

const UNHEARD = `body from notifications where type = 'EMERGENCY_REPORTED' and read_at is null`

test('whoever reports an emergency, every other active member is told, and nobody else', async ({
  as,
  database,
}) => {
  await database.postgres.exec(
    `update users set status = 'suspended' where email = 'employee@demo.example';
     update users set contractor_id = (select id from contractors where name = 'Delta Scaffolding')
     where email = 'supervisor@demo.example'`,
  )
  expect(await as('viewer').refusal(REPORT, { p_description: ' ' })).toBe('DESCRIPTION IS REQUIRED')
  await as('viewer').call(REPORT, { p_description: ' Fire at the ammonia tank ' })

  const alarmed: (keyof typeof EMAILS)[] = []
  for (const person of Object.keys(EMAILS) as (keyof typeof EMAILS)[]) {
    const rows = await as(person).read(
      `body, data->>'reporter' as reporter, priority from notifications where type = 'EMERGENCY_REPORTED'`,
    )
    if (rows.length > 0) alarmed.push(person)
    for (const row of rows) {
      expect(row).toEqual({ body: 'Fire at the ammonia tank', reporter: 'طارق زكي', priority: 'CRITICAL' })
    }
  }
  expect(alarmed.toSorted()).toEqual(
    ['admin', 'owner', 'reviewer', 'supervisor', 'workSupervisor'].toSorted(),
  )
  // Their phones may be dark.
  const { rows: mailed } = await database.postgres.query<{ to: string }>(
    `select message ->> 'to' as "to" from private.outbox where message ->> 'text' ~ '^Fire at the ammonia tank'`,
  )
  expect(mailed.map(({ to }) => to).toSorted()).toEqual(alarmed.map((person) => EMAILS[person]).toSorted())
})

test('an emergency is received once and closed once, with who did it', async ({ as }) => {
  const { reportId } = await as('employee').call<{ reportId: string }>(REPORT, { p_description: 'Gas leak' })
  const move = (p_status: string) => ({ p_report_id: reportId, p_status })
  await as('supervisor').call(UPDATE, move('ACKNOWLEDGED'))
  expect(await as('admin').refusal(UPDATE, move('ACKNOWLEDGED'))).toBe('THE EMERGENCY IS NOT OPEN')
  await as('admin').call(UPDATE, move('RESOLVED'))
  expect(await as('owner').refusal(UPDATE, move('RESOLVED'))).toBe('THE EMERGENCY IS NOT OPEN')
  expect(await as('owner').refusal(UPDATE, move('OPEN'))).toBe('INVALID STATUS')
  expect(await as('neighbour').refusal(UPDATE, move('RESOLVED'))).toBe(
    'EMERGENCY REPORT NOT FOUND IN THIS ORGANIZATION',
  )
  expect(
    await as('viewer').read(
      `receiver.email as received, resolver.email as resolved from safety_emergency_reports
       join users receiver on receiver.id = received_by join users resolver on resolver.id = resolved_by
       where safety_emergency_reports.id = $1`,
      [reportId],
    ),
  ).toEqual([{ received: 'supervisor@demo.example', resolved: 'admin@demo.example' }])
})

test('an emergency that somebody who works on it has closed alarms nobody any more', async ({ as }) => {
  const { reportId } = await as('viewer').call<{ reportId: string }>(REPORT, { p_description: 'Gas leak' })
  await as('viewer').call(REPORT, { p_description: 'Fire' })
  const closing = { p_report_id: reportId, p_status: 'RESOLVED' }
  expect(await as('viewer').refusal(UPDATE, closing)).toBe('VIEWERS HAVE READ-ONLY ACCESS')
  await as('workSupervisor').call(UPDATE, { ...closing, p_status: 'ACKNOWLEDGED' })
  expect(await as('owner').read(UNHEARD)).toHaveLength(2)
  await as('supervisor').call(UPDATE, closing)
  for (const person of ['owner', 'reviewer', 'workSupervisor'] as const) {
    expect(await as(person).read(UNHEARD)).toEqual([{ body: 'Fire' }])
  }
})

test('a report that is sent again is one emergency, and whoever closes it has read its last words', async ({
  as,
}) => {
  const report = { p_description: 'Gas leak', p_capture_id: 'request' }
  const answers = [await as('viewer').call(REPORT, report), await as('viewer').call(REPORT, report)]
  expect(answers[0]).toEqual(answers[1])
  expect(await as('owner').read(UNHEARD)).toHaveLength(1)
  // Another person's request has an id of its own, whatever it looks like.
  await as('employee').call(REPORT, report)
  expect(await as('owner').read(UNHEARD)).toHaveLength(2)

  const { reportId } = answers[0] as { reportId: string }
  const closing = { p_report_id: reportId, p_status: 'RESOLVED' }
  expect(await as('admin').refusal(UPDATE, { ...closing, p_last_words: 'Gas' })).toBe(
    'SOMEONE ELSE HAS JUST CHANGED THIS; READ IT AGAIN BEFORE YOU DECIDE',
  )
  await as('admin').call(UPDATE, { ...closing, p_last_words: 'Gas leak' })
})

test('people mark their own notifications read, and keep when they did', async ({ as }) => {
  await as('employee').call(REPORT, { p_description: 'Gas leak' })
  const mine = () => as('viewer').read<{ id: string; read_at: Date | null }>('id, read_at from notifications')
  const [notice] = await mine()
  const marking = { p_notification_id: notice!.id }
  expect(await as('owner').refusal('mark_notification_read', marking)).toBe('NOTIFICATION NOT FOUND')
  await as('viewer').call('mark_notification_read', marking)
  const [first] = await mine()
  await as('viewer').call('mark_notification_read', marking)
  expect(await mine()).toEqual([{ id: notice!.id, read_at: first!.read_at ?? expect.any(Date) }])
})
