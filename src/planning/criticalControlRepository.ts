/*
 * Reads, saves and verifies critical controls through named backend procedures, and holds the
 * value lists and record shapes that go with them. Each control arrives with its verifications
 * inside it, and openFailures picks from these what still stands against it. A verification is the
 * most involved call: one id from sendOnce goes into both the record and the path of its evidence
 * file, and with a file the recording is handed to storeEvidenceFile instead of being called
 * directly.
 */
import { backendService, listOf, nothing } from '@/core/backendService'
import { sendOnce } from '@/core/sendOnce'
import { storeEvidenceFile } from '@/core/storeEvidenceFile'
import { attachmentObjectPath } from '@/organisation/attachmentsRepository'
import type { PermitType } from '@/work/permitTypes'
import type { SafetyActivityKey } from '@/work/activities'

/**
 * VerificationResult is derived from this list, so a value added here widens the type. Maps keyed
 * by the result, such as the badges of VerificationLine, then need an entry for it, and
 * openFailures has to be checked as well, since it names its two failing results by hand.
 */
export const VERIFICATION_RESULTS = ['VERIFIED', 'FAILED', 'UNKNOWN', 'NOT_APPLICABLE'] as const
export type VerificationResult = (typeof VERIFICATION_RESULTS)[number]

/** Who checks, from whoever works there up to the management. */
export const VERIFICATION_LEVELS = [1, 2, 3, 4] as const
export type VerificationLevel = (typeof VERIFICATION_LEVELS)[number]

export const CONTROL_FAILURE_RESPONSES = ['ATTENTION', 'SUSPEND', 'STOP_WORK', 'ESCALATE'] as const

/** How a control stands, for the site or on one permit, and the status as which a badge shows that. */
export const CONTROL_STATE_TONES = {
  NOT_VERIFIED: 'PENDING',
  VERIFIED: 'VALID',
  FAILED: 'FAIL',
  UNKNOWN: 'FAIL',
  EXPIRED: 'EXPIRED',
  NOT_APPLICABLE: 'NA',
  REQUIRES_REVALIDATION: 'PENDING',
} as const
/**
 * Taken from the keys of the tones, so a state can't be added without also choosing the badge
 * status that shows it.
 */
export type ControlState = keyof typeof CONTROL_STATE_TONES

/** All that somebody may let a permit go on without, for a while. */
export const ACCEPTABLE_BLOCK_CODES = [
  'SIMOPS_BLOCK',
  'CONTRACTOR_NOT_ACTIVE',
  'CONTRACTOR_INSURANCE_EXPIRED',
  'CONTRACTOR_DOCUMENT_EXPIRED',
  'CONTRACTOR_PREQUAL_INVALID',
  'WORKER_CONTRACTOR_NOT_ACTIVE',
] as const

export interface ControlVerification {
  id: string
  result: VerificationResult
  level: VerificationLevel
  verifiedBy: string
  verifierName: string
  verifiedAt: string
  version: number
  /** None for the whole site. */
  permitId: string | null
  permitNumber: string | null
  note: string | null
  resolvesId: string | null
  /**
   * This flag sits on the failure itself, while resolvesId sits on the later check and names the
   * one it answers. openFailures reads the flag and doesn't follow resolvesId through the list.
   */
  resolved: boolean
  evidencePath: string | null
}

export interface CriticalControl {
  id: string
  code: string
  titleAr: string
  titleEn: string
  hazard: string
  unwantedEvent: string
  objective: string
  performanceRequirement: string
  ownerUserId: string | null
  ownerName: string | null
  implementationResponsibility: string
  verificationResponsibility: string
  requiredCompetency: SafetyActivityKey | null
  verificationMethod: string
  frequencyDays: number
  evidenceRequired: boolean
  failureResponse: (typeof CONTROL_FAILURE_RESPONSES)[number]
  scope: 'PERMIT' | 'SITE'
  permitTypes: PermitType[]
  projectId: string | null
  levelsRequired: VerificationLevel
  independent: boolean
  effectiveFrom: string
  effectiveTo: string | null
  status: 'ACTIVE' | 'RETIRED'
  version: number
  siteState: ControlState | null
  verifications: ControlVerification[]
}

export interface ControlVerificationInput {
  organizationId: string
  /** In the version that was read. */
  control: Pick<CriticalControl, 'id' | 'version'>
  permitId: string | null
  level: number
  result: VerificationResult
  note: string
  resolvesId: string | null
  file: File | null
}

/** Failures, and what nobody could confirm, until a later pass names them. */
export const openFailures = ({ verifications }: Pick<CriticalControl, 'verifications'>) =>
  verifications.filter(({ result, resolved }) => (result === 'FAILED' || result === 'UNKNOWN') && !resolved)

const backend = backendService({ unavailable: 'Service unavailable.', dropsStage: true })

class CriticalControlRepository {
  list() {
    return backend.call('list_norva_site_safety_critical_controls', {}, { gives: listOf<CriticalControl> })
  }

  /**
   * The id is passed on as given, null included. The fields are typed as a plain object, so the
   * compiler doesn't check their names or values here.
   */
  save(id: string | null, fields: object) {
    return backend.callOnce(
      'save_norva_site_safety_critical_control',
      { p_id: id, p_fields: fields },
      { gives: nothing },
    )
  }

  /**
   * Takes organizationId, control and file out of the input; what remains in verification is the
   * permit, level, result, note and resolved check. The organisation serves just to build the
   * file's path and isn't an argument of the recording call.
   */
  verify({ organizationId, control, file, ...verification }: ControlVerificationInput) {
    const { id: entityId, version } = control
    // Control, version, answers and file together describe this sending to sendOnce. The id that
    // it hands back is used twice below, as p_capture_id and in the file's path, which ties the
    // stored file to its record.
    return sendOnce('control verification', [entityId, version, verification, file], (id) => {
      // Kept as a function of the path because the two ways below differ in nothing else: null
      // without a file, the object path with one.
      const record = (path: string | null) =>
        backend.act('verify_norva_site_safety_critical_control', {
          p_control_id: entityId,
          p_permit_id: verification.permitId,
          p_level: verification.level,
          p_result: verification.result,
          p_note: verification.note,
          p_evidence_path: path,
          p_resolves_id: verification.resolvesId,
          p_version: version,
          p_capture_id: id,
        })
      // Without a file there is nothing to store, so the check is recorded at once with no
      // evidence path.
      if (!file) return record(null)
      const entity = 'CRITICAL_CONTROL'
      const path = attachmentObjectPath({ organizationId, entity, entityId, fileName: file.name, id })
      // The recording is passed as a callback rather than started here, which leaves its timing to
      // storeEvidenceFile. Calling record first would name a path at which no file may be stored
      // yet.
      return storeEvidenceFile(path, file, () => record(path))
    })
  }
}

export const criticalControlRepository = new CriticalControlRepository()
