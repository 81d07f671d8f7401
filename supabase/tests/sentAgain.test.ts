import { inBrowser } from './browser.ts'
import { expect, vi } from 'vitest'
import { assetService } from '@/assets/assetService'
import { maintenanceService } from '@/assets/maintenanceService'
import { templateService } from '@/assets/templateService'
import { runAgentAction } from '@/assistant/ai/runAgentAction'
import { complianceRepository } from '@/compliance/complianceRepository'
import { backendClient } from '@/core/backendClient'
import type { ServiceResult } from '@/core/serviceResult'
import { hseRepository } from '@/hse/hseRepository'
import { sifRepository } from '@/hse/sif/sifRepository'
import { workerReportRepository } from '@/hse/workerReportRepository'
import { attachmentsRepository } from '@/organisation/attachmentsRepository'
import { governanceRepository } from '@/organisation/governanceRepository'
import { liftPlanService } from '@/permits/liftPlanService'
import { permitRepository } from '@/permits/permitRepository'
import { riskAcceptanceService } from '@/permits/riskAcceptanceService'
import { criticalControlRepository, openFailures } from '@/planning/criticalControlRepository'
import { methodStatementRepository } from '@/planning/methodStatementRepository'
import { mocRepository } from '@/planning/mocRepository'
import { raLibraryRepository } from '@/planning/raLibraryRepository'
import { correctiveActionService } from '@/registers/correctiveActionService'
import { SHIFT_CHECKLIST_ITEMS } from '@/registers/fieldRecords'
import { hseRegistersService } from '@/registers/hseRegistersService'
import { registersRepository } from '@/registers/registersRepository'
import { safetyRecordsService } from '@/registers/safetyRecordsService'
import { liveSiteService } from '@/site/liveSite/liveSiteService'
import { workforceRepository } from '@/workforce/workforceRepository'
import { test } from './demonstration.ts'

inBrowser()

const TODAY = new Date().toISOString().slice(0, 10)
const SOON = new Date(Date.now() + 3_600_000).toISOString()
const drawing = new Blob([new Uint8Array(8)], { type: 'image/png' })
const file = new File(['%PDF-1.4'], 'paper.pdf', { type: 'application/pdf' })
const talk = {
  topic: 'Heat',
  notes: '',
  projectId: null,
  activityKeys: [],
  conductedAt: `${TODAY}T00:00:00Z`,
}
const fault = (key: string, category: string) => ({ key, category, label: key, status: 'NOT_OK', note: '' })

const SLIP = {
  description: 'A man slipped',
  occurredAt: `${TODAY}T00:00:00Z`,
  occurredLocal: `${TODAY}T00:00`,
  projectId: null,
  isHipo: false,
  isSerious: false,
  injuredPersons: [],
  location: '',
  contractorName: '',
  lostDays: null,
  immediateActions: '',
}

const agent = (type: string, fields: object) => runAgentAction({ type, fields } as never)

const testAir = (permitId: string, oxygenPercent: string) =>
  permitRepository.gasTest(permitId, {
    testedByName: 'Adel',
    instrument: '',
    oxygenPercent,
    lelPercent: '0',
    h2sPpm: '',
    coPpm: '',
  })

const planDigging = () => methodStatementRepository.createMethodStatement({ title: 'Dig' })

const readControl = async () =>
  (await criticalControlRepository.list()).data!.find(({ code }) => code === 'CC-06')!

/** Of a request that makes a record: it arrives, and its sender hears nothing. */
function loseNextAnswer() {
  const client = backendClient.getClient()
  const rpc = client.rpc.bind(client) as (...question: unknown[]) => PromiseLike<unknown>
  const losing = vi.spyOn(client, 'rpc').mockImplementation((async (...question: unknown[]) => {
    const answer = await rpc(...question)
    if (!/capture_?id/i.test(JSON.stringify(question))) return answer
    losing.mockRestore()
    throw new TypeError('Failed to fetch')
  }) as never)
}

