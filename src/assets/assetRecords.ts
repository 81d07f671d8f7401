import type { InspectionAnswer } from '@/offline/inspectionService'

/** Whether an asset may be used, and if not, why. The backend works it out from everything that is known of it. */
export const ASSET_STATUSES = [
  'AVAILABLE',
  'INSPECTION_DUE',
  'INSPECTION_OVERDUE',
  'FAILED',
  'BLOCKED',
  'CERTIFICATE_EXPIRED',
  'CALIBRATION_EXPIRED',
  'CALIBRATION_FAILED',
  'UNDER_MAINTENANCE',
  'OUT_OF_SERVICE',
  'RETIRED',
] as const
export type AssetStatus = (typeof ASSET_STATUSES)[number]

/** Whether work may go on with an asset of this status. */
export const mayBeUsed = (status: AssetStatus) => status === 'AVAILABLE' || status === 'INSPECTION_DUE'

/** What people decide about an asset. */
export const LIFECYCLE_STATUSES = ['IN_SERVICE', 'UNDER_MAINTENANCE', 'OUT_OF_SERVICE', 'RETIRED'] as const
export type LifecycleStatus = (typeof LIFECYCLE_STATUSES)[number]

export type InspectionStatus =
  | 'NOT_REQUIRED'
  | 'NOT_INSPECTED'
  | 'FAILED'
  | 'OVERDUE'
  | 'DUE_TODAY'
  | 'DUE_SOON'
  | 'OK'

export type CalibrationStatus =
  | 'NOT_REQUIRED'
  | 'NOT_CALIBRATED'
  | 'FAILED'
  | 'OUT_OF_TOLERANCE'
  | 'EXPIRED'
  | 'DUE_TODAY'
  | 'DUE_SOON'
  | 'VALID'

export type InspectionResult = 'PASS' | 'FAIL' | 'NA' | 'CONDITIONAL'
export type CalibrationResult = 'PASS' | 'OUT_OF_TOLERANCE' | 'FAILED'

export const INSPECTION_FREQUENCIES = [
  'DAILY',
  'WEEKLY',
  'MONTHLY',
  'QUARTERLY',
  'ANNUAL',
  'BEFORE_USE',
  'AFTER_REPAIR',
  'AFTER_INCIDENT',
  'AFTER_RELOCATION',
  'BEFORE_CRITICAL_ACTIVITY',
  'CUSTOM',
] as const
export type InspectionFrequency = (typeof INSPECTION_FREQUENCIES)[number]

export const ANSWER_TYPES = [
  'PASS_FAIL',
  'NUMERIC',
  'TEXT',
  'DATE',
  'ATTACHMENT',
  'PHOTO',
  'SIGNATURE',
] as const

/** What it means when an item of a checklist fails. */
export const ITEM_IMPACTS = [
  'INFORMATIONAL',
  'OBSERVATION',
  'CORRECTIVE_ACTION_REQUIRED',
  'PERMIT_BLOCKING',
  'ASSET_USE_BLOCKING',
] as const
export type ItemImpact = (typeof ITEM_IMPACTS)[number]

/** An asset as lists show it. */
export interface AssetListItem {
  id: string
  name: string
  assetCode: string | null
  serialNumber: string | null
  familyName: string
  familyNameAr: string | null
  typeId: string
  typeName: string
  typeNameAr: string | null
  siteId: string | null
  departmentArea: string | null
  ownerContractor: string | null
  responsibleUserId: string | null
  lifecycleStatus: LifecycleStatus
  status: AssetStatus
  lastInspectedAt: string | null
  lastResult: InspectionResult | null
  nextDueAt: string | null
  openFindings: number
  createdAt: string
  inspectionStatus: InspectionStatus
  calibrationStatus: CalibrationStatus
  lastCalibratedAt: string | null
  nextCalibrationAt: string | null
}

/** A family or a type of assets. Without an organisation it is built in. */
interface CatalogueEntry {
  id: string
  code: string
  name: string
  nameAr: string | null
  organizationId: string | null
}
export type AssetFamily = CatalogueEntry
export type AssetType = CatalogueEntry & { familyId: string }

export interface AssetRecord {
  id: string
  name: string
  assetCode: string | null
  serialNumber: string | null
  typeId: string
  manufacturer: string | null
  model: string | null
  departmentArea: string | null
  ownerContractor: string | null
  installationDate: string | null
  responsibleUserId: string | null
  lifecycleStatus: LifecycleStatus
  notes: string | null
  createdAt: string
}

export interface AssetKpis {
  totalActiveAssets: number
  inspectionsDue: number
  overdueInspections: number
  failedAssets: number
  blockedAssets: number
  criticalFindings: number
  certificatesExpiringWithin7Days: number
  expiredCertificates: number
  openCorrectiveActions: number
  calibrationsDueWithin30Days: number
  calibrationsExpired: number
  calibrationsFailed: number
}

export interface AssetCertificate {
  id: string
  certificateType: string
  certificateNumber: string | null
  issuedBy: string | null
  issuedAt: string | null
  expiresAt: string | null
  isAssetUseBlocking: boolean
  createdBy: string | null
  createdAt: string
}

export interface InspectionSchedule {
  frequency: InspectionFrequency
  customIntervalDays: number | null
  /** Whether it is the asset's own, or that of all assets of its type. */
  scope: 'ASSET' | 'TYPE'
}

export interface InspectionTemplate {
  id: string
  organizationId: string | null
  assetTypeId: string
  name: string
  nameAr: string | null
  version: number
  status: 'DRAFT' | 'ACTIVE' | 'RETIRED'
  sourceNote: string | null
  createdAt: string
}

