/** What the device's queue and a task's page already call, and the database gets together with the assets. */
export interface ComingFunctions {
  record_norva_site_safety_asset_inspection: {
    p_equipment_id: string
    p_template_id: string
    p_items: object
    p_notes: string | null
    p_performer: object
    p_next_due_at: string | null
  }
  record_norva_site_safety_defect_photo: {
    p_inspection_id: string
    p_template_item_id: string
    p_file_path: string
  }
  record_norva_site_safety_inspection_signature: { p_inspection_id: string; p_file_path: string }
}

/** What a contractor's portal and profile are to show of permits and incidents. */
type FieldOfPermits =
  | 'permitNumber'
  | 'permitType'
  | 'area'
  | 'ackRequired'
  | 'acknowledged'
  | 'projectName'
  | 'count'

/** A field of their answers. */
export type ComingField = 'inspectionId' | 'failedItems' | 'findings' | FieldOfPermits
