import { useTranslation } from 'react-i18next'
import { Emphasis } from '@/ui/Emphasis'
import type { PermitCheck } from '../permitRecords'

/** How far what a check is linked to has come. A change that nobody has approved stops no permit. */
export function LinkedStatus({ check: { requiresLink, linkedStatus } }: { check: PermitCheck }) {
  const { t } = useTranslation('permits')
  if (!linkedStatus) return null
  const status = t(`status.${linkedStatus}`)
  const isApproved = requiresLink !== 'MOC' || linkedStatus === 'APPROVED' || linkedStatus === 'CLOSED'
  return isApproved ? status : <Emphasis tone="danger">{status}</Emphasis>
}
