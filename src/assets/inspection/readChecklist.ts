import { withPatience } from '@/core/patience'
import { ok, type ServiceResult } from '@/core/serviceResult'
import type { AssetRecord, InspectionTemplate, InspectionTemplateItem } from '../assetRecords'
import { ASSET_NOT_FOUND, assetService } from '../assetService'
import { maintenanceService } from '../maintenanceService'
import { readInspectors, type Inspector } from './readInspectors'
import { findReady, keepReady } from './readyChecklists'

/** Everything that an inspection needs until it is finished, so that the network may go as soon as the page is open. */
export interface Checklist {
  asset: Pick<AssetRecord, 'id' | 'name' | 'assetCode' | 'typeId'>
  /** None when the asset's type has no checklist yet. */
  template: Pick<InspectionTemplate, 'id' | 'name' | 'nameAr' | 'version'> | null
  items: InspectionTemplateItem[]
  /** Who may have made it. */
  inspectors: Inspector[]
  /** '' when it follows from the schedule on the day of the inspection. */
  suggestedNextDue: string
  isInspectionRequired: boolean
  /** Whether a schedule says when it is inspected again. */
  isScheduled: boolean
}

/** The checklist as it is now; without a network, as this device has it. */
export async function readChecklist(assetId: string): Promise<ServiceResult<Checklist>> {
  const ready = await findReady(assetId)
  if (!ready) return readFromBackend(assetId)
  const read = navigator.onLine ? await withPatience(readFromBackend(assetId)) : undefined
  return read?.success || read?.message === ASSET_NOT_FOUND ? read : ok(ready)
}

async function readFromBackend(assetId: string): Promise<ServiceResult<Checklist>> {
  const [asset, maintenance, inspectors] = await Promise.all([
    assetService.getAsset(assetId),
    maintenanceService.getMaintenance(assetId),
    readInspectors(),
  ])
  if (!asset.success) return asset
  const active = await assetService.getActiveChecklist(asset.data.typeId)
  if (!active.success) return active
  const checklist: Checklist = {
    asset: asset.data,
    ...active.data,
    inspectors,
    suggestedNextDue: maintenance.data?.suggestedNextInspection?.slice(0, 10) ?? '',
    isInspectionRequired: maintenance.data?.inspection.required ?? true,
    isScheduled: maintenance.data?.inspection.frequency !== null,
  }
  if (checklist.template) void keepReady([checklist])
  return ok(checklist)
}
