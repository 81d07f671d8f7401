/*
 * Gives one shared set of inputs to buildAssetReports and compares the first cell of every row,
 * report by report, order included.
 */
import { expect, test } from 'vitest'
import type { AssetListItem } from '../assetRecords'
import { inDays } from '../certificates'
import { buildAssetReports } from './buildAssetReports'
import type { ReportInputs } from './reportInputs'

/**
 * The id doubles as the name, so the expected cells read like the ids below. The cast allows
 * leaving out fields that are not filled here.
 */
const asset = (id: string, more: Partial<AssetListItem> = {}) =>
  ({
    id,
    name: id,
    assetCode: null,
    typeName: 'Crane',
    typeNameAr: null,
    siteId: null,
    departmentArea: null,
    ownerContractor: null,
    lifecycleStatus: 'IN_SERVICE',
    status: 'AVAILABLE',
    lastInspectedAt: null,
    nextDueAt: null,
    ...more,
  }) as AssetListItem

/**
 * The expiry is part of the id, which keeps the Lift's two certificates apart.
 */
const certificate = (equipmentId: string, expiresAt: string | null, issuedAt: string | null = null) => ({
  id: `${equipmentId} ${expiresAt}`,
  equipmentId,
  certificateType: 'Thorough examination',
  certificateNumber: null,
  issuedBy: null,
  issuedAt,
  expiresAt,
  isAssetUseBlocking: true,
  createdAt: '2020-01-01T00:00:00Z',
})

/**
 * The Lift's first certificate ran out yesterday, but a second was issued that day and lasts 7
 * more, so the Lift is listed as expiring and not as expired. The Crane's certificate has no
 * expiry and Unknown matches no asset, so neither appears in those two reports.
 */
const INPUTS: ReportInputs = {
  assets: [
    asset('Old', { lifecycleStatus: 'RETIRED', status: 'RETIRED' }),
    asset('Lift', { assetCode: 'L-1', status: 'BLOCKED', siteId: 'quay', departmentArea: 'Berth 4' }),
    asset('Crane', { ownerContractor: 'Delta' }),
  ],
  findings: [],
  certificates: [
    certificate('Lift', inDays(-1), inDays(-366)),
    certificate('Lift', inDays(7), inDays(-1)),
    certificate('Crane', null),
    certificate('Old', inDays(-1)),
    certificate('Unknown', inDays(-1)),
  ],
  inspections: [
    { id: '1', equipmentId: 'Old', result: 'PASS', inspectedAt: '2030-01-02T10:00:00Z', nextDueAt: null },
  ],
  sites: [{ id: 'quay', name: 'Safaga quay' }],
}

/**
 * The key is typed by the function's own result, so a misspelt report name does not compile.
 */
const firstCells = (key: keyof ReturnType<typeof buildAssetReports>) =>
  buildAssetReports(INPUTS)[key].rows.map(([cell]) => cell)

test.each([
  ['inspectionCompliance', ['Lift', 'Crane']],
  ['failedAssets', ['Lift']],
  // What was renewed is no longer missed; what is retired still has its papers.
  ['expiredCertificates', ['Old']],
  ['certificatesExpiring7Days', ['Lift (L-1)']],
  ['assetsBySite', ['Safaga quay · Berth 4', '—']],
  ['assetsByContractor', ['Delta', '—']],
  ['inspectionHistory', ['Old']],
] as const)('%s lists %j', (key, cells) => {
  expect(firstCells(key)).toEqual(cells)
})
