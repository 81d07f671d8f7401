/*
 * Describes the form that gives the open stage to somebody other than its current assignee, with a
 * required reason.
 */
import { useTranslation } from 'react-i18next'
import { STAGE_ROLE } from '../permitRecords'
import { CandidatePicker } from './CandidatePicker'
import { Reason } from './commonFields'
import type { StepFields, StepKind } from './stepKind'

function ReassignFields(props: StepFields) {
  const { t } = useTranslation('permits')
  // The role follows the open stage. A permit with no open stage falls back to the role of
  // SAFETY_APPROVAL, as `stepKind` does for its form.
  const role = STAGE_ROLE[props.permit.currentStage ?? 'SAFETY_APPROVAL']
  return (
    <>
      <CandidatePicker
        {...props}
        forRole={role}
        label={t(`route.next.${role}`)}
        except={props.permit.currentAssignee}
        closes={props.permit.currentStage === 'CLOSURE_SAFETY'}
      />
      <Reason {...props} />
    </>
  )
}

export const reassign: StepKind = {
  title: 'route.form.reassign',
  Fields: ReassignFields,
  sends: ['reason', 'nextUserId'],
  action: 'REASSIGN',
}
