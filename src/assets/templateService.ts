import { backendService } from '@/core/backendService'
import type { InspectionTemplateItem } from './assetRecords'

/** An item of a checklist that is being written. */
export type TemplateItemDraft = Omit<InspectionTemplateItem, 'id' | 'position' | 'nameAr'> & {
  nameAr: string
}

const backend = backendService({
  unavailable: 'Service unavailable.',
  refused: 'The request was not completed.',
})

class TemplateService {
  /** Becomes the organisation's next version for this type of asset. */
  createTemplate(typeId: string, name: string, nameAr: string, items: TemplateItemDraft[]) {
    return backend.callOnce<{ templateId: string }>('create_norva_site_safety_inspection_template', {
      p_asset_type_id: typeId,
      p_name: name,
      p_name_ar: nameAr || null,
      p_items: items,
    })
  }
}

export const templateService = new TemplateService()
