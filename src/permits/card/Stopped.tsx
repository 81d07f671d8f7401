import { useTranslation } from 'react-i18next'
import { reasonText } from '@/core/reasonText'
import { DotLine } from '@/ui/DotLine'
import { Notice } from '@/ui/Notice'
import { type Permit, realBlockers } from '../permitRecords'
import { StopReason } from './StopReason'

/** What somebody chose when they stopped the work, where its reason does not say that already. */
function chosenTrigger({ suspendedTrigger, suspendedReason, links }: Permit) {
  const reasons = suspendedReason?.split(' · ') ?? []
  // Where the permit above was stopped, its number comes first.
  const first = reasons.find((reason) => reason !== links.parent?.permitNumber) ?? ''
  // What the application stops by itself begins with what is wrong.
  const isSaid = reasonText(first) !== first || reasons.includes(suspendedTrigger ?? '')
  return isSaid ? null : suspendedTrigger
}

/** That nobody may go on, why, and who can change it. */
export function Stopped({ permit }: { permit: Permit }) {
  const { t } = useTranslation('permits')
  const { suspendedReason, officer } = permit
  const trigger = chosenTrigger(permit)
  return (
    <Notice tone="danger" title={t('life.stopped')}>
      <DotLine>
        {trigger && t(`trigger.${trigger}`)}
        {suspendedReason && <StopReason reason={suspendedReason} />}
      </DotLine>
      {/* As long as something stands in its way, the officer can do nothing. */}
      {officer && realBlockers(permit).length === 0 && (
        <bdi>{t('route.waitingFor', { name: officer.name })}</bdi>
      )}
    </Notice>
  )
}