test('a request whose answer was lost makes one record, and changes nothing when it is sent again', async ({
  database: { postgres },
  signaturesOf,
  signIn,
}) => {
  await signIn('admin')
  const organizationId = (await signaturesOf('admin')).split('/')[0]!
  const first = async (table: string, condition = 'true') => {
    const { rows } = await postgres.query<{ id: string }>(
      `select id from ${table} where organization_id = $1 and ${condition} limit 1`,
      [organizationId],
    )
    return rows[0]!.id
  }
  const workerId = await first('safety_workers', "status = 'ACTIVE' and deleted_at is null")
  const contractorId = await first('contractors')
  const incidentId = await first(
    'safety_incidents',
    "status <> 'CLOSED' and id not in (select incident_id from safety_incident_investigations)",
  )
  const permitId = await first('safety_permits', "status = 'ACTIVE'")
  const control = (await criticalControlRepository.list()).data![0]!
  const assetId = await first('safety_equipment')
  const typeId = (await assetService.listTypes()).data![0]!.id
  const talkId = (await workforceRepository.createTalk(talk)).data!.talkId
  const reportLink = (await workerReportRepository.list()).data!.links[0]!.token
  const whole = { organizationId, id: null, file: null, onRecord: () => {} }

  const requests: [table: string, send: () => Promise<ServiceResult<unknown>>][] = [
    [
      'safety_observations',
      () => hseRegistersService.reportObservation({ observationType: 'HAZARD', description: 'Hole' }),
    ],
    ['safety_observations', () => agent('create_observation', { description: 'Open hatch' })],
    [
      'safety_corrective_actions',
      () => correctiveActionService.create({ sourceType: 'OTHER', sourceId: null, title: 'Cover the hole' }),
    ],
    [
      'safety_incidents',
      () => agent('report_incident', { classification: 'NEAR_MISS', description: 'Slip' }),
    ],
    [
      'safety_incident_investigations',
      () => hseRepository.saveInvestigation(incidentId, { problemStatement: 'He slipped', lostDays: 2 }),
    ],
    [
      'safety_sif_classifications',
      () =>
        sifRepository.propose('INCIDENT', incidentId, {
          actualSeverity: '1',
          potentialSeverity: '4',
          sifPotential: true,
          materialUnwantedEvent: 'Fall',
          criticalControlId: '',
          controlInvolvement: '',
          rationale: 'No edge protection',
        }),
    ],
    ['safety_permits', () => agent('create_permit_draft', { permitType: 'GENERAL', description: 'Paint' })],
    [
      'safety_isolation_plans',
      () =>
        permitRepository.saveIsolationPlan(null, {
          title: 'Pump',
          points: [{ tag: 'MCC-4', isolationType: 'ELECTRICAL' }],
        }),
    ],
    ['safety_permit_gas_tests', () => testAir(permitId, '17')],
    [
      'safety_risk_acceptances',
      () =>
        riskAcceptanceService.request(permitId, {
          blockerCodes: ['SIMOPS_BLOCK'],
          reason: 'Seen',
          riskImpact: 'Low',
          compensatingControls: 'A watch',
          expiresAt: SOON,
        }),
    ],
    [
      'safety_control_verifications',
      () =>
        criticalControlRepository.verify({
          organizationId,
          control,
          permitId: null,
          level: 1,
          result: 'FAILED',
          note: 'Broken',
          resolvesId: null,
          file,
        }),
    ],
    ['safety_toolbox_talks', () => workforceRepository.createTalk(talk)],
    [
      'safety_toolbox_attendance',
      () =>
        workforceRepository.addAttendance({
          organizationId,
          talkId,
          attendeeName: 'Adel',
          signature: drawing,
        }),
    ],
    ['safety_method_statements', planDigging],
    ['safety_moc', () => mocRepository.save(null, { title: 'New pump' })],
    ['safety_lift_plans', () => liftPlanService.save(null, { title: 'Lift the pump' })],
    [
      'safety_ppe_issues',
      () =>
        hseRegistersService.issuePpe({
          organizationId,
          workerId,
          lines: [
            { item: 'HELMET', itemName: '', quantity: 1, size: '', replacementDue: null, issuedAt: TODAY },
          ],
          signature: drawing,
        }),
    ],
    [
      'safety_committee_meetings',
      () => hseRegistersService.recordMeeting({ heldAt: TODAY, minutes: 'Helmets' }),
    ],
    [
      'safety_shift_inspections',
      () =>
        hseRegistersService.recordShift(
          organizationId,
          {
            shift: 'NIGHT',
            shiftDate: TODAY,
            inspectorName: 'Sara',
            items: Object.entries(SHIFT_CHECKLIST_ITEMS).map(([key, category]) => fault(key, category)),
          },
          drawing,
        ),
    ],
    ['safety_emergency_plans', () => registersRepository.savePlan({ ...whole, fields: { title: 'Quay' } })],
    ['safety_chemicals', () => registersRepository.saveChemical({ ...whole, fields: { name: 'Lime' } })],
    [
      'safety_inspection_templates',
      () =>
        templateService.createTemplate(typeId, 'Daily', '', [
          {
            name: 'Hook',
            nameAr: '',
            description: null,
            answerType: 'PASS_FAIL',
            isRequired: true,
            impact: 'INFORMATIONAL',
            evidenceRequired: false,
            certificateRequired: false,
          } as never,
        ]),
    ],
    [
      'safety_man_hours',
      () =>
        hseRepository.saveManHours(null, { workDate: TODAY, workforce: 'EMPLOYEE', headcount: 3, hours: 24 }),
    ],
    ['safety_workers', () => workforceRepository.saveWorker(null, { fullName: 'Adel', workerCode: 'W-900' })],
    ['contractors', () => registersRepository.saveContractor(null, { name: 'Delta Piling' })],
    ['safety_equipment', () => assetService.createAsset(typeId, 'Pump', { assetCode: 'P-900' })],
    [
      'safety_asset_calibrations',
      () =>
        maintenanceService.recordCalibration({
          organizationId,
          assetId,
          calibratedAt: TODAY,
          result: 'FAILED',
          nextDueAt: '',
          providerName: 'Lab',
          certificateNumber: '',
          performerName: '',
          performerJob: '',
          notes: '',
          certificateFile: null,
        }),
    ],
    [
      'safety_medical_exams',
      () =>
        hseRegistersService.recordMedicalExam(workerId, {
          examDate: TODAY,
          examType: 'PERIODIC',
          result: 'UNFIT',
        }),
    ],
    [
      'safety_training_records',
      () =>
        workforceRepository.recordTraining({
          organizationId,
          workerId,
          fields: { title: 'First aid', attendedOn: TODAY, assessment: 'PASS', issueCredential: true },
          file,
        }),
    ],
    [
      'safety_contractor_documents',
      () =>
        registersRepository.addContractorDocument({
          organizationId,
          contractorId,
          fields: { kind: 'OTHER', name: 'Permit' },
          file,
        }),
    ],
    [
      'safety_evidence',
      () => attachmentsRepository.add({ organizationId, entity: 'MEDIA', title: 'Gate', file }),
    ],
    [
      'safety_evidence',
      () =>
        attachmentsRepository.add({
          organizationId,
          entity: 'MEDIA',
          title: 'Map',
          link: 'https://map.example',
        }),
    ],
    [
      'safety_shift_handovers',
      () => liveSiteService.prepareHandover({ projectId: '', shiftDate: TODAY, shift: 'NIGHT', notes: '' }),
    ],
    [
      'safety_ra_library_sources',
      () =>
        raLibraryRepository.importFile({
          title: 'Old jobs',
          projectName: '',
          fileName: 'old.xlsx',
          visibility: 'PRIVATE',
          entries: [{ hazardText: 'Fall' } as never],
        }),
    ],
    ['compliance_records', () => complianceRepository.save('SUPPLIER', null, { name: 'Host' })],
    ['data_subject_requests', () => safetyRecordsService.submitDataSubjectRequest('Adel', 'ACCESS')],
    [
      'safety_worker_reports',
      () =>
        workerReportRepository.submit(reportLink, {
          reportType: 'STOP_WORK_REQUEST',
          description: 'Gas smell',
        }),
    ],
  ]

  const ask = async (question: string) =>
    (await postgres.query<{ answer: string }>(`select ${question} as answer`)).rows[0]!.answer
  // Each version of a row has the number of the transaction that wrote it.
  const written = [...new Set(['notifications', 'safety_record_events', ...requests.map(([table]) => table)])]
    .map((table) => `(select coalesce(sum(xmin::text::bigint), 0) from ${table})`)
    .join(' + ')
  for (const [table, send] of requests) {
    const count = `(select count(*)::int from ${table})`
    const before = await ask(count)
    loseNextAnswer()
    expect.soft([table, await send()]).toMatchObject([table, { success: false, message: 'Failed to fetch' }])
    const after = await ask(written)
    expect.soft([table, await send()]).toMatchObject([table, { success: true, message: null }])
    expect.soft([table, await ask(count), await ask(written)]).toEqual([table, before + 1, after])
  }
})

