import { backendService } from '@/core/backendService'
import type { ServiceResult } from '@/core/serviceResult'
import { storedFileName } from '@/core/storedFileName'
import { storeEvidenceFile } from '@/core/storeEvidenceFile'
import type { Signature } from '@/core/storeSignature'

/** One answered item of an inspection's template. */
export interface InspectionAnswer {
  templateItemId: string
  outcome?: 'PASS' | 'FAIL' | 'NA'
  numericValue?: number
  textValue?: string
  dateValue?: string
  notes?: string
  defectCategory?: 'A' | 'B' | 'C'
  /** For a defect of category B. */
  repairDueDate?: string
  /** How many photos follow for a failed item. */
  photoCount?: number
}

/** Who inspected: the caller, with `userId` another member, with `name` somebody from outside. */
export interface InspectionPerformer {
  userId?: string
  name?: string
  company?: string
  qualification?: string
  jobTitle: string
  declaration: 'true'
  /** When it was finished, if it had to wait on the device. */
  capturedAt?: string
  /** Made before the first attempt and sent with each, so that the backend records the inspection once. */
  clientCaptureId?: string
}

export interface InspectionOutcome {
  inspectionId: string
  result: string
  failedItems: number
  findings: number
  assetStatus: string
  nextDueAt: string | null
}

interface SentFile {
  /** Names the stored file. The same for every attempt to send it, so that it arrives once. */
  id?: string
  organizationId: string
  equipmentId: string
  inspectionId: string
}

interface DefectPhoto extends SentFile {
  templateItemId: string
  file: Blob
  fileName: string
}

const backend = backendService({
  unavailable: 'Service unavailable.',
  refused: 'The request was not completed.',
})

const folderOf = ({ organizationId, equipmentId }: SentFile) => `${organizationId}/EQUIPMENT/${equipmentId}`

/** Sends inspections, from the page where they are made and from the device's queue alike. */
class InspectionService {
  recordInspection(
    equipmentId: string,
    templateId: string,
    answers: InspectionAnswer[],
    notes: string,
    performer: InspectionPerformer,
    nextDueAt: string | null,
  ) {
    return backend.call<InspectionOutcome>('record_norva_site_safety_asset_inspection', {
      p_equipment_id: equipmentId,
      p_template_id: templateId,
      p_items: answers,
      p_notes: notes || null,
      p_performer: performer,
      p_next_due_at: nextDueAt || null,
    })
  }

  uploadDefectPhoto(photo: DefectPhoto): Promise<ServiceResult> {
    const { id = crypto.randomUUID(), inspectionId, templateItemId, file, fileName } = photo
    const path = `${folderOf(photo)}/${id}-${storedFileName(fileName)}`
    return storeEvidenceFile(path, file, () =>
      backend.act('record_norva_site_safety_defect_photo', {
        p_inspection_id: inspectionId,
        p_template_item_id: templateItemId,
        p_file_path: path,
      }),
    )
  }

  signInspection(signature: SentFile & { signed: Signature }): Promise<ServiceResult> {
    const { id = crypto.randomUUID(), inspectionId, signed } = signature
    const place = (path: string | null) =>
      backend.act('record_norva_site_safety_inspection_signature', {
        p_inspection_id: inspectionId,
        p_file_path: path,
        p_use_my_signature: !path,
      })
    const path = `${folderOf(signature)}/${id}-signature.png`
    return signed === 'REGISTERED' ? place(null) : storeEvidenceFile(path, signed, () => place(path))
  }
}

export const inspectionService = new InspectionService()
