import { fail, ok, type ServiceResult } from '@/core/serviceResult'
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

/** What is read of an asset besides its record. What could not be read is null. */
interface AssetParts {
  status: AssetStatus
  details: AssetDetails
  schedule: InspectionSchedule | 'NONE'
  certificates: AssetCertificate[]
  inspections: InspectionRecord[]
  findings: AssetFinding[]
  documents: AssetDocument[]
  /** Former members too: they stay the inspectors that they were. */
  people: (Person & { name: string })[]
  types: AssetType[]
  families: AssetFamily[]
}

export type AssetFile = { asset: AssetRecord } & { [Part in keyof AssetParts]: AssetParts[Part] | null }

/** An asset of which nothing is missing. */
export type CompleteAssetFile = { asset: AssetRecord } & AssetParts

type Sources = {
  [Part in keyof AssetParts]: (asset: AssetRecord) => Promise<ServiceResult<AssetParts[Part]>>
}

const SOURCES: Sources = {
  status: ({ id }) => assetService.getAssetStatus(id),
  details: ({ id }) => assetService.getDetails(id),
  schedule: async ({ id, typeId }) => {
    const schedule = await assetService.getSchedule(id, typeId)
    return schedule.success ? ok(schedule.data ?? 'NONE') : schedule
  },
  certificates: ({ id }) => assetService.listCertificates(id),
  inspections: ({ id }) => assetService.listInspections(id),
  findings: ({ id }) => assetService.listFindings(id),
  documents: ({ id }) => assetPapersService.listDocuments(id),
  people: async () => {
    const people = await peopleRepository.listPeople()
    return people.success ? ok(people.data.map(withName)) : people
  },
  types: () => assetService.listTypes(),
  families: () => assetService.listFamilies(),
}

const PARTS = Object.keys(SOURCES) as (keyof AssetParts)[]

async function readParts(asset: AssetRecord, wanted: (keyof AssetParts)[]) {
  const answers = await Promise.all(wanted.map((part) => SOURCES[part](asset)))
  return {
    parts: Object.fromEntries(wanted.map((part, place) => [part, answers[place]!.data])),
    failed: answers.find((answer) => !answer.success),
  }
}

/** Everything that the page of an asset shows. */
export async function readAssetFile(id: string): Promise<ServiceResult<AssetFile>> {
  const asset = await assetService.getAsset(id)
  if (!asset.success) return asset
  const { parts } = await readParts(asset.data, PARTS)
  return ok({ asset: asset.data, ...parts } as AssetFile)
}

/** The same without gaps: reads again what could not be read, and fails when that fails again. */
export async function completeAssetFile(file: AssetFile): Promise<ServiceResult<CompleteAssetFile>> {
  const missing = PARTS.filter((part) => file[part] === null)
  const { parts, failed } = await readParts(file.asset, missing)
  return failed ? fail(failed.message ?? '') : ok({ ...file, ...parts } as CompleteAssetFile)
}

/** What somebody is called; "—" without anybody. */
export const nameIn = (people: AssetFile['people']) => (userId: string | null) =>
  people?.find(({ id }) => id === userId)?.name ?? '—'
