/*
 * Shows a draft permit's blockers, later blockers and warnings, and ends with the submit form once
 * nothing blocks it and the reader is its requester. Codes from both blocker lists run through
 * `wayTo`, which turns a code into a jump to the step where it can be met. The position of a group
 * in `MET_ON` is the step number given to `onStep`, so the groups must stay in the order of the
 * steps.
 */
import { useTranslation } from 'react-i18next'
import { Emphasis } from '@/ui/Emphasis'
import { Note } from '@/ui/Note'
import { Notice } from '@/ui/Notice'
import { Stack } from '@/ui/Stack'
import { Blockers } from '../card/Blockers'
import { Warnings } from '../card/Warnings'
import { type Permit, realBlockers } from '../permitRecords'
import { StepForm } from '../steps/StepForm'
import type { PermitPage } from '../usePermitPage'

/** What can be met on each step of the form. */
const MET_ON = [
  [
    'WORKER_NOT_COMPETENT',
    'COMPETENCY_REQUIREMENT_MISSING',
    'ACK_NO_PERSONS',
    'ASSET_NOT_AVAILABLE',
    'LIFTING_NEEDS_ASSET',
  ],
  ['CHECKS_OPEN', 'LINKED_DOCUMENT_MISSING'],
  ['PRECAUTION_NO_NOTE'],
  [
    'LIFT_DATA_MISSING',
    'LIFT_OVER_CAPACITY',
    'EXCAVATION_DATA_MISSING',
    'FALL_CLEARANCE_MISSING',
    'FALL_CLEARANCE_INSUFFICIENT',
    'LIVE_QUESTIONS_MISSING',
    'LIVE_WORK_NOT_JUSTIFIED',
  ],
]

interface SubmitStepProps {
  permit: Permit
  page: PermitPage
  onStep: (step: number) => void
  onClose: () => void
}

/** What is still missing, and then the requester's signature. */
export function SubmitStep({ permit, page, onStep, onClose }: SubmitStepProps) {
  const { t } = useTranslation('permits')
  const blockers = realBlockers(permit)
  // Everything below applies to a DRAFT only. The hook above has to run before this return, since
  // hooks must be called in the same order on each render.
  if (permit.status !== 'DRAFT') return <Note>{t('wizard.alreadySubmitted')}</Note>
  const wayTo = (code: string) => {
    // CHECKS_OPEN is in the second group and gives step 1. WORKER_NOT_COMPETENT gives 0, a real
    // step, which is why the test is for less than zero. A code in no group gives -1 and gets no
    // handler.
    const step = MET_ON.findIndex((codes) => codes.includes(code))
    return step < 0 ? undefined : () => onStep(step)
  }
  return (
    <Stack>
      <strong>{t('wizard.review')}</strong>
      {blockers.length > 0 ? (
        <Blockers title={t('blockersTitle')} blockers={blockers} wayTo={wayTo} />
      ) : (
        <Notice tone="success">{t('wizard.readyForReview')}</Notice>
      )}
      {permit.laterBlockers.length > 0 && (
        <Blockers
          tone="warning"
          title={t('wizard.beforeApproval')}
          blockers={permit.laterBlockers}
          wayTo={wayTo}
        />
      )}
      <Warnings permit={permit} page={page} isSigned />
      {blockers.length > 0 && <Emphasis tone="danger">{t('wizard.fixFirst')}</Emphasis>}
      {permit.requestedBy !== page.me?.id && <Note>{t('wizard.onlyRequesterSubmits')}</Note>}
      {blockers.length === 0 && permit.requestedBy === page.me?.id && (
        <StepForm form="submit" permit={permit} page={page} canCancel={false} onClose={onClose} />
      )}
    </Stack>
  )
}
