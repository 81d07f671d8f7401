/*
 * Defines four report tables: assets, findings, inspections, and certificates together with
 * calibrations. Each one pairs a read function, which fetches the rows, with columns that turn one
 * row into cell values. Rows from the last three carry only an equipmentId, so their read passes
 * through withAssets, which attaches the asset's name, code and calibration status before any
 * column runs. Labels are translated inside the column functions, so they follow the interface
 * language at the time a cell is computed.
 */
import i18next from 'i18next'
import type { AssetCertificate, AssetListItem, CalibrationResult, InspectionRecord } from './assetRecords'
import { assetService, describeFinding } from './assetService'
import { backendService } from '@/core/backendService'
import { textIn } from '@/core/translations'
import { todayIsoDate } from '@/organisation/useOrgLists'
import { day, moment, report, requireData } from '@/organisation/reportTable'

const backend = backendService({ unavailable: 'Service unavailable.' })

/**
 * Every field is optional so that an empty object can stand in for an asset that was not found.
 */
type Named = Partial<Pick<AssetListItem, 'name' | 'assetCode' | 'calibrationStatus'>>

/** Names the asset of each record. Without records nobody asks for the assets. */
async function withAssets<Row extends { equipmentId: string }>(rows: Row[]) {
  const assets = rows.length ? await requireData(assetService.listAssets()) : []
  // A map makes each lookup direct, instead of searching the asset list once per row.
  const byId = new Map<string, Named>(assets.map((asset) => [asset.id, asset]))
  // A record whose asset is not in the list keeps its row: asset becomes an empty object, so
  // asset.name reads as undefined instead of throwing.
  return rows.map((row) => ({ ...row, asset: byId.get(row.equipmentId) ?? {} }))
}

export const assets = report({
  read: () => requireData(assetService.listAssets()),
  columns: {
    asset: ({ name }) => name,
    code: ({ assetCode }) => assetCode,
    serial: ({ serialNumber }) => serialNumber,
    type: ({ typeName, typeNameAr }) => textIn(i18next.language, typeName, typeNameAr),
    area: ({ departmentArea }) => departmentArea,
    owner: ({ ownerContractor }) => ownerContractor,
    status: ({ status }) => i18next.t(`assets:status.${status}`),
    lastInspection: ({ lastInspectedAt }) => day(lastInspectedAt),
    nextInspection: ({ nextDueAt }) => day(nextDueAt),
    lastCalibration: ({ lastCalibratedAt }) => day(lastCalibratedAt),
    nextCalibration: ({ nextCalibrationAt }) => day(nextCalibrationAt),
    openFindings: ({ openFindings }) => openFindings,
  },
})

export const findings = report({
  // Called without an id, listFindings returns the findings of all assets. It has already put the
  // worded text into description. Running describeFinding again in the column is harmless: it
  // words the checklist item anew if there is one, and otherwise returns description as it is.
  read: async () => withAssets(await requireData(assetService.listFindings())),
  date: ({ createdAt }) => createdAt,
  columns: {
    created: ({ createdAt }) => day(createdAt),
    asset: ({ asset }) => asset.name,
    description: describeFinding,
    severity: ({ severity }) => i18next.t(`assets:severity.${severity}`),
    assignee: ({ responsibleUserId }, { person }) => person(responsibleUserId),
    due: ({ dueDate }) => day(dueDate),
    status: ({ status }) => i18next.t(`assets:findingStatus.${status}`),
  },
})

/**
 * Leaves out the fields that the query below does not select. A field needed by a new column must
 * leave this list and enter the select as well.
 */
type Inspection = Omit<
  InspectionRecord,
  'templateId' | 'inspectedBy' | 'performedByQualification' | 'signaturePath' | 'createdAt'
>

/**
 * Reads across all assets, so equipmentId is selected too: withAssets joins on it.
 */
const readInspections = () =>
  backend.list<Inspection & { equipmentId: string }>((client) =>
    client
      .from('safety_equipment_inspections')
      .select(
        `id, equipmentId:equipment_id, inspectedAt:inspected_at, result, notes, nextDueAt:next_due_at,
         performedByUserId:performed_by_user_id, performedByName:performed_by_name,
         performedByCompany:performed_by_company, performedByJobTitle:performed_by_job_title`,
      )
      .order('inspected_at', { ascending: false }),
  )

