import { describe, expect } from 'vitest'
import { type AccountHolder, EMAILS } from './accounts.ts'
import { test as withRecords } from './authored.ts'
import { type Position, test } from './demonstration.ts'
import { deviceOf, signIn } from './signedInDevice.ts'

const PICTURE = new Blob([new Uint8Array(8)], { type: 'image/png' })

const DELTA = `(select id from contractors where name = 'Delta Scaffolding')`

test.for<[Position, person: AccountHolder, name: string, args: object, sentence: string]>([
  ['admin', 'viewer', 'role', { p_role_key: 'admin' }, 'ONLY THE OWNER CAN CHANGE ROLES'],
  ['owner', 'owner', 'role', { p_role_key: 'viewer' }, 'THE OWNER ROLE CANNOT BE CHANGED HERE'],
  ['owner', 'viewer', 'role', { p_role_key: 'owner' }, 'INVALID ROLE'],
  ['owner', 'viewer', 'role', { p_role_key: 'admin' }, 'THIS JOB FUNCTION DOES NOT ALLOW THE ROLE admin'],
  ['neighbour', 'viewer', 'role', { p_role_key: 'viewer' }, 'USER NOT FOUND IN THIS ORGANIZATION'],
  [
    'admin',
    'viewer',
    'job_function',
    { p_job_function: 'CONSULTANT' },
    'ONLY THE OWNER CAN SET JOB FUNCTIONS',
  ],
  [
    'owner',
    'owner',
    'job_function',
    { p_job_function: 'SAFETY_MANAGER' },
    "THE OWNER'S JOB FUNCTION CANNOT BE CHANGED HERE",
  ],
  ['owner', 'viewer', 'job_function', { p_job_function: 'PILOT' }, 'UNKNOWN JOB FUNCTION'],
  [
    'owner',
    'viewer',
    'job_function',
    { p_job_function: 'SAFETY_MANAGER' },
    'THIS JOB FUNCTION DOES NOT ALLOW THE ROLE viewer',
  ],
  [
    'owner',
    'viewer',
    'job_function',
    { p_job_function: 'CONSULTANT', p_contractor_id: DELTA },
    'ONLY CONTRACTOR JOB FUNCTIONS ARE LINKED TO A CONTRACTOR',
  ],
  [
    'owner',
    'workSupervisor',
    'job_function',
    { p_job_function: 'CONTRACTOR_REQUESTER' },
    'CHOOSE THE CONTRACTOR THIS PERSON WORKS FOR',
  ],
  [
    'neighbour',
    'workSupervisor',
    'job_function',
    { p_job_function: 'CONTRACTOR_REQUESTER', p_contractor_id: DELTA },
    'CONTRACTOR NOT FOUND IN THIS ORGANIZATION',
  ],
  [
    'admin',
    'viewer',
    'status',
    { p_status: 'suspended', p_reason: 'x' },
    'ONLY THE OWNER CAN DEACTIVATE OR REACTIVATE PEOPLE',
  ],
  ['owner', 'owner', 'status', { p_status: 'suspended', p_reason: 'x' }, 'THE OWNER CANNOT BE DEACTIVATED'],
  ['owner', 'viewer', 'status', { p_status: 'suspended', p_reason: ' ' }, 'A REASON IS REQUIRED'],
  ['owner', 'viewer', 'status', { p_status: 'invited', p_reason: 'x' }, 'INVALID STATUS'],
])(
  '%s changing the %s’s %s with %o: %s',
  async ([position, person, what, args, sentence], { as, database, idOf }) => {
    const { rows } = await database.postgres.query<{ id: string }>(`select ${DELTA} as id`)
    const given = {
      p_user_id: await idOf(person),
      ...(what === 'job_function' && { p_contractor_id: null }),
      ...args,
      ...('p_contractor_id' in args && { p_contractor_id: rows[0]!.id }),
    }
    expect(await as(position).refusal(`set_norva_site_safety_user_${what}`, given)).toBe(sentence)
  },
)

