import { expect } from 'vitest'
import { test as base } from './demonstration.ts'

const LIST = 'list_norva_site_safety_compliance'
const SAVE = 'save_norva_site_safety_compliance_record'
const DECIDE = 'decide_norva_site_safety_compliance_exception'
const SEED = 'seed_norva_site_safety_nis2_register'

type Row = Record<string, string> & { id: string }
type Snapshot = Record<'controls' | 'incidents' | 'vulnerabilities' | 'suppliers' | 'exceptions', Row[]> & {
  assessment: Row
}

const WEAKNESS = { asset: 'Gateway', title: 'Old firmware', severity: 'HIGH', status: 'IDENTIFIED' }
const INCIDENT = { title: 'Stolen laptop', detectedAt: '2031-01-10T08:00:00Z', stage: 'DETECTED' }
const EXCEPTION = { requirement: 'MFA on the kiosk', reason: 'No keyboard', expiresOn: '2031-06-30' }
const CONTROL = { regulation: 'NIS2', requirementSummary: 'Backups' }

const test = base.extend('register', async ({ as, database, setClock }) => {
  setClock('2031-01-12T09:00:00Z')
  const save = async (kind: string, fields: object, id: string | null = null) =>
    (await as('admin').call<{ id: string }>(SAVE, { p_kind: kind, p_id: id, p_fields: fields })).id
  const refusal = (kind: string, fields: object, id: string | null = null) =>
    as('admin').refusal(SAVE, { p_kind: kind, p_id: id, p_fields: fields })
  const snapshot = () => as('owner').call<Snapshot>(LIST)
  const attach = async (id: string) =>
    database.postgres.query(
      `insert into safety_evidence (organization_id, entity_type, entity_id, file_url, file_kind, title, captured_by)
       select organization_id, 'COMPLIANCE', id, 'https://files.example/' || id, 'LINK', 'Assessment', created_by
       from compliance_records where id = $1`,
      [id],
    )
  const decide = (id: string, p_decision: string) =>
    as('owner').call(DECIDE, { p_id: id, p_decision, p_note: 'Seen' })
  return { save, refusal, snapshot, attach, decide }
})

test('whether NIS2 applies is decided with a reviewer, a reason and the assessment at hand', async ({
  register,
}) => {
  const decision = { status: 'APPLICABLE' }
  const id = await register.save('ASSESSMENT', { status: 'ASSESSED', earlyWarningHours: '24', details: {} })
  expect(await register.refusal('ASSESSMENT', decision)).toBe('NAME THE LEGAL REVIEWER AND GIVE THE REASON')
  const reasoned = { ...decision, reviewerName: 'Dr. Amal', decisionNote: 'Energy sector' }
  expect(await register.refusal('ASSESSMENT', reasoned)).toBe(
    'ATTACH THE LEGAL ASSESSMENT BEFORE RECORDING THIS DECISION',
  )
  await register.attach(id)
  expect(await register.save('ASSESSMENT', reasoned)).toBe(id)
  const { assessment } = await register.snapshot()
  expect(assessment).toMatchObject({ ...reasoned, earlyWarningHours: 24, evidence: 1 })
  expect(assessment.decidedByName).toBeTruthy()
})

test('an incident has to be reported in the organisation’s own periods, once it is reportable', async ({
  register,
}) => {
  await register.save('ASSESSMENT', { earlyWarningHours: 24, notificationHours: 72, finalReportDays: 30 })
  const id = await register.save('INCIDENT', INCIDENT)
  const find = async () => (await register.snapshot()).incidents.find((incident) => incident.id === id)!
  expect(await find()).toMatchObject({
    earlyWarningDueAt: null,
    notificationDueAt: null,
    finalReportDueAt: null,
  })
  expect(await register.refusal('INCIDENT', { stage: 'EARLY_WARNING_SENT' }, id)).toBe(
    'RECORD THE REGULATORY DECISION (REPORTABLE) FIRST',
  )
  await register.save('INCIDENT', { reportability: 'REPORTABLE', stage: 'NOTIFIED' }, id)
  const { earlyWarningDueAt, notificationDueAt, finalReportDueAt, ...sent } = await find()
  const times = [earlyWarningDueAt, notificationDueAt, finalReportDueAt].map((at) =>
    new Date(at!).toISOString(),
  )
  expect(times).toEqual(['2031-01-11T08:00:00.000Z', '2031-01-13T08:00:00.000Z', '2031-02-09T08:00:00.000Z'])
  expect(new Date(sent.notificationSentAt!).toISOString()).toBe('2031-01-12T09:00:00.000Z')
  // It warned as well, so that no warning stays due for ever.
  expect(sent).toMatchObject({ earlyWarningSentAt: sent.notificationSentAt, finalReportSentAt: null })
  expect(await register.refusal('INCIDENT', { stage: 'CLOSED' }, id)).toBe(
    'RECORD THE LESSONS LEARNED BEFORE CLOSING',
  )
  const close = { stage: 'CLOSED', lessonsLearned: 'Lock the cabinet' }
  expect(await register.refusal('INCIDENT', close, id)).toBe(
    'SEND THE FINAL REPORT BEFORE CLOSING A REPORTABLE INCIDENT',
  )
  await register.save('INCIDENT', { stage: 'FINAL_REPORTED' }, id)
  await register.save('INCIDENT', close, id)
})

