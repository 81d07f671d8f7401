/*
 * Checks what the registers write into their files, by running the real loaders on prepared
 * answers and reading the cells of the rows. The cases cover column names, the language of the
 * file, cells that can be counted, and the validity shown for workers and instruments.
 */
import i18next from 'i18next'
import { expect, onTestFinished, test } from 'vitest'
import { certificates, findings, inspections } from '@/assets/assetReports'
import english from '@/locales/en'
import type { LoadReport } from '@/organisation/reportTable'
import { answerRequests } from '@/testing/answering'
import { toolbox, workers } from '@/workforce/workforceReports'
import { REPORT_DEFINITIONS } from './reportDefinitions'

/**
 * Enough where the names of people and projects do not matter; each one comes out empty.
 */
const NAMES = { person: () => '', project: () => '' }

// Guards against leftover translations: a key under `reports.col` that no loaded table uses as a
// column fails here. Reports without a loader contribute nothing.
test('each column that has a name stands in a register', async () => {
  answerRequests({})
  const tables = await Promise.all(REPORT_DEFINITIONS.map(({ load }) => load?.(NAMES)))
  const written = new Set<string>(tables.flatMap((table) => table?.columns ?? []))
  expect(Object.keys(english.reports.col).filter((column) => !written.has(column))).toEqual([])
})

test('a defect that was read in one language is written in that of the file', async () => {
  const item = { name: 'The brakes hold', nameAr: 'الفرامل تمسك' }
  answerRequests({ '/rest/v1/safety_findings': [{ item, description: item.name }] })
  const { rows } = await findings(NAMES)
  // Registered before the language changes, so that English returns for the following tests even
  // when the expectation fails.
  onTestFinished(async () => void (await i18next.changeLanguage('en')))
  await i18next.changeLanguage('ar')
  // The row was loaded in English, and `cells` is called only after the switch: it must pick the
  // language when called, not when loaded.
  expect(rows[0]!.cells()).toContain(`${i18next.t('assets:result.FAIL')}: ${item.nameAr}`)
})

const LATER = '2026-12-30T08:00:00Z'

// Each record also holds a person or a time that could be written beside the counted text. In the
// inspection, for one, Sara performed it and Karim stands in `inspectedBy`.
test.each<[string, LoadReport, path: string, record: object]>([
  ['Closed', findings, 'safety_findings', { status: 'CLOSED', closedBy: 'Karim', closedAt: LATER }],
  [
    'Site induction',
    workers,
    'rpc/list_norva_site_safety_workers',
    {
      credentials: [{ name: 'Site induction', status: 'ACTIVE', recordedByName: 'Karim', recordedAt: LATER }],
    },
  ],
  [
    'Sara',
    inspections,
    'safety_equipment_inspections',
    { performedByName: 'Sara', inspectedBy: 'Karim', createdAt: LATER },
  ],
  [
    'Institute',
    certificates,
    'safety_equipment_certificates',
    { issuedBy: 'Institute', createdBy: 'Karim', createdAt: LATER },
  ],
  ['Nadia', toolbox, 'safety_toolbox_talks', { conductedBy: 'Nadia', createdAt: LATER, attendance: [] }],
])('whoever counts "%s" in the file counts each', async (counted, load, path, record) => {
  answerRequests({ [`/rest/v1/${path}`]: [record] })
  const { rows } = await load({ ...NAMES, person: (name) => name ?? '' })
  // On an array `toContain` wants a whole cell that is equal, so `Closed` with a name or date
  // added to it would not pass.
  expect(rows[0]!.cells()).toContain(counted)
})

/** The name and the validity in each line. */
const validityIn = async (load: LoadReport) =>
  (await load(NAMES)).rows.map(({ cells }) => [cells()[0], cells().at(-1)])

// The credentials are the same valid one throughout, so the differences come from the worker.
// Someone unfit without any credential still gets a line, and for someone both inactive and unfit,
// `inactive` wins.
test('no credential is valid on paper of somebody who may not work', async () => {
  const credentials = [{ status: 'ACTIVE', state: 'VALID' }]
  const lastMedicalExam = { result: 'UNFIT' }
  answerRequests({
    '/rest/v1/rpc/list_norva_site_safety_workers': [
      { fullName: 'Fit', credentials, contractorStatus: null, lastMedicalExam: { result: 'FIT' } },
      { fullName: 'Of a contractor', credentials, contractorStatus: 'ACTIVE' },
      { fullName: 'Of a suspended one', credentials, contractorStatus: 'SUSPENDED' },
      { fullName: 'Unfit', credentials, lastMedicalExam },
      { fullName: 'Unfit, without papers', credentials: [], lastMedicalExam },
      { fullName: 'Gone', credentials, lastMedicalExam, status: 'INACTIVE' },
    ],
  })
  const unfit = 'Medically unfit: do not assign work to this worker'
  expect(await validityIn(workers)).toEqual([
    ['Fit', 'Valid'],
    ['Of a contractor', 'Valid'],
    ['Of a suspended one', 'Contractor suspended: do not assign work to this worker'],
    ['Unfit', unfit],
    ['Unfit, without papers', unfit],
    ['Gone', 'inactive'],
  ])
})

test('no calibration is valid on paper of an instrument that has failed since', async () => {
  // Each line holds the instrument, the result, the expiry and the expected text. A calibration's
  // own bad result shows although its instrument is `VALID`; a passed one with years to run shows
  // `failed` when the instrument has failed, but `Expired` comes before that.
  const calibrations = [
    ['good', 'OUT_OF_TOLERANCE', '2090-06-10', 'out of tolerance'],
    ['good', 'PASS', '2090-06-10', 'Valid'],
    ['failed', 'PASS', '2090-06-10', 'failed'],
    ['failed', 'PASS', '2020-06-10', 'Expired'],
  ] as const
  answerRequests({
    '/rest/v1/rpc/list_norva_site_safety_assets': [
      { id: 'good', name: 'good', calibration_status: 'VALID' },
      { id: 'failed', name: 'failed', calibration_status: 'FAILED' },
    ],
    '/rest/v1/safety_asset_calibrations': calibrations.map(([equipmentId, result, expiresAt], id) => ({
      id,
      equipmentId,
      result,
      expiresAt,
    })),
  })
  expect(await validityIn(certificates)).toEqual(calibrations.map(([asset, , , state]) => [asset, state]))
})