test('whoever is invited gets the next number, and a role and a job function that fit together', async ({
  as,
  database,
}) => {
  const owner = as('owner')
  const invited = { p_email: 'new@site.example', p_full_name: 'New', p_role_key: 'viewer' }
  const { userId } = await owner.call<{ userId: string }>('invite_norva_site_safety_user', invited)
  await owner.call('set_norva_site_safety_user_role', { p_user_id: userId, p_role_key: 'work_supervisor' })
  const { rows } = await database.postgres.query<{ id: string }>(`select ${DELTA} as id`)
  await owner.call('set_norva_site_safety_user_job_function', {
    p_user_id: userId,
    p_job_function: 'CONTRACTOR_REQUESTER',
    p_contractor_id: rows[0]!.id,
  })
  const people = await as('viewer').call<object[]>('list_norva_site_safety_people_identity')
  expect(people.at(-1)).toEqual({
    userId,
    personNumber: `P-${String(people.length).padStart(4, '0')}`,
    jobFunction: 'CONTRACTOR_REQUESTER',
    contractorId: rows[0]!.id,
    contractorName: 'Delta Scaffolding',
    signatureStatus: 'NONE',
    signatureVersion: null,
  })
})

describe('a signature', () => {
  const register = 'register_norva_site_safety_signature'

  test('replaces the one before, for everyone who signs in', async ({ server, signaturesOf }) => {
    for (const position of ['viewer', 'workSupervisor'] as const) {
      const device = await deviceOf(server, position)
      const path = `${await signaturesOf(position)}/${crypto.randomUUID()}.png`
      const stored = await device.storage.from('task-evidence').upload(path, PICTURE)
      expect(stored.error).toBeNull()
      expect((await device.rpc(register, { p_path: path, p_confirmed: true })).error).toBeNull()
      const { data } = await device.rpc('get_my_norva_site_safety_identity')
      expect(data.signature).toEqual({ version: 2 })
    }
  })

  test('is the signer’s own, confirmed, and a picture', async ({ as, database, signaturesOf }) => {
    const own = await signaturesOf('viewer')
    const other = await signaturesOf('owner')
    await database.postgres.query(
      `insert into storage.objects (bucket_id, name, metadata) values
       ('task-evidence', $1 || '/a.png', '{"mimetype": "image/png"}'),
       ('task-evidence', $1 || '/a.pdf', '{"mimetype": "application/pdf"}'),
       ('task-evidence', $2 || '/a.png', '{"mimetype": "image/png"}')`,
      [own, other],
    )
    const refusal = (path: string, isConfirmed: boolean | null = true) =>
      as('viewer').refusal(register, { p_path: path, p_confirmed: isConfirmed })
    expect(await refusal(`${own}/a.png`, null)).toBe('CONFIRM THAT THIS IS YOUR SIGNATURE')
    expect(await refusal(`${own}/a.pdf`)).toBe('INVALID FILE KIND')
    for (const path of [`${other}/a.png`, `${own}/missing.png`, '']) {
      expect(await refusal(path)).toBe('FILE PATH IS NOT IN YOUR FOLDER')
    }
  })
})

