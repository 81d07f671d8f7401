import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { Notice } from '@/ui/Notice'
import { isWorking, type Permit, type PermitLine } from '../permitRecords'
import { StepForm } from '../steps/StepForm'
import { stopCalls } from '../urgentCalls'
import type { PermitPage } from '../usePermitPage'

/** A permit that cannot be read, as without a network. Its work can be stopped all the same. */
export function UnreadCard({ permit, page }: { permit: PermitLine; page: PermitPage }) {
  const { t } = useTranslation(['permits', 'shell'])
  const [isStopping, setStopping] = useState(false)
  const { waiting } = stopCalls.useCalls()
  if (!isStopping && waiting.some(({ content }) => content.permitId === permit.id))
    return <Notice tone="danger" title={t('shell:offline.stopWaits')} />
  if (!page.canWrite || !isWorking(permit.status)) return null
  if (!isStopping)
    return (
      <Button variant="danger" onClick={() => setStopping(true)}>
        {t('act.SUSPEND')}
      </Button>
    )
  // This form needs nothing that only a whole permit has.
  return <StepForm form="suspend" permit={permit as Permit} page={page} onClose={() => setStopping(false)} />
}
