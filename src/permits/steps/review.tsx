import { useTranslation } from 'react-i18next'
import { TextField } from '@/ui/TextField'
import { CandidatePicker } from './CandidatePicker'
import { nextRole, STAGE_ACTION } from './permitSteps'
import { Statement } from './Statement'
import type { StepFields, StepKind } from './stepKind'

type ReviewStage = 'AREA_REVIEW' | 'CSO_REVIEW' | 'SAFETY_APPROVAL'

function ReviewFields({ stage, ...props }: StepFields & { stage: ReviewStage }) {
  const { t } = useTranslation('permits')
  const { permit, field } = props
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
