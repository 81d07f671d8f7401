import { describe, expect } from 'vitest'
import { test as base } from './demonstration.ts'
import { DRAFT } from './draftReference.ts'

const CREATE = 'create_norva_site_safety_reference'
const SUBMIT = 'submit_norva_site_safety_reference_for_review'
const REVIEW = 'review_norva_site_safety_reference'
const SUPERSEDE = 'supersede_norva_site_safety_reference'
const RECORD_FILE = 'record_norva_site_safety_reference_source_file'
const START = 'start_norva_site_safety_reference_extraction'
const SAVE = 'save_norva_site_safety_reference_extraction'

const approval = (id: string) => ({ p_reference_id: id, p_decision: 'APPROVED', p_rejection_reason: null })

const test = base
  .extend('create', ({ as }) => async () => {
    const { referenceId } = await as('owner').call<{ referenceId: string }>(CREATE, DRAFT)
    return referenceId
  })
  .extend('approve', ({ as, create }) => async () => {
    const id = await create()
    await as('owner').call(SUBMIT, { p_reference_id: id })
    await as('owner').call(REVIEW, approval(id))
    return id
  })
  .extend('global', async ({ as }) => {
    const [reference] = await as('owner').read<{ id: string }>(
      `id from safety_requirements where organization_id is null limit 1`,
    )
    return reference!.id
  })

test('a reference is reviewed once, with a line for each step', async ({ as, create }) => {
  const id = await create()
  await as('viewer').call(SUBMIT, { p_reference_id: id })
  expect(await as('viewer').refusal(SUBMIT, { p_reference_id: id })).toBe(
    'ONLY A DRAFT REFERENCE CAN BE SUBMITTED FOR REVIEW (current status: UNDER_REVIEW)',
  )
  const rejection = { p_reference_id: id, p_decision: 'REJECTED', p_rejection_reason: ' Too vague' }
  expect(await as('admin').refusal(REVIEW, rejection)).toBe('ONLY THE OWNER MAY REVIEW A REFERENCE')
  expect(await as('owner').refusal(REVIEW, { ...rejection, p_rejection_reason: ' \n' })).toBe(
    'A REJECTION REASON IS REQUIRED',
  )
  expect(await as('owner').call(REVIEW, rejection)).toEqual({ success: true, newStatus: 'REJECTED' })
  expect(await as('owner').refusal(REVIEW, approval(id))).toBe(
    'ONLY A REFERENCE UNDER REVIEW CAN BE DECIDED (current status: REJECTED)',
  )
  const trail = await as('viewer').read(
    `action, full_name, before_state ->> 'status' as before, after_state ->> 'status' as after
     from safety_reference_audit_log join users on users.id = actor_user_id
     where reference_id = $1 order by safety_reference_audit_log.created_at`,
    [id],
  )
  expect(trail).toEqual([
    { action: 'CREATED', full_name: 'Hala Mansour', before: null, after: 'DRAFT' },
    { action: 'SUBMITTED_FOR_REVIEW', full_name: 'طارق زكي', before: 'DRAFT', after: 'UNDER_REVIEW' },
    { action: 'REJECTED', full_name: 'Hala Mansour', before: 'UNDER_REVIEW', after: 'REJECTED' },
  ])
})

test.for<[change: Partial<Record<keyof typeof DRAFT, unknown>>, refusal: string]>([
  [{ p_organization_scoped: false }, 'GLOBAL REFERENCES CAN ONLY BE ADDED BY NORVA'],
  [{ p_reference_type: 'RUMOUR' }, 'INVALID REFERENCE TYPE'],
  [{ p_reference_type: null }, 'INVALID REFERENCE TYPE'],
  [{ p_binding_level: 'MAYBE' }, 'INVALID BINDING LEVEL'],
  [{ p_title: '  ' }, 'TITLE IS REQUIRED'],
  [{ p_issuing_organization: null }, 'AUTHORITY IS REQUIRED'],
  [{ p_country_code: 'XX' }, 'UNKNOWN COUNTRY CODE: XX'],
])('a reference with %o is refused', async ([change, refusal], { as }) => {
  expect(await as('owner').refusal(CREATE, { ...DRAFT, ...change })).toBe(refusal)
})

