/*
 * Builds the forms that sign the three review stages from one set of fields. `review` binds a
 * stage to its texts and its action, and `stepKind` picks from REVIEWS by the stage that is open
 * on the permit.
 */
import { useTranslation } from 'react-i18next'
import { TextField } from '@/ui/TextField'
import type { Permit } from '../permitRecords'
import { CandidatePicker } from './CandidatePicker'
import { Statement } from './Statement'
import type { StepFields, StepKind } from './stepKind'

/**
 * The keys make up ReviewStage, and the values serve both as the action sent and as the end of the
 * title's key: AREA_REVIEW gives `route.act.AREA_SIGN`.
 */
const STAGE_ACTION = { AREA_REVIEW: 'AREA_SIGN', CSO_REVIEW: 'CSO_SIGN', SAFETY_APPROVAL: 'APPROVE' } as const
type ReviewStage = keyof typeof STAGE_ACTION

/** Who takes the step after the open one; nobody after the approval. */
function nextRole({ currentStage, csoStep }: Permit) {
  // An area review leads to the CSO where the permit has a `csoStep`, and straight to the safety
  // officer where it has none.
  if (currentStage === 'AREA_REVIEW') return csoStep ? ('CSO' as const) : ('SAFETY_OFFICER' as const)
  return currentStage === 'CSO_REVIEW' ? ('SAFETY_OFFICER' as const) : null
}

function ReviewFields({ stage, ...props }: StepFields & { stage: ReviewStage }) {
  const { t } = useTranslation('permits')
  const { permit, field } = props
  // Null at the approval, where the picker is left out because nobody has to be chosen.
  const next = nextRole(permit)
  return (
    <>
      <Statement>{t(`route.statement.${stage}`, { number: permit.permitNumber })}</Statement>
      {next && <CandidatePicker {...props} forRole={next} label={t(`route.next.${next}`)} isRequired />}
      <TextField
        {...field('responsibleUntil')}
        type="datetime-local"
        label={t('route.responsibleUntil')}
        helperText={t('route.responsibleHint')}
      />
      <TextField {...field('reason')} label={t('route.note')} />
    </>
  )
}

const review = (stage: ReviewStage): StepKind => ({
  title: `route.act.${STAGE_ACTION[stage]}`,
  // Made once for each stage when the module loads, so it stays the same function between renders.
  // As a component made anew at each render, it would lose its state and focus.
  Fields: (props) => <ReviewFields {...props} stage={stage} />,
  signAs: `route.signAs.${stage}`,
  letsWorkGoOn: true,
  sends: ['nextUserId', 'responsibleUntil', 'reason'],
  action: STAGE_ACTION[stage],
})

/** Each stage between the request and the approval is signed by somebody else. */
export const REVIEWS = {
  AREA_REVIEW: review('AREA_REVIEW'),
  CSO_REVIEW: review('CSO_REVIEW'),
  SAFETY_APPROVAL: review('SAFETY_APPROVAL'),
}