test('bad air that is measured again later stops the work again', async ({
  database: { postgres },
  signIn,
}) => {
  await signIn('admin')
  const { rows } = await postgres.query<{ id: string }>(
    "select id from safety_permits where status = 'ACTIVE' limit 1",
  )
  const { id } = rows[0]!
  const measure = () => testAir(id, '19')
  loseNextAnswer()
  expect(await measure()).toMatchObject({ success: false })
  // The tank is aired, and the work goes on.
  await postgres.exec(`
    update safety_permit_gas_tests set tested_at = tested_at - interval '3 minutes' where permit_id = '${id}';
    update safety_permits set status = 'ACTIVE' where id = '${id}';
  `)
  expect(await measure()).toMatchObject({ success: true })
  const { data: permit } = await permitRepository.read(id)
  const failed = { result: 'FAIL', lelPercent: 0 }
  expect(permit).toMatchObject({ status: 'SUSPENDED', gasTests: [failed, failed] })
})

test('good air that is sent again lets nobody back into air that turned bad since', async ({
  as,
  database: { postgres },
  signIn,
}) => {
  await signIn('admin')
  const { rows } = await postgres.query<{ id: string }>(
    `select id from safety_permits where permit_type = 'CONFINED_SPACE'`,
  )
  const { id } = rows[0]!
  const results = async () => (await permitRepository.read(id)).data!.gasTests.map(({ result }) => result)
  const findBadAir = () =>
    as('supervisor').call('record_norva_site_safety_gas_test', {
      p_permit_id: id,
      p_fields: { testedByName: 'Amr', oxygenPercent: '16' },
    })
  // Somebody who finds it for another permit in the same tank stops this one, too.
  const stop = () => postgres.query(`select private.move_permit($1, 'SUSPENDED', 'O₂ 16 %', null)`, [id])
  const loseAnswer = async (since: string) => {
    loseNextAnswer()
    expect(await testAir(id, '20.9')).toMatchObject({ success: false })
    await postgres.exec(
      `update safety_permit_gas_tests set tested_at = tested_at - interval '${since}' where true`,
    )
  }
  // Where nobody found any since, it is another test.
  await loseAnswer('3 hours')
  const { length } = await results()
  await testAir(id, '20.9')
  expect(await results()).toHaveLength(length + 1)
  for (const turnBad of [findBadAir, stop]) {
    await loseAnswer('3 minutes')
    await turnBad()
    const before = await results()
    expect(await testAir(id, '20.9')).toMatchObject({ success: true })
    expect(await results()).toEqual(before)
    // Entered once more, it is another test.
    expect(await testAir(id, '20.9')).toMatchObject({ success: true })
    expect(await results()).toEqual(['PASS', ...before])
  }
})