test('references are made by the owner only', async ({ as }) => {
  expect(await as('admin').refusal(CREATE, DRAFT)).toBe('NOT AUTHORIZED')
})

const replacing = (older: string, newer: string) => ({
  p_old_reference_id: older,
  p_new_reference_id: newer,
  p_reason: 'New edition',
})

describe('a newer reference takes the place of an older one', () => {
  test('once, and both say so', async ({ as, approve }) => {
    const [older, newer] = [await approve(), await approve()]
    await as('owner').call(SUPERSEDE, replacing(older, newer))
    expect(
      await as('viewer').read(
        'id, status, supersedes_id, superseded_by_id from safety_requirements where id in ($1, $2) order by status',
        [older, newer],
      ),
    ).toEqual([
      { id: newer, status: 'APPROVED_ACTIVE', supersedes_id: older, superseded_by_id: null },
      { id: older, status: 'SUPERSEDED', supersedes_id: null, superseded_by_id: newer },
    ])
    expect(await as('owner').refusal(SUPERSEDE, replacing(older, newer))).toBe(
      'THIS REFERENCE HAS ALREADY BEEN SUPERSEDED',
    )
    expect(await as('owner').refusal(SUPERSEDE, replacing(newer, older))).toBe(
      'THE REPLACING REFERENCE MUST ITSELF BE APPROVED_ACTIVE (current status: SUPERSEDED)',
    )
  })

  test('when both are approved, ours to change, and two', async ({ as, approve, create, global }) => {
    const [approved, draft, unknown] = [await approve(), await create(), crypto.randomUUID()]
    const refusal = (older: string, newer: string) => as('owner').refusal(SUPERSEDE, replacing(older, newer))
    expect(await refusal(approved, approved)).toBe('A REFERENCE CANNOT SUPERSEDE ITSELF')
    expect(await refusal(draft, approved)).toBe(
      'ONLY AN APPROVED_ACTIVE REFERENCE CAN BE SUPERSEDED (current status: DRAFT)',
    )
    expect(await refusal(approved, draft)).toBe(
      'THE REPLACING REFERENCE MUST ITSELF BE APPROVED_ACTIVE (current status: DRAFT)',
    )
    expect(await refusal(unknown, approved)).toBe('OLD REFERENCE NOT FOUND')
    expect(await refusal(approved, unknown)).toBe('NEW REFERENCE NOT FOUND')
    expect(await refusal(global, approved)).toBe('GLOBAL REFERENCES CAN ONLY BE CHANGED BY NORVA')
    expect(await as('admin').refusal(SUPERSEDE, replacing(approved, global))).toBe(
      'ONLY THE OWNER MAY SUPERSEDE A REFERENCE',
    )
    expect(await as('neighbour').refusal(SUPERSEDE, replacing(approved, global))).toBe(
      'OLD REFERENCE NOT FOUND IN THIS ORGANIZATION',
    )
  })

  test('also a global one, which stays as it is', async ({ as, approve, global }) => {
    const ours = await approve()
    const read = () => as('owner').read('* from safety_requirements where id = $1', [global])
    const before = await read()
    await as('owner').call(SUPERSEDE, replacing(ours, global))
    expect(await read()).toEqual(before)
  })
})

test('global references are read by every member and changed by nobody', async ({ as, global }) => {
  expect(await as('neighbour').read('id from safety_requirements where id = $1', [global])).toHaveLength(1)
  for (const [name, args] of [
    [SUBMIT, { p_reference_id: global }],
    [REVIEW, approval(global)],
    [RECORD_FILE, { ...FILE, p_reference_id: global, p_storage_path: `global/${global}/law.pdf` }],
  ] as const) {
    expect(await as('owner').refusal(name, args)).toBe('GLOBAL REFERENCES CAN ONLY BE CHANGED BY NORVA')
  }
})

