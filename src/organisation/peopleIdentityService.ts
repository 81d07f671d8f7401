import { backendService, listOf } from '@/core/backendService'
import { storeEvidenceFile } from '@/core/storeEvidenceFile'

/** What people do on site. */
export interface JobFunction {
  key: string
  nameEn: string
  nameAr: string
  /** People with this job function work for a contractor, which must be chosen. */
  contractorSide: boolean
  /** The roles that people with this job function may have. */
  allowedRoles: string[]
}

export const SIGNATURE_STATUSES = ['NONE', 'ACTIVE', 'SUPERSEDED', 'SUSPENDED', 'REVOKED'] as const

export interface PersonIdentity {
  userId: string
  personNumber: string | null
  /** A job function's key; `ORGANIZATION_OWNER` for an owner. */
  jobFunction: string | null
  contractorId: string | null
  contractorName: string | null
  signatureStatus: (typeof SIGNATURE_STATUSES)[number]
  signatureVersion: number | null
}

export interface MyIdentity {
  personNumber: string | null
  jobFunction: string | null
  jobFunctionEn: string | null
  jobFunctionAr: string | null
  /** The approved signature; its version rises by one with each replacement. */
  signature: { version: number } | null
}

/** What somebody who was deactivated leaves behind. */
export interface DeactivationResult {
  sessionsRevoked: number
  pendingApprovals: number
  permitResponsibilities: number
}

export const CSO_STATUSES = ['ACTIVE', 'SUSPENDED', 'REVOKED'] as const

/** Who may sign a permit as a contractor's safety officer. */
export interface ContractorSafetyOfficer {
  id: string
  fullName: string
  personNumber: string | null
  /** All, when none is named. */
  permitTypes: string[]
  validFrom: string
  validTo: string | null
  status: (typeof CSO_STATUSES)[number]
  statusReason: string | null
}

const backend = backendService({ unavailable: 'Service unavailable.' })

class PeopleIdentityService {
  listJobFunctions() {
    return backend.call('list_norva_site_safety_job_functions', {}, { gives: listOf<JobFunction> })
  }

  getMyIdentity() {
    return backend.call<MyIdentity | null>('get_my_norva_site_safety_identity')
  }

  listPeopleIdentity() {
    return backend.call('list_norva_site_safety_people_identity', {}, { gives: listOf<PersonIdentity> })
  }

  setJobFunction(userId: string, jobFunction: string, contractorId: string | null = null) {
    return backend.call('set_norva_site_safety_user_job_function', {
      p_user_id: userId,
      p_job_function: jobFunction,
      p_contractor_id: contractorId,
    })
  }

  /** Deactivating tells what the person still holds. */
  setUserStatus(userId: string, status: 'active' | 'suspended', reason: string) {
    // Whoever is reactivated leaves nothing behind.
    return backend.call<DeactivationResult | { success: true }>('set_norva_site_safety_user_status', {
      p_user_id: userId,
      p_status: status,
      p_reason: reason,
    })
  }

  reassignFinalApprovals(fromUserId: string, toUserId: string) {
    return backend.call('reassign_norva_site_safety_final_approvals', {
      p_from_user: fromUserId,
      p_to_user: toUserId,
    })
  }

  /** `permitTypes` are what a restricted contractor may still do. */
  setContractorStatus(contractorId: string, status: string, reason: string, permitTypes: string[]) {
    return backend.act('set_norva_site_safety_contractor_status', {
      p_contractor_id: contractorId,
      p_status: status,
      p_reason: reason,
      p_permit_types: permitTypes,
    })
  }

  listCsos(contractorId: string) {
    return backend.call(
      'list_norva_site_safety_csos',
      { p_contractor_id: contractorId, p_permit_id: null },
      { gives: listOf<ContractorSafetyOfficer> },
    )
  }

  /** Changes only the given fields; without an id it designates somebody. */
  saveCso(id: string | null, fields: object) {
    return backend.callOnce('save_norva_site_safety_cso', { p_id: id, p_fields: fields })
  }

  /** Makes an image the approved signature of whoever is signed in. */
  registerSignature(organizationId: string, userId: string, image: Blob) {
    const extension = image.type === 'image/jpeg' ? 'jpg' : 'png'
    const path = `${organizationId}/SIGNATURE_CREDENTIAL/${userId}/${crypto.randomUUID()}.${extension}`
    return storeEvidenceFile(path, image, () =>
      backend.call('register_norva_site_safety_signature', { p_path: path, p_confirmed: true }),
    )
  }
}

export const peopleIdentityService = new PeopleIdentityService()
