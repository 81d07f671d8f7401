import { useTranslation } from 'react-i18next'
import { Note } from '@/ui/Note'
import { Notice } from '@/ui/Notice'
import { Stack } from '@/ui/Stack'
import { describeBlocker } from '../describeBlocker'
import { type Permit, realBlockers } from '../permitRecords'
import { StepForm } from '../steps/StepForm'
import type { PermitPage } from '../usePermitPage'

interface SubmitStepProps {
  permit: Permit
  page: PermitPage
  onClose: () => void
}

/** What is still missing, and then the requester's signature. */
export function SubmitStep({ permit, page, onClose }: SubmitStepProps) {
  const { t } = useTranslation('permits')
  const blockers = realBlockers(permit)
  if (permit.status !== 'DRAFT') return <Note>{t('wizard.alreadySubmitted')}</Note>
  return (
    <Stack>
      <strong>{t('wizard.review')}</strong>
      {blockers.length > 0 ? (
        <Notice tone="danger" title={t('wizard.fixFirst')}>
          <ul>
            {blockers.map((blocker) => (
              <li key={JSON.stringify(blocker)}>{describeBlocker(blocker)}</li>
            ))}
          </ul>
        </Notice>
      ) : (
        <Notice tone="success">{t('wizard.readyForReview')}</Notice>
      )}
      {permit.requestedBy !== page.me?.id && <Note>{t('wizard.onlyRequesterSubmits')}</Note>}
      {blockers.length === 0 && permit.requestedBy === page.me?.id && (
        <StepForm form="submit" permit={permit} page={page} canCancel={false} onClose={onClose} />
      )}
    </Stack>
  )
}
