/*
 * Turns a contractor's status and the state of its documents into up to three badges. Status and
 * papers are judged separately, so a suspended contractor with two expired papers shows both
 * facts.
 */
import { useTranslation } from 'react-i18next'
import type { Contractor, ContractorStatus } from '@/registers/contractorRecords'
import { StatusBadge } from '@/ui/StatusBadge'
import { documentSummary } from './documentSummary'

/**
 * Several statuses borrow the look of another: SUSPENDED and EXCLUDED share one and differ only by
 * their text. The Record type demands an entry for every ContractorStatus.
 */
export const STATUS_BADGES: Record<ContractorStatus, string> = {
  ACTIVE: 'ACTIVE',
  RESTRICTED: 'EXPIRING_SOON',
  SUSPENDED: 'SUSPENDED',
  EXCLUDED: 'SUSPENDED',
  INACTIVE: 'CLOSED',
}

/** What is against a contractor; nothing for one in good order. */
export function ContractorBadges({ contractor }: { contractor: Contractor }) {
  const { t } = useTranslation('registers')
  const { status } = contractor
  const { expired, expiring } = documentSummary(contractor)
  return (
    <>
      {status !== 'ACTIVE' && (
        <StatusBadge status={STATUS_BADGES[status]}>{t(`contractors.statuses.${status}`)}</StatusBadge>
      )}
      {expired > 0 && (
        <StatusBadge status="EXPIRED">{t('contractors.expired', { count: expired })}</StatusBadge>
      )}
      {expiring > 0 && (
        <StatusBadge status="EXPIRING_SOON">{t('contractors.expiring', { count: expiring })}</StatusBadge>
      )}
    </>
  )
}
