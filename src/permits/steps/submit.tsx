/*
 * Describes how a permit is submitted: a statement with the permit's number stands over a required
 * picker for the AREA_OWNER. From the form, `sends` lists `nextUserId` alone, and the action is a
 * plain code, not a function.
 */
import { useTranslation } from 'react-i18next'
import { CandidatePicker } from './CandidatePicker'
import { Statement } from './Statement'
import type { StepFields, StepKind } from './stepKind'

function SubmitFields(props: StepFields) {
  const { t } = useTranslation('permits')
  return (
    <>
      <Statement>{t('route.submitStatement', { number: props.permit.permitNumber })}</Statement>
      <CandidatePicker {...props} forRole="AREA_OWNER" label={t('route.next.AREA_OWNER')} isRequired />
    </>
  )
}

export const submit: StepKind = {
  title: 'route.form.submit',
  confirm: 'route.act.SUBMIT',
  needsNext: true,
  Fields: SubmitFields,
  signAs: 'signoff.EXECUTOR',
  sends: ['nextUserId'],
  action: 'SUBMIT',
}
