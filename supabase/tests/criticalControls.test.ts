import { expect } from 'vitest'
import { test as base } from './permitWork.ts'

const SAVE = 'save_norva_site_safety_critical_control'
const VERIFY = 'verify_norva_site_safety_critical_control'
const LIST = 'list_norva_site_safety_critical_controls'

interface Control {
  id: string
  siteState: string
  version: number
  verifications: { id: string; resolved: boolean }[]
}

const RESCUE = {
  code: 'CC-90',
  titleEn: 'Rescue team ready',
  titleAr: 'فريق الإنقاذ جاهز',
  scope: 'SITE',
  permitTypes: ['LONE_WORK'],
  levelsRequired: 2,
  independent: true,
  failureResponse: 'ATTENTION',
}

const test = base.extend('control', async ({ as }) => {
  const save = (fields: object, id: string | null = null) =>
    as('admin').call<{ controlId: string }>(SAVE, { p_id: id, p_fields: fields })
  const { controlId: id } = await save(RESCUE)
  const find = async () => (await as('viewer').call<Control[]>(LIST)).find((control) => control.id === id)!
  const check = (level: number, result: string, more: object = {}) => ({
    p_control_id: id,
    p_permit_id: null,
    p_level: level,
    p_result: result,
    p_note: result === 'FAILED' ? 'The tripod is gone' : null,
    p_evidence_path: null,
    p_resolves_id: null,
    ...more,
  })
  return { id, save, find, check }
})

test('a control holds when two people have checked it, until its day is over or it changes', async ({
  as,
  control,
  setClock,
}) => {
  const { id, save, find, check } = control
  expect((await find()).siteState).toBe('NOT_VERIFIED')
  await as('employee').call(VERIFY, check(1, 'VERIFIED'))
  await as('employee').call(VERIFY, check(2, 'VERIFIED'))
  expect((await find()).siteState).toBe('NOT_VERIFIED')
  await as('supervisor').call(VERIFY, check(2, 'VERIFIED'))
  expect((await find()).siteState).toBe('VERIFIED')
  // One check more takes nothing away.
  await as('supervisor').call(VERIFY, check(1, 'VERIFIED'))
  expect((await find()).siteState).toBe('VERIFIED')

  await save(RESCUE, id)
  expect(await find()).toMatchObject({ siteState: 'VERIFIED', version: 1 })
  await save({ verificationMethod: 'Call them' }, id)
  expect(await find()).toMatchObject({ siteState: 'REQUIRES_REVALIDATION', version: 2 })

  expect(await as('employee').refusal(VERIFY, check(1, 'VERIFIED', { p_version: 1 }))).toBe(
    'SOMEONE ELSE HAS JUST CHANGED THIS; READ IT AGAIN BEFORE YOU DECIDE',
  )
  await as('employee').call(VERIFY, check(1, 'VERIFIED', { p_version: 2 }))
  await as('supervisor').call(VERIFY, check(3, 'VERIFIED'))
  expect((await find()).siteState).toBe('VERIFIED')
  await setClock(new Date(Date.now() + 25 * 60 * 60 * 1000).toISOString())
  expect((await find()).siteState).toBe('EXPIRED')
})

test('a failure stays until somebody else resolves it at its level', async ({ as, control }) => {
  const { find, check } = control
  await as('employee').call(VERIFY, check(1, 'VERIFIED'))
  const { verificationId: failure } = await as('supervisor').call<{ verificationId: string }>(
    VERIFY,
    // Whatever was asked of it when they looked.
    check(2, 'FAILED', { p_version: 7 }),
  )
  await as('admin').call(VERIFY, check(2, 'VERIFIED'))
  expect((await find()).siteState).toBe('FAILED')

  const resolving = (level: number, result = 'VERIFIED') => check(level, result, { p_resolves_id: failure })
  expect(await as('supervisor').refusal(VERIFY, resolving(2))).toBe('SOMEONE ELSE MUST RESOLVE THIS')
  expect(await as('admin').refusal(VERIFY, resolving(1))).toBe('A RESOLUTION NEEDS THE SAME LEVEL OR HIGHER')
  expect(await as('admin').refusal(VERIFY, resolving(2, 'NOT_APPLICABLE'))).toBe(
    'A RESOLUTION IS A VERIFIED RESULT',
  )
  await as('admin').call(VERIFY, resolving(2))
  expect((await find()).siteState).toBe('VERIFIED')
  expect(await as('admin').refusal(VERIFY, resolving(2))).toBe('ONLY A FAILURE OR UNKNOWN CAN BE RESOLVED')
})

