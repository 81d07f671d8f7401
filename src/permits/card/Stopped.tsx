import { useTranslation } from 'react-i18next'
import { DotLine } from '@/ui/DotLine'
import { Notice } from '@/ui/Notice'
import { type Permit, realBlockers } from '../permitRecords'
import { StopReason } from './StopReason'

/** That nobody may go on, why, and who can change it. */
export function Stopped({ permit }: { permit: Permit }) {
  const { t } = useTranslation('permits')
  const { suspendedTrigger, suspendedReason, officer } = permit
  return (
    <Notice tone="danger" title={t('life.stopped')}>
      <DotLine>
        {/* Where nobody typed a reason, it is the reason. */}
        {suspendedTrigger && !suspendedReason?.includes(suspendedTrigger) && t(`trigger.${suspendedTrigger}`)}
        {suspendedReason && <StopReason reason={suspendedReason} />}
      </DotLine>
      {/* As long as something stands in its way, the officer can do nothing. */}
      {officer && realBlockers(permit).length === 0 && (
        <bdi>{t('route.waitingFor', { name: officer.name })}</bdi>
      )}
    </Notice>
  )
}