test('an exception is the owner’s to approve, and ends by itself', async ({
  as,
  idOf,
  register,
  setClock,
}) => {
  const id = await register.save('EXCEPTION', EXCEPTION)
  const approve = { p_id: id, p_decision: 'APPROVE', p_note: 'Fine' }
  expect(await as('admin').refusal(DECIDE, approve)).toBe('ONLY THE OWNER MAY DECIDE AN EXCEPTION')
  expect(await as('owner').refusal(DECIDE, approve)).toMatch(/^AN EXCEPTION NEEDS AN OWNER/)
  expect(await as('owner').refusal(DECIDE, { ...approve, p_decision: 'CLOSE' })).toBe(
    'ONLY AN APPROVED EXCEPTION CAN BE CLOSED',
  )
  setClock('2031-01-12T10:00:00Z')
  const read = (await register.snapshot()).exceptions.find((one) => one.id === id)!
  await register.save('EXCEPTION', { ownerUserId: await idOf('admin'), compensatingControl: 'Guard' }, id)
  expect(await as('owner').refusal(DECIDE, { ...approve, p_seen: read.seen })).toMatch(
    /^SOMEONE ELSE HAS JUST CHANGED THIS/,
  )
  const relying = { ...CONTROL, status: 'EXCEPTION_APPROVED', exceptionId: id }
  expect(await register.refusal('CONTROL', relying)).toBe('LINK AN APPROVED, UNEXPIRED EXCEPTION')
  await register.decide(id, 'APPROVE')
  await register.save('CONTROL', relying)
  expect(await as('owner').refusal(DECIDE, approve)).toBe('THIS EXCEPTION HAS ALREADY BEEN DECIDED')
  expect(await register.refusal('EXCEPTION', { scope: 'All' }, id)).toBe(
    'A DECIDED EXCEPTION CANNOT BE EDITED; RAISE A NEW ONE',
  )
  setClock('2031-07-01T09:00:00Z')
  expect((await register.snapshot()).exceptions.find((one) => one.id === id)!.status).toBe('REQUIRES_REVIEW')
  expect(await register.refusal('CONTROL', relying)).toBe('LINK AN APPROVED, UNEXPIRED EXCEPTION')
  await register.decide(id, 'CLOSE')
})

test('a grave vulnerability closes only after its fix was verified', async ({ register }) => {
  const id = await register.save('VULNERABILITY', WEAKNESS)
  const close = (more = {}) => register.refusal('VULNERABILITY', { status: 'CLOSED', ...more }, id)
  expect(await close({ severity: 'LOW' })).toMatch(/^VERIFY THE FIX/)
  expect(await register.refusal('VULNERABILITY', { status: 'VERIFIED' }, id)).toBe(
    'RECORD HOW THE FIX WAS VERIFIED',
  )
  await register.save('VULNERABILITY', { status: 'VERIFIED', verificationNote: 'Scanned again' }, id)
  await register.save('VULNERABILITY', { status: 'CLOSED' }, id)
  expect(await close()).toBe('THIS VULNERABILITY IS CLOSED')
})

test('what is missing is refused, evidence stays, and NIS2 is added once', async ({
  as,
  database,
  register,
}) => {
  const cases: [string, object, string][] = [
    ['CONTROL', { ...CONTROL, regulation: ' ' }, 'THE FIELD REGULATION IS REQUIRED'],
    [
      'CONTROL',
      { ...CONTROL, status: 'EVIDENCE_VERIFIED' },
      'ATTACH THE EVIDENCE BEFORE MARKING IT VERIFIED',
    ],
    ['EXCEPTION', { ...EXCEPTION, expiresOn: '' }, 'AN EXCEPTION NEEDS AN EXPIRY DATE'],
    ['INCIDENT', { ...INCIDENT, detectedAt: null }, 'THE FIELD DETECTED AT IS REQUIRED'],
    ['ROCKET', {}, 'INVALID RECORD TYPE'],
  ]
  for (const [kind, fields, sentence] of cases) expect(await register.refusal(kind, fields)).toBe(sentence)
  expect(await as('employee').refusal(LIST, {})).toBe('ONLY THE OWNER OR AN ADMIN MAY DO THIS')

  const control = await register.save('CONTROL', CONTROL)
  await register.attach(control)
  const files = { p_entity_type: 'COMPLIANCE', p_entity_id: control }
  expect(await as('owner').call('list_norva_site_safety_attachments', files)).toMatchObject([
    { removable: false },
  ])
  const { rows } = await database.postgres.query<{ id: string }>(
    `select id from safety_evidence where entity_type = 'COMPLIANCE' limit 1`,
  )
  expect(
    await as('owner').refusal('delete_norva_site_safety_attachment', { p_evidence_id: rows[0]!.id }),
  ).toBe('COMPLIANCE EVIDENCE CANNOT BE REMOVED')
  await register.save('CONTROL', { status: 'EVIDENCE_VERIFIED' }, control)
  const verifier = async () =>
    (await register.snapshot()).controls.find(({ id }) => id === control)!.verifiedByName
  expect(await verifier()).toBeTruthy()
  await register.save('CONTROL', { status: 'APPLICABLE' }, control)
  expect(await verifier()).toBeNull()

  await as('admin').call(SEED, {})
  const { controls } = await register.snapshot()
  expect(controls.filter(({ evidence }) => evidence)).toMatchObject([{ id: control }])
  await as('admin').call(SEED, {})
  expect((await register.snapshot()).controls).toHaveLength(controls.length)
})
