/*
 * Shows a change as a row of badges: its status, then work done ahead of approval, its risk and
 * its open impacts where these apply. The tables below map the change's own values to statuses
 * that StatusBadge knows, while the labels are translated from the original values.
 */
import { useTranslation } from 'react-i18next'
import { StatusBadge } from '@/ui/StatusBadge'
import type { MocRecord } from '../mocRepository'
import { awaitsDecision } from './mocSteps'

/**
 * Only the look is borrowed: a SUBMITTED change is drawn as PENDING but labelled with its own
 * status.
 */
const MOC_STATUS_BADGES = {
  DRAFT: 'DRAFT',
  SUBMITTED: 'PENDING',
  APPROVED: 'APPROVED',
  REJECTED: 'REJECTED',
  IMPLEMENTED: 'IN_PROGRESS',
  CLOSED: 'CLOSED',
  CANCELLED: 'CANCELLED',
} as const

/**
 * Looked up by the risk before the measures, so a change from HIGH to LOW is still drawn as
 * REJECTED.
 */
const MOC_RISK_BADGES = { LOW: 'VALID', MEDIUM: 'PENDING', HIGH: 'REJECTED' } as const

/** How a change stands, how dangerous it is, and whether what it touches is settled. */
export function MocBadges({ change }: { change: MocRecord }) {
  const { t } = useTranslation('moc')
  // With 3 impacts open the last badge counts 3, as danger if at least one is undecided and as
  // warning if none is; with 0 open it is left out.
  const { status, riskBefore, riskAfter, impactsOpen, impactsUndecided } = change
  return (
    <>
      <StatusBadge status={MOC_STATUS_BADGES[status]}>{t(`status.${status}`)}</StatusBadge>
      {status === 'IMPLEMENTED' && awaitsDecision(change) && (
        <StatusBadge status="PENDING">{t('status.SUBMITTED')}</StatusBadge>
      )}
      {/* Whoever refused or cancelled it has not undone it. */}
      {change.implementedBeforeApproval && status !== 'IMPLEMENTED' && status !== 'CLOSED' && (
        <StatusBadge status="danger">{t('status.IMPLEMENTED')}</StatusBadge>
      )}
      {riskBefore && (
        <StatusBadge status={MOC_RISK_BADGES[riskBefore]}>
          {t('riskShort', {
            before: t(`risk.${riskBefore}`),
            after: riskAfter ? t(`risk.${riskAfter}`) : '—',
          })}
        </StatusBadge>
      )}
      {impactsOpen > 0 && (
        <StatusBadge status={impactsUndecided > 0 ? 'danger' : 'warning'}>
          {t('impacts.openCount', { count: impactsOpen })}
        </StatusBadge>
      )}
    </>
  )
}