test('a control whose failure somebody has resolved can fail in the same way again', async ({
  as,
  signaturesOf,
  signIn,
}) => {
  await signIn('admin')
  const organizationId = (await signaturesOf('admin')).split('/')[0]!
  const control = await readControl()
  const fail = () =>
    criticalControlRepository.verify({
      organizationId,
      control,
      permitId: null,
      level: 1,
      result: 'FAILED',
      note: 'Detector is off',
      resolvesId: null,
      file: null,
    })
  loseNextAnswer()
  expect(await fail()).toMatchObject({ success: false })
  await as('supervisor').call('verify_norva_site_safety_critical_control', {
    p_control_id: control.id,
    p_permit_id: null,
    p_level: 1,
    p_result: 'VERIFIED',
    p_note: null,
    p_evidence_path: null,
    p_resolves_id: openFailures(await readControl())[0]!.id,
  })
  expect(openFailures(await readControl())).toEqual([])
  expect(await fail()).toMatchObject({ success: true })
  expect(openFailures(await readControl())).toMatchObject([{ note: 'Detector is off' }])
})

test('what somebody deletes after a lost answer can be made again', async ({ signIn }) => {
  await signIn('employee')
  loseNextAnswer()
  expect(await planDigging()).toMatchObject({ success: false })
  const made = (await methodStatementRepository.listMethodStatements()).data!.find(
    ({ title }) => title === 'Dig',
  )!
  await governanceRepository.deleteRecord('METHOD_STATEMENT', made.id, null)
  const again = await planDigging()
  expect(again.success && again.data.methodStatementId !== made.id).toBe(true)
})

test('an incident that was corrected between two presses is reported as it was corrected', async ({
  signIn,
}) => {
  await signIn('employee')
  const near = { ...SLIP, classification: 'NEAR_MISS' as const }
  const injury = { ...SLIP, classification: 'LOST_TIME' as const, description: 'He broke his leg' }
  loseNextAnswer()
  expect(await hseRepository.reportIncident(near)).toMatchObject({ success: false })
  const { data } = await hseRepository.reportIncident(injury)
  const incidents = (await hseRepository.listIncidents()).data!
  expect(incidents.find(({ id }) => id === data!.incidentId)).toMatchObject({
    classification: 'LOST_TIME',
    description: 'He broke his leg',
  })
})
