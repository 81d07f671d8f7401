import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import type { ReportId } from './reportTable'

/**
 * What everybody but the owner has to know of a list of tasks, method statements or risk assessments: it may lack some.
 * Nothing for a register whose records all members see.
 */
export function useSharedOnly(register: ReportId = 'methodStatements') {
  const { t } = useTranslation('common')
  const { profile } = useAuth()
  return register !== 'methodStatements' || profile?.isOwner
    ? ''
    : t('sharedOnly', { name: profile?.fullName })
}
