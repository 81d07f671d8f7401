/*
 * Carries out an invitation in up to three backend steps: invite, set the role, set the job
 * function. The later steps need the user id that the first one gives, so the order is fixed.
 */
import { peopleIdentityService, type JobFunction } from '../peopleIdentityService'
import type { RoleKey } from '@/core/roles'
import { fail, ok, type ServiceResult } from '@/core/serviceResult'
import { governanceRepository } from '../governanceRepository'
import { peopleRepository } from '../peopleRepository'

export interface Invitation {
  fullName: string
  email: string
  jobFunction: JobFunction
  contractorId: string | null
  role: RoleKey
}

interface Invited {
  emailSent: boolean
  emailError: string | null
  /** Why the person has no job function yet. */
  failure: string
}

/** Invites somebody, and then gives them their place. Whoever works on permits only begins with a viewer's rights. */
export async function invite(invitation: Invitation): Promise<ServiceResult<Invited>> {
  const { fullName, email, jobFunction, contractorId, role } = invitation
  // Such a person is invited as 'viewer' and gets the real role in a second call.
  const isForPermits = role === 'work_supervisor'
  const invited = await peopleRepository.invitePerson({
    email: email.trim(),
    fullName: fullName.trim(),
    roleKey: isForPermits ? 'viewer' : role,
  })
  if (!invited.data) return fail(invited.message ?? '')
  const { userId, emailSent, emailError } = invited.data
  if (isForPermits) {
    const confined = await governanceRepository.setUserRole(userId, role)
    // A failed role change is returned as it is, and no job function is set.
    if (!confined.success) return confined
  }
  // A contractor left over from an earlier choice in the form is dropped here.
  const placed = await peopleIdentityService.setJobFunction(
    userId,
    jobFunction.key,
    jobFunction.contractorSide ? contractorId : null,
  )
  // A failure to set the job function does not fail the whole, because the invitation has gone
  // through; its message travels along instead.
  return ok({ emailSent, emailError, failure: placed.message ?? '' })
}
