/*
 * Reads how an asset is maintained and writes its calibrations and settings, through named backend
 * procedures. Reading and both kinds of settings take one call each. Recording a calibration takes
 * up to two steps, since a certificate file has to be stored before the record can refer to it,
 * and both steps carry the same id.
 */
import { backendService } from '@/core/backendService'
import { sendOnce } from '@/core/sendOnce'
import type { ServiceResult } from '@/core/serviceResult'
import type {
  AssetStatus,
  CalibrationResult,
  CalibrationStatus,
  InspectionFrequency,
  InspectionResult,
  InspectionStatus,
} from './assetRecords'
import { assetPapersService } from './assetPapersService'

export interface Calibration {
  id: string
  calibratedAt: string
  result: CalibrationResult
  nextDueAt: string | null
  providerName: string | null
  certificateNumber: string | null
  performedByName: string | null
  performedByJobTitle: string | null
  notes: string | null
  certificateFilePath: string | null
  recordedByName: string | null
  recordedAt: string
}

/** How an asset is kept fit for use. */
export interface AssetMaintenance {
  inspection: {
    required: boolean
    status: InspectionStatus
    lastInspectedAt: string | null
    lastResult: InspectionResult | null
    lastInspectorName: string | null
    lastInspectorJobTitle: string | null
    nextDueAt: string | null
    /**
     * Null means that no schedule is set: readChecklist derives isScheduled from it.
     */
    frequency: InspectionFrequency | null
    customIntervalDays: number | null
  }
  calibration: {
    required: boolean
    status: CalibrationStatus
    lastCalibratedAt: string | null
    lastResult: CalibrationResult | null
    providerName: string | null
    nextDueAt: string | null
  }
  settings: {
    inspectionRequired: boolean
    /** Whether the asset has a value of its own or follows its type. */
    inspectionRequiredSource: 'ASSET' | 'TYPE'
    calibrationRequired: boolean
    calibrationRequiredSource: 'ASSET' | 'TYPE'
    calibrationIntervalDays: number | null
    typeCalibrationIntervalDays: number | null
    calibrationResponsibleUserId: string | null
    /**
     * The type's own value, given apart from inspectionRequired above, which may be the asset's
     * own.
     */
    typeInspectionRequired: boolean
    typeCalibrationRequired: boolean
    calibrationBlocksUse: boolean
  }
  /** Newest first. */
  calibrations: Calibration[]
  /**
   * readChecklist keeps the first ten characters, the day part of an ISO timestamp, and turns null
   * into an empty string.
   */
  suggestedNextInspection: string | null
}

/** What one asset needs. Null follows its type. */
interface AssetSettings {
  inspectionRequired: boolean | null
  calibrationRequired: boolean | null
  calibrationIntervalDays: number | null
  calibrationResponsibleUserId: string | null
}

/**
 * Unlike those of an asset, the flags here cannot be null: a type is what the assets follow. Only
 * the interval may be left open.
 */
interface TypeSettings {
  inspectionRequired: boolean
  calibrationRequired: boolean
  calibrationIntervalDays: number | null
  calibrationBlocksUse: boolean
}

export interface NewCalibration {
  organizationId: string
  assetId: string
  calibratedAt: string
  result: CalibrationResult
  /**
   * An empty string means that no date was entered and is sent as null.
   */
  nextDueAt: string
  providerName: string
  certificateNumber: string
  performerName: string
  performerJob: string
  notes: string
  /**
   * Null when no file was chosen; the upload is then skipped and the record carries no certificate
   * id.
   */
  certificateFile: File | null
}

const backend = backendService({
  unavailable: 'Service unavailable.',
  refused: 'The request was not completed.',
})

class MaintenanceService {
  getMaintenance(assetId: string) {
    return backend.call<AssetMaintenance>('get_norva_site_safety_asset_maintenance', {
      p_equipment_id: assetId,
    })
  }

  /** Stores the certificate first: a calibration without its certificate would look like one that has none. */
  recordCalibration(calibration: NewCalibration) {
    // The id that sendOnce hands over goes to the upload and, as p_capture_id, to the record, so
    // the two belong to the same sending. Calling recordCalibrationAs with ids of another origin
    // would lose that.
    return sendOnce('calibration', calibration, (id) => this.recordCalibrationAs(id, calibration))
  }

  private async recordCalibrationAs(
    id: string,
    calibration: NewCalibration,
  ): Promise<ServiceResult<unknown>> {
    const { organizationId, assetId, certificateFile: file, certificateNumber } = calibration
    // Without a file this is null and nothing is uploaded. With one, the certificate's number
    // becomes the title, or the file's name when the number is empty.
    const certificate =
      file &&
      (await assetPapersService.uploadAs(id, {
        organizationId,
        assetId,
        file,
        fileName: file.name,
        documentKind: 'CALIBRATION_CERTIFICATE',
        title: certificateNumber || file.name,
      }))
    // A failed upload ends here, before anything is recorded, and the caller gets the upload's own
    // failure.
    if (certificate && !certificate.success) return certificate
    return backend.call<{ assetStatus: AssetStatus }>('record_norva_site_safety_calibration', {
      p_equipment_id: assetId,
      p_calibrated_at: calibration.calibratedAt,
      p_result: calibration.result,
      p_next_due_at: calibration.nextDueAt || null,
      p_provider_name: calibration.providerName,
      p_certificate_number: certificateNumber,
      p_performer: { name: calibration.performerName, jobTitle: calibration.performerJob },
      p_certificate_evidence_id: certificate ? certificate.data.documentId : null,
      p_notes: calibration.notes,
      p_capture_id: id,
    })
  }

  /**
   * Leaving a key out and giving it null are different requests: only null asks for the type's
   * value.
   */
  setAssetSettings(assetId: string, settings: Partial<AssetSettings>) {
    return backend.act('set_norva_site_safety_asset_maintenance', {
      p_equipment_id: assetId,
      p_settings: settings,
    })
  }

  /**
   * Reaches beyond one asset: those that have no value of their own follow what is set here.
   */
  setTypeSettings(typeId: string, settings: Partial<TypeSettings>) {
    return backend.act('set_norva_site_safety_asset_type_settings', {
      p_asset_type_id: typeId,
      p_settings: settings,
    })
  }
}

export const maintenanceService = new MaintenanceService()