export interface InspectionTemplateItem {
  id: string
  position: number
  name: string
  nameAr: string | null
  description: string | null
  answerType: (typeof ANSWER_TYPES)[number]
  isRequired: boolean
  impact: ItemImpact
  evidenceRequired: boolean
  certificateRequired: boolean
}

/** What the item is to do when it fails. Only a choice can fail: a date or a number is recorded, whatever it says. */
export function blockingOf({ answerType, impact }: Pick<InspectionTemplateItem, 'answerType' | 'impact'>) {
  if (impact !== 'ASSET_USE_BLOCKING' && impact !== 'PERMIT_BLOCKING') return null
  return answerType === 'PASS_FAIL' ? impact : 'onlyRecorded'
}

export interface DueChecklists {
  assets: (Pick<AssetRecord, 'id' | 'name' | 'assetCode' | 'typeId'> & {
    qrToken: string | null
    isScheduled: boolean
  })[]
  templates: (Pick<InspectionTemplate, 'id' | 'assetTypeId' | 'name' | 'nameAr' | 'version'> & {
    items: InspectionTemplateItem[]
  })[]
}

export interface InspectionRecord {
  id: string
  templateId: string | null
  result: InspectionResult
  notes: string | null
  inspectedAt: string
  /** Who entered it. */
  inspectedBy: string
  nextDueAt: string | null
  /** Who made it: a member, or by name somebody from outside. */
  performedByUserId: string | null
  performedByName: string | null
  performedByCompany: string | null
  performedByQualification: string | null
  performedByJobTitle: string | null
  signaturePath: string | null
  createdAt: string
}

export interface InspectionItemResult {
  templateItemId: string
  outcome: InspectionAnswer['outcome'] | null
  numericValue: number | null
  textValue: string | null
  dateValue: string | null
  notes: string | null
}

export interface AssetFinding {
  id: string
  equipmentId: string
  inspectionId: string | null
  severity: 'LOW' | 'MEDIUM' | 'HIGH' | 'CRITICAL'
  impact: ItemImpact
  defectCategory: 'A' | 'B' | 'C' | null
  /** In the interface language, as far as the checklist has it. */
  description: string
  /** What the inspector saw. */
  notes: string | null
  responsibleUserId: string | null
  dueDate: string | null
  status: 'OPEN' | 'CLOSED'
  closureNote: string | null
  closedBy: string | null
  closedAt: string | null
  createdAt: string
}

/** Something that has to be put right before the asset may be used. */
export interface ReasonAgainstUse {
  kind: 'FINDING' | 'CERTIFICATE' | 'CONTRACTOR' | 'CALIBRATION' | 'LIFECYCLE'
  /** The defect, the certificate's type, the contractor, the calibration's status, or why somebody took it out of service. */
  name: string
  nameAr: string | null
  date: string | null
  /** What the inspector saw. */
  notes: string | null
}

export const EXAMINATION_BASES = [
  'SIX_MONTHS',
  'TWELVE_MONTHS',
  'WRITTEN_SCHEME',
  'AFTER_INSTALLATION',
  'EXCEPTIONAL',
] as const

export interface AssetDetails {
  familyCode: string
  contractorId: string | null
  contractorName: string | null
  contractorStatus: string | null
  safeWorkingLoad: number | null
  safeWorkingLoadUnit: 't' | 'kg' | null
  examinationBasis: (typeof EXAMINATION_BASES)[number] | null
  reasonsAgainstUse: ReasonAgainstUse[]
}

/** What somebody may add to an asset's papers. */
export const UPLOADABLE_DOCUMENT_KINDS = ['CERTIFICATE', 'MANUFACTURER_DOCUMENT', 'MANUAL', 'OTHER'] as const

export type DocumentKind =
  | (typeof UPLOADABLE_DOCUMENT_KINDS)[number]
  | 'ASSET_PASSPORT'
  | 'INSPECTION_REPORT'
  | 'CALIBRATION_CERTIFICATE'
  | 'DEFECT_PHOTO'

export interface AssetDocument {
  id: string
  documentKind: DocumentKind | null
  title: string | null
  filePath: string
  createdAt: string
  relatedInspectionId: string | null
  /** Only set on photographs of defects. */
  relatedFindingId: string | null
  /** Whether whoever scans the asset's label sees it. */
  isPublicViaQr: boolean
}

/** What a scan of an asset's label shows. */
export interface AssetDocumentPackage {
  asset: {
    id: string
    name: string
    assetCode: string | null
    typeName: string
    typeNameAr: string | null
    status: AssetStatus
    siteName: string | null
    departmentArea: string | null
    ownerContractor: string | null
    reasonsAgainstUse: ReasonAgainstUse[]
  }
  openFindings: number
  /** With which it may be used until they have to be repaired. */
  defects: {
    id: string
    name: string
    nameAr: string | null
    notes: string | null
    repairBy: string
  }[]
  inspection: {
    required: boolean
    status: InspectionStatus
    lastInspectedAt: string | null
    nextDueAt: string | null
  }
  calibration: {
    required: boolean
    status: CalibrationStatus
    lastCalibratedAt: string | null
    lastResult: CalibrationResult | null
    nextDueAt: string | null
  }
  calibrations: {
    id: string
    calibratedAt: string
    result: CalibrationResult
    providerName: string | null
    certificateNumber: string | null
    notes: string | null
    certificateFilePath: string | null
  }[]
  certificates: {
    id: string
    certificateType: string
    certificateNumber: string | null
    expiresAt: string | null
    expired: boolean
  }[]
  documents: Pick<AssetDocument, 'id' | 'title' | 'filePath' | 'documentKind' | 'createdAt'>[]
  inspections: {
    id: string
    inspectorName: string | null
    inspectorJobTitle: string | null
    inspectedAt: string
    result: InspectionResult
    recordedByName: string | null
    recordedAt: string
  }[]
}