export const inspections = report({
  read: async () => withAssets(await requireData(readInspections())),
  date: ({ inspectedAt }) => inspectedAt,
  columns: {
    date: ({ inspectedAt }) => moment(inspectedAt),
    asset: ({ asset }) => asset.name,
    code: ({ asset }) => asset.assetCode,
    result: ({ result }) => i18next.t(`assets:result.${result}`),
    // The recorded name wins. The user id is looked up only when that name is null or undefined.
    inspector: ({ performedByName, performedByUserId }, { person }) =>
      performedByName ?? person(performedByUserId),
    jobTitle: ({ performedByJobTitle }) => performedByJobTitle,
    company: ({ performedByCompany }) => performedByCompany,
    nextInspection: ({ nextDueAt }) => day(nextDueAt),
    notes: ({ notes }) => notes,
  },
})

/** A certificate of an asset, or a calibration, which also has a result. */
interface Paper extends Pick<AssetCertificate, 'id' | 'issuedBy' | 'issuedAt' | 'expiresAt'> {
  equipmentId: string
  number: string | null
  kind?: string
  result?: CalibrationResult
}

/**
 * Aliases certificate_type to kind and selects no result, which is how the columns tell a
 * certificate from a calibration.
 */
const readCertificates = () =>
  backend.list<Paper>((client) =>
    client
      .from('safety_equipment_certificates')
      .select(
        `id, equipmentId:equipment_id, kind:certificate_type, number:certificate_number, issuedBy:issued_by,
         issuedAt:issued_at, expiresAt:expires_at`,
      )
      .order('expires_at'),
  )

/**
 * Maps calibration columns onto the names of a certificate: the provider becomes issuedBy, the
 * calibration day issuedAt and the next due day expiresAt. Both kinds can then share one table.
 */
const readCalibrations = () =>
  backend.list<Paper>((client) =>
    client
      .from('safety_asset_calibrations')
      .select(
        `id, equipmentId:equipment_id, number:certificate_number, issuedBy:provider_name, issuedAt:calibrated_at,
         expiresAt:next_due_at, result`,
      )
      .order('next_due_at'),
  )

/**
 * The order of the checks decides the answer: no end date gives an empty cell, then expiry, then
 * the calibration outcome. Say today is 2026-12-02 and a calibration with PASS belongs to an asset
 * whose status is FAILED. With an end on 2026-12-01 it shows as expired; with an end on 2027-01-31
 * it shows the text for FAILED.
 */
function validity({ expiresAt, result, asset }: Paper & { asset: Named }) {
  if (!expiresAt) return ''
  // The first ten characters are the ISO date, which sorts correctly as text. The comparison is
  // strict, so a paper still counts on its last day.
  if (expiresAt.slice(0, 10) < todayIsoDate()) return i18next.t('reports:expired')
  // Once an instrument has failed, its earlier calibrations no longer count.
  const found = result === 'PASS' ? asset.calibrationStatus : result
  // A certificate has no result, so found is undefined and it counts as valid until it expires.
  return found === 'FAILED' || found === 'OUT_OF_TOLERANCE'
    ? i18next.t(`shell:notifications.calibrationResult.${found}`)
    : i18next.t('reports:valid')
}

export const certificates = report({
  read: async () => {
    // Both queries run at the same time, and if either promise rejects the whole read rejects, so
    // a list with only one kind is not returned.
    const papers = await Promise.all([requireData(readCertificates()), requireData(readCalibrations())])
    // Certificates come first, then calibrations. Each part keeps its own order by end date; the
    // two are not merged by date.
    return withAssets(papers.flat())
  },
  date: ({ issuedAt }) => issuedAt,
  columns: {
    asset: ({ asset }) => asset.name,
    code: ({ asset }) => asset.assetCode,
    // An empty kind falls back to a general label as well, and the presence of a result picks
    // which one.
    kind: ({ kind, result }) => kind || i18next.t(result ? 'reports:calibration' : 'reports:certificate'),
    number: ({ number }) => number,
    issuer: ({ issuedBy }) => issuedBy,
    issued: ({ issuedAt }) => day(issuedAt),
    expires: ({ expiresAt }) => day(expiresAt),
    // Stops at undefined for a certificate, so no translation key is built from a missing result.
    result: ({ result }) => result && i18next.t(`shell:notifications.calibrationResult.${result}`),
    state: validity,
  },
})
