/*
 * Turns typed text into a LIMIT proposal for one reference, or into a failed result without
 * calling the service, so that callers handle both alike.
 */
import { useTranslation } from 'react-i18next'
import { fail } from '@/core/serviceResult'
import { policyService, type PolicyRuleProposal } from '@/limits/policyService'

/** Sends a typed value for approval, unless it is none. */
export function useLimitProposal(referenceId: string) {
  const { t } = useTranslation('policies')
  return async (typed: string, limit: Omit<PolicyRuleProposal, 'referenceId' | 'kind' | 'value'>) => {
    // Empty text gives NaN and fails the check below; 0 passes it and -1 does not.
    const value = Number.parseFloat(typed)
    return Number.isFinite(value) && value >= 0
      ? policyService.propose({ ...limit, referenceId, kind: 'LIMIT', value })
      : fail(t('document.invalidValue'))
  }
}