test('whoever is deactivated is out at once, on every device, and can be let in again', async ({
  server,
  database,
  idOf,
  signaturesOf,
}) => {
  const enter = () => signIn(server, EMAILS.employee)
  const owner = await deviceOf(server, 'owner')
  const devices = [(await enter()).device, (await enter()).device]
  const p_user_id = await idOf('employee')
  const setStatus = (p_status: string, p_reason: string) =>
    owner.rpc('set_norva_site_safety_user_status', { p_user_id, p_status, p_reason })
  const signature = async () => {
    const { data } = await owner.rpc('list_norva_site_safety_people_identity')
    return data.find(({ userId }: { userId: string }) => userId === p_user_id).signatureStatus
  }

  // Two crews work on permits that this person holds.
  const stillHeld = { pendingApprovals: 0, permitResponsibilities: 2 }
  const left = await setStatus('suspended', 'Left the company')
  expect(left.data).toEqual({ sessionsRevoked: 2, ...stillHeld })
  expect((await setStatus('suspended', 'Left the company')).data).toEqual({
    sessionsRevoked: 0,
    ...stillHeld,
  })
  expect(await signature()).toBe('SUSPENDED')
  const { data: told } = await owner
    .from('notifications')
    .select('data')
    .eq('type', 'PERSON_DEACTIVATED_HANDOFF')
  expect(told).toEqual([
    {
      data: {
        subject: 'سارة فؤاد',
        approvals: 0,
        permits: expect.stringMatching(/^PTW-\d+, PTW-\d+$/),
        // It still tells people to call her.
        reason: 'EMERGENCY_PLAN · وحدة الأمونيا: تسرب غاز',
      },
    },
  ])

  const path = `${await signaturesOf('employee')}/a.png`
  for (const device of devices) {
    expect((await device.from('users').select('id')).data).toEqual([])
    expect((await device.rpc('get_my_norva_site_safety_identity')).error?.message).toMatch(
      /NOT AUTHENTICATED/,
    )
    expect((await device.storage.from('task-evidence').upload(path, PICTURE)).error).not.toBeNull()
    expect((await device.auth.refreshSession()).error).not.toBeNull()
  }
  expect((await enter()).error?.code).toBe('user_banned')

  expect((await setStatus('active', '')).error).toBeNull()
  expect(await signature()).toBe('ACTIVE')
  expect((await enter()).error).toBeNull()
  const { rows } = await database.postgres.query('select status, reason from user_status_changes order by id')
  expect(rows).toEqual([
    { status: 'suspended', reason: 'Left the company' },
    { status: 'active', reason: null },
  ])
})

test('whoever never accepted the invitation is invited again, not let in', async ({ as }) => {
  const [invited] = await as('owner').read<{ id: string }>(
    `id from users where email = 'nadia@delta.example'`,
  )
  const p_user_id = invited!.id
  for (const [p_status, expected] of [
    ['suspended', 'suspended'],
    ['active', 'invited'],
  ]) {
    await as('owner').call('set_norva_site_safety_user_status', {
      p_user_id,
      p_status,
      p_reason: 'Another firm',
    })
    expect(await as('owner').read('status from users where id = $1', [p_user_id])).toEqual([
      { status: expected },
    ])
  }
})

withRecords(
  'what waits for a leaver is counted and handed on, to the owner what the successor wrote',
  async ({ as, database, idOf, write }) => {
    await database.postgres.exec(
      `update safety_method_statements set status = 'DRAFT' where status = 'UNDER_REVIEW'`,
    )
    const waiting = { status: 'UNDER_REVIEW', final_approver_id: await idOf('reviewer') }
    const sent = await write('METHOD_STATEMENT', 'employee', waiting)
    const own = await write('RISK_ASSESSMENT', 'admin', waiting)
    await write('RISK_ASSESSMENT', 'employee', { ...waiting, status: 'APPROVED' })
    const leaver = { p_user_id: await idOf('reviewer'), p_status: 'suspended', p_reason: 'Contract ended' }
    const left = await as('owner').call('set_norva_site_safety_user_status', leaver)
    expect(left).toMatchObject({ pendingApprovals: 2 })

    const reassign = 'reassign_norva_site_safety_final_approvals'
    const to = async (successor: 'admin' | 'viewer' | 'reviewer') => ({
      p_from_user: leaver.p_user_id,
      p_to_user: await idOf(successor),
    })
    expect(await as('admin').refusal(reassign, await to('admin'))).toBe(
      'ONLY THE OWNER CAN REASSIGN APPROVALS',
    )
    for (const unfit of ['viewer', 'reviewer'] as const) {
      expect(await as('owner').refusal(reassign, await to(unfit))).toMatch(/^THE FINAL APPROVER MUST BE/)
    }
    await as('owner').call(reassign, await to('admin'))
    for (const [approver, id] of [
      ['admin', sent],
      ['owner', own],
    ] as const) {
      expect(
        await as(approver).read(
          `related_entity_id as id from notifications
           where type = 'FINAL_APPROVAL_REQUESTED' and related_entity_id = any ($1)`,
          [[sent, own]],
        ),
      ).toEqual([{ id }])
    }
    expect(await as('owner').call('set_norva_site_safety_user_status', leaver)).toMatchObject({
      pendingApprovals: 0,
    })
  },
)
