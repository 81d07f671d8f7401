import { canWriteRecords } from '@/core/roles'
import { ok, type ServiceResult } from '@/core/serviceResult'
import { peopleRepository, withName } from '@/organisation/peopleRepository'
import type { AssetRecord, InspectionTemplate, InspectionTemplateItem } from '../assetRecords'
import { assetService } from '../assetService'
import { maintenanceService } from '../maintenanceService'

/** Everything that an inspection needs until it is finished, so that the network may go as soon as the page is open. */
export interface Checklist {
  asset: AssetRecord
  /** None when the asset's type has no checklist yet. */
  template: InspectionTemplate | null
  items: InspectionTemplateItem[]
  /** Who may have made it. */
  inspectors: { id: string; name: string }[]
  suggestedNextDue: string
  isInspectionRequired: boolean
}

export async function readChecklist(assetId: string): Promise<ServiceResult<Checklist>> {
  const [asset, maintenance, people] = await Promise.all([
    assetService.getAsset(assetId),
    maintenanceService.getMaintenance(assetId),
    peopleRepository.listPeople(),
  ])
  if (!asset.success) return asset
  const template = await assetService.getActiveTemplate(asset.data.typeId)
  if (!template.success) return template
  const items = template.data ? await assetService.getTemplateItems(template.data.id) : ok([])
  if (!items.success) return items
  return ok({
    asset: asset.data,
    template: template.data,
    items: items.data,
    inspectors: (people.data ?? [])
      .filter(({ status, roleKey, isOwner }) => status === 'active' && (isOwner || canWriteRecords(roleKey)))
      .map(withName),
    suggestedNextDue: maintenance.data?.suggestedNextInspection?.slice(0, 10) ?? '',
    isInspectionRequired: maintenance.data?.inspection.required ?? true,
  })
}
