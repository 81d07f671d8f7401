import { ok, type ServiceResult } from '@/core/serviceResult'
import { peopleRepository, withName, type Person } from '@/organisation/peopleRepository'
import { assetPapersService } from '../assetPapersService'
import type {
  AssetCertificate,
  AssetDetails,
  AssetDocument,
  AssetFamily,
  AssetFinding,
  AssetRecord,
  AssetStatus,
  AssetType,
  InspectionRecord,
  InspectionSchedule,
} from '../assetRecords'
import { assetService } from '../assetService'
import { correctiveActionService, type CorrectiveAction } from '@/registers/correctiveActionService'
import { completeParts, readParts, type Partly } from '../readParts'

/** A defect, with what is done about it. */
export type RaisedFinding = AssetFinding & { actions: CorrectiveAction[] }

/** What is read of an asset besides its record. */
interface AssetParts {
  status: AssetStatus
  details: AssetDetails
  schedule: InspectionSchedule | 'NONE'
  certificates: AssetCertificate[]
  inspections: InspectionRecord[]
  findings: RaisedFinding[]
  documents: AssetDocument[]
  /** Former members too: they stay the inspectors that they were. */
  people: (Person & { name: string })[]
  types: AssetType[]
  families: AssetFamily[]
}

export type AssetFile = { asset: AssetRecord } & Partly<AssetParts>

/** An asset of which nothing is missing. */
export type CompleteAssetFile = { asset: AssetRecord } & AssetParts

async function readFindings(id: string): Promise<ServiceResult<RaisedFinding[]>> {
  const findings = await assetService.listFindings(id)
  if (!findings.success) return findings
  const actions = await correctiveActionService.listCorrectiveActions(
    findings.data.map((finding) => finding.id),
  )
  if (!actions.success) return actions
  return ok(
    findings.data.map((finding) => ({
      ...finding,
      actions: actions.data.filter(({ sourceId }) => sourceId === finding.id),
    })),
  )
}

const sourcesOf = ({ id, typeId }: AssetRecord) => ({
  status: () => assetService.getAssetStatus(id),
  details: () => assetService.getDetails(id),
  schedule: async (): Promise<ServiceResult<AssetParts['schedule']>> => {
    const schedule = await assetService.getSchedule(id, typeId)
    return schedule.success ? ok(schedule.data ?? 'NONE') : schedule
  },
  certificates: () => assetService.listCertificates(id),
  inspections: () => assetService.listInspections(id),
  findings: () => readFindings(id),
  documents: () => assetPapersService.listDocuments(id),
  people: async (): Promise<ServiceResult<AssetParts['people']>> => {
    const people = await peopleRepository.listPeople()
    return people.success ? ok(people.data.map(withName)) : people
  },
  types: () => assetService.listTypes(),
  families: () => assetService.listFamilies(),
})

/** Everything that the page of an asset shows. */
export async function readAssetFile(id: string): Promise<ServiceResult<AssetFile>> {
  const asset = await assetService.getAsset(id)
  if (!asset.success) return asset
  return ok({ asset: asset.data, ...(await readParts<AssetParts>(sourcesOf(asset.data))) })
}

/** The same for a page that shows it: whole only once the asset may no longer be used, or something else is broken. */
export async function readAssetAgain(shown: AssetFile): Promise<ServiceResult<AssetFile>> {
  const { status, details, findings } = sourcesOf(shown.asset)
  const state = await readParts({ status, details, findings })
  const isSame = (Object.keys(state) as (keyof typeof state)[]).every(
    (part) => JSON.stringify(state[part]) === JSON.stringify(shown[part]),
  )
  if (isSame) return ok(shown)
  const file = await readAssetFile(shown.asset.id)
  if (!file.success) return file
  // Over a weak network some of it gets lost each time.
  const read = [...Object.entries(state), ...Object.entries(file.data)].filter(([, part]) => part !== null)
  return ok({ ...shown, ...Object.fromEntries(read) })
}

/** Whether nothing is missing that was there before. */
export const isAsWhole = (file: AssetFile, before: AssetFile | null) =>
  (Object.keys(file) as (keyof AssetFile)[]).every((part) => file[part] !== null || !before?.[part])

export async function completeAssetFile({
  asset,
  ...parts
}: AssetFile): Promise<ServiceResult<CompleteAssetFile>> {
  const complete = await completeParts<AssetParts>(sourcesOf(asset), parts)
  return complete.success ? ok({ asset, ...complete.data }) : complete
}

/** What somebody is called; "—" without anybody. */
export const nameIn = (people: AssetFile['people']) => (userId: string | null) =>
  people?.find(({ id }) => id === userId)?.name ?? '—'

/** Whether a calibration, and no inspection, lets the asset be used again. */
export const awaitsCalibration = ({ status, details }: AssetFile) =>
  status === 'CALIBRATION_EXPIRED' ||
  status === 'CALIBRATION_FAILED' ||
  details?.reasonsAgainstUse.some(({ kind }) => kind === 'CALIBRATION')
