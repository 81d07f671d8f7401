import { expect, onTestFinished } from 'vitest'
import { connectProvider, openAiProvider, says } from './aiProvider.ts'
import { test } from './demonstration.ts'
import { deviceOf, invoke, invokeAs } from './signedInDevice.ts'

const VERIFY = 'verify-contractor-document'
const LIST = 'list_norva_site_safety_document_extractions'
const REVIEW = 'review_norva_site_safety_document_extraction'

interface Check {
  id: string
  status: string
}

test('a document is read, compared with the register and decided once, by the owner or an admin', async ({
  as,
  database,
  server,
}) => {
  const { rows } = await database.postgres.query<{ id: string; folder: string }>(
    `select id, organization_id || '/CONTRACTOR/' || id as folder from contractors where name = 'Delta Scaffolding'`,
  )
  const { id: contractor, folder } = rows[0]!
  const admin = await deviceOf(server, 'admin')
  const path = `${folder}/insurance.pdf`
  const file = new Blob(['%PDF-1.4'], { type: 'application/pdf' })
  expect((await admin.storage.from('task-evidence').upload(path, file)).error).toBeNull()
  const { documentId } = await as('admin').call<{ documentId: string }>(
    'add_norva_site_safety_contractor_document',
    {
      p_contractor_id: contractor,
      p_fields: {
        kind: 'INSURANCE',
        name: 'Site insurance',
        referenceNumber: 'A-1',
        expiresAt: '2099-12-31',
      },
      p_file_path: path,
    },
  )
  const read = {
    holderName: 'Delta Scaffolding LLC',
    referenceNumber: 'A 1',
    issueDate: null,
    expiryDate: '31/12/2098',
  }
  const provider = await openAiProvider(() => says(JSON.stringify(read)))
  onTestFinished(provider.close)

  await connectProvider(as('owner'))
  expect(await invoke(admin, VERIFY, { documentId })).toMatchObject({
    error: { code: 'AI_CANNOT_READ_FILE' },
  })
  await connectProvider(as('owner'), 'OPENAI')
  expect(await invokeAs(server, 'supervisor', VERIFY, { documentId })).toMatchObject({
    error: { message: 'ONLY THE OWNER OR AN ADMIN MAY DECIDE ON A DOCUMENT CHECK' },
  })
  expect(provider.requests).toHaveLength(0)
  expect(await invoke(admin, VERIFY, { documentId })).toMatchObject({ success: true })

  const listed = () => as('viewer').call<Check[]>(LIST, { p_contractor_id: contractor })
  const [check] = await listed()
  expect(check).toMatchObject({
    status: 'PENDING_REVIEW',
    documentName: 'Site insurance',
    extracted: { holderName: 'Delta Scaffolding LLC', expiryDate: '2098-12-31' },
    findings: [{ rule: 'EXPIRY_MISMATCH', document: '2098-12-31', registered: '2099-12-31' }],
  })
  const waiting = async () => {
    const { queue } = await as('admin').call<{ queue: { documentChecks: number } }>(
      'get_norva_site_safety_dashboard_sections',
    )
    return queue.documentChecks
  }
  const before = await waiting()
  const decide = { p_id: check!.id, p_decision: 'DISCREPANCY', p_note: 'Ask for the renewal' }
  expect(await as('supervisor').refusal(REVIEW, decide)).toMatch(/^ONLY THE OWNER OR AN ADMIN/)
  expect(await as('admin').refusal(REVIEW, { ...decide, p_note: ' ' })).toBe('A NOTE IS REQUIRED')
  expect(await as('admin').refusal(REVIEW, { ...decide, p_decision: 'PENDING_REVIEW' })).toBe(
    'INVALID EXTRACTION STATUS',
  )
  await as('admin').call(REVIEW, decide)
  expect(await as('owner').refusal(REVIEW, decide)).toBe('ALREADY DECIDED')
  expect(await waiting()).toBe(before - 1)
  expect(await listed()).toContainEqual(
    expect.objectContaining({ status: 'DISCREPANCY', reviewNote: 'Ask for the renewal' }),
  )
})