const FILE = {
  p_file_type: 'application/pdf',
  p_file_size: 1536,
  p_checksum_sha256: null,
  p_source_url: null,
}

test("a source file lies in its reference's own folder, and is read by one person at a time", async ({
  as,
  create,
  database,
}) => {
  const id = await create()
  const [me] = await as('owner').read<{ id: string }>('id from organizations')
  const file = { ...FILE, p_reference_id: id, p_storage_path: `${me!.id}/${id}/policy.pdf` }
  expect(
    await as('owner').refusal(RECORD_FILE, { ...file, p_storage_path: `${me!.id}/${id}/../x/policy.pdf` }),
  ).toBe('FILE PATH IS NOT IN YOUR FOLDER')
  await as('owner').call(RECORD_FILE, file)
  await as('owner').call(RECORD_FILE, file)
  const files = await as('viewer').read<{ id: string }>(
    'id from safety_reference_source_files where reference_id = $1',
    [id],
  )
  expect(files).toHaveLength(1)

  const source = { p_source_file_id: files[0]!.id }
  expect(await as('neighbour').refusal(START, source)).toBe('SOURCE FILE NOT FOUND')
  const save = (...values: unknown[]) =>
    database.postgres.query(`select ${SAVE}($1, $2, $3, $4, $5, null)`, [files[0]!.id, ...values])
  const begun = { path: file.p_storage_path, attempt: 1, page: 0, letters: 0 }
  expect(await as('viewer').call(START, source)).toEqual(begun)
  expect(await as('employee').call(START, source)).toEqual({ status: 'PROCESSING' })
  await database.postgres.exec(
    `update safety_reference_source_files set extraction_started_at = now() - interval '3 minutes'`,
  )
  expect(await as('employee').call(START, source)).toEqual({ ...begun, attempt: 2 })
  await save(0, 'NOT_ATTEMPTED', 90, 'Full body')
  await save(0, 'NOT_ATTEMPTED', 90, 'Full body')
  expect(await as('viewer').call(START, source)).toEqual({ ...begun, page: 90, letters: 9 })
  await save(90, 'SUCCEEDED', null, 'harness')
  expect(
    await as('viewer').read('extracted_text from safety_reference_source_files where id = $1', [
      files[0]!.id,
    ]),
  ).toEqual([{ extracted_text: 'Full body\nharness' }])
  expect(await as('viewer').call(START, source)).toEqual({ status: 'SUCCEEDED' })
  expect(
    await as('viewer').read('action from safety_reference_audit_log where reference_id = $1 order by id', [
      id,
    ]),
  ).toEqual([{ action: 'CREATED' }, { action: 'UPLOADED' }, { action: 'EXTRACTED' }])
})

test('the owner names official sources, for the own organisation', async ({ as }) => {
  const create = 'create_norva_site_safety_country_source'
  const source = {
    p_country_code: null,
    p_authority: 'ILO',
    p_source_name: 'Codes of practice',
    p_source_url: 'https://ilo.example',
    p_source_type: 'OTHER',
    p_jurisdiction: null,
    p_notes: null,
  }
  expect(await as('admin').refusal(create, source)).toBe('ONLY THE OWNER MAY ADD A COUNTRY SOURCE')
  expect(await as('owner').refusal(create, { ...source, p_source_url: ' ' })).toBe('SOURCE URL IS REQUIRED')
  expect(await as('owner').refusal(create, { ...source, p_source_type: null })).toBe('INVALID SOURCE TYPE')
  const count = async (position: 'viewer' | 'neighbour') =>
    (await as(position).read('id from safety_country_source_registry')).length
  const before = [await count('viewer'), await count('neighbour')]
  await as('owner').call(create, source)
  expect([await count('viewer'), await count('neighbour')]).toEqual([before[0]! + 1, before[1]])
})