test('a failed control stops the work that leans on it where its answer is to stop', async ({
  as,
  control,
  database,
  work,
}) => {
  const { id, save, check } = control
  const permit = await work.begin('LONE_WORK')
  const statuses: Record<string, string> = {}
  for (const failureResponse of ['ATTENTION', 'ESCALATE', 'SUSPEND', 'STOP_WORK']) {
    await save({ failureResponse }, id)
    await as('employee').call(VERIFY, check(1, 'FAILED'))
    statuses[failureResponse] = (await work.read(permit)).status
    await database.postgres.query(`update safety_permits set status = 'ACTIVE' where id = $1`, [permit])
  }
  expect(statuses).toEqual({
    ATTENTION: 'ACTIVE',
    ESCALATE: 'ACTIVE',
    SUSPEND: 'SUSPENDED',
    STOP_WORK: 'SUSPENDED',
  })
})

test('only somebody competent for the work passes its control, and anybody reports it failed', async ({
  as,
  control,
  database,
  setClock,
}) => {
  const { id, save, check } = control
  const [yesterday, today] = ['2031-03-09', '2031-03-10']
  setClock(`${today}T10:00:00Z`)
  await save({ requiredCompetency: 'CONFINED_SPACES' }, id)
  const refusal = 'THE VERIFIER DOES NOT HOLD THE REQUIRED COMPETENCY'
  expect(await as('employee').refusal(VERIFY, check(1, 'VERIFIED'))).toBe(refusal)
  await as('employee').call(VERIFY, check(1, 'FAILED'))

  const { rows } = await database.postgres.query<{ number: string }>(
    `select person_number as number from users where email = 'employee@demo.example'`,
  )
  const { workerId } = await as('admin').call<{ workerId: string }>('save_norva_site_safety_worker', {
    p_worker_id: null,
    p_fields: { fullName: 'Somebody else by name', workerCode: rows[0]!.number },
  })
  const credential = (expiresAt: string) => ({
    p_worker_id: workerId,
    p_fields: { kind: 'CERTIFICATE', name: 'Entry', activityKey: 'CONFINED_SPACES', expiresAt },
    p_file_path: null,
  })
  await as('admin').call('add_norva_site_safety_worker_credential', credential(yesterday))
  expect(await as('employee').refusal(VERIFY, check(1, 'VERIFIED'))).toBe(refusal)
  // Nobody becomes competent by their own word.
  await as('employee').call('add_norva_site_safety_worker_credential', credential('2031-03-11'))
  expect(await as('employee').refusal(VERIFY, check(1, 'VERIFIED'))).toBe(refusal)
  await as('admin').call('add_norva_site_safety_worker_credential', credential(today))
  await as('employee').call(VERIFY, check(1, 'VERIFIED'))
})

test('whoever works on permits only checks the controls of their own permits, and reads no other checks', async ({
  as,
  control,
  database,
  idOf,
}) => {
  const { controlId } = await control.save({
    ...RESCUE,
    code: 'CC-91',
    scope: 'PERMIT',
    permitTypes: ['GENERAL'],
  })
  const { permitId } = await as('employee').call<{ permitId: string }>('create_norva_site_safety_permit', {
    p_fields: {
      permitType: 'GENERAL',
      description: 'Paint the gate',
      validFrom: new Date().toISOString(),
      validTo: new Date(Date.now() + 3_600_000).toISOString(),
    },
  })
  const failed = control.check(4, 'FAILED', { p_control_id: controlId, p_permit_id: permitId })
  const checksReadBy = async (person: 'viewer' | 'workSupervisor') => {
    const controls = await as(person).call<Control[]>(LIST)
    return controls.find(({ id }) => id === controlId)!.verifications.length
  }
  expect(await as('workSupervisor').refusal(VERIFY, failed)).toBe(
    'THIS CONTROL IS VERIFIED FOR A PERMIT OF ITS TYPES',
  )
  await as('supervisor').call(VERIFY, failed)
  expect([await checksReadBy('viewer'), await checksReadBy('workSupervisor')]).toEqual([1, 0])

  await database.postgres.query('update safety_permits set current_assignee = $1 where id = $2', [
    await idOf('workSupervisor'),
    permitId,
  ])
  await as('workSupervisor').call(VERIFY, failed)
  expect(await checksReadBy('workSupervisor')).toBe(2)
})
