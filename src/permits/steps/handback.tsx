/*
 * Describes the form that hands an area back once work is completed or stopped, and names who
 * closes the permit next. The work status and the closure reason are tied together: changing the
 * status also changes the reason, as long as the reason is still the one that the old status
 * implies. All entries are strings held by the form, and a change is entered as just the names it
 * touches.
 */
import { useTranslation } from 'react-i18next'
import { FormGrid } from '@/ui/FormGrid'
import { SelectField } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { CandidatePicker } from './CandidatePicker'
import { ClosureReason } from './commonFields'
import type { StepFields, StepKind } from './stepKind'

/** The closure reason that each work status says by itself. */
const REASONS: Record<string, string> = { COMPLETED: 'WORK_COMPLETED', STOPPED: 'WORK_STOPPED' }

function HandbackFields(props: StepFields) {
  const { t } = useTranslation('permits')
  const { permit, entries, enter, field } = props
  // With COMPLETED and WORK_COMPLETED, choosing STOPPED also enters WORK_STOPPED. With COMPLETED
  // and EMERGENCY the two do not match, so only the status is entered.
  const { workStatus = '', closureReason } = entries
  return (
    <>
      <FormGrid columns={2}>
        <SelectField
          {...field('workStatus')}
          label={t('form.workStatus')}
          options={(['COMPLETED', 'STOPPED'] as const).map((value) => ({
            value,
            label: t(`form.work.${value}`),
          }))}
          onChange={({ target: { value } }) =>
            enter({
              workStatus: value,
              // Any other reason was chosen, and stays.
              ...(closureReason === REASONS[workStatus] && { closureReason: REASONS[value] }),
            })
          }
        />
        <ClosureReason field={field} />
        <Textarea {...field('equipmentState')} label={t('form.equipmentState')} required />
        {permit.isolations.length > 0 && (
          <TextField {...field('isolationHandling')} label={t('form.isolationHandling')} required />
        )}
        <TextField {...field('outstandingActions')} label={t('form.outstanding')} />
        <TextField {...field('reason')} label={t('form.note')} />
      </FormGrid>
      <CandidatePicker
        {...props}
        forRole="SAFETY_OFFICER"
        label={t('route.next.CLOSURE')}
        isRequired
        closes
      />
      <TickField
        name={field('areaSafe').name}
        label={t('form.areaSafe')}
        isTicked={entries.areaSafe === '1'}
        onChange={(isTicked) => enter({ areaSafe: isTicked ? '1' : '' })}
      />
    </>
  )
}

export const handback: StepKind = {
  title: 'form.handback',
  // Status and reason have to start as a matching pair; otherwise the first change of status would
  // take the proposed reason for a chosen one and leave it. The approver is proposed for the
  // closure, and without one the form waits for a choice because of `needsNext`. The tick starts
  // empty, so that the reader sets it, which enters '1'.
  proposes: ({ permit }) => ({
    workStatus: 'COMPLETED',
    closureReason: REASONS.COMPLETED,
    nextUserId: permit.approvedBy ?? '',
    areaSafe: '',
  }),
  needsNext: true,
  Fields: HandbackFields,
  signAs: 'route.signAs.HANDBACK',
  sends: [
    'workStatus',
    'equipmentState',
    'isolationHandling',
    'outstandingActions',
    'areaSafe',
    'closureReason',
    'reason',
    'nextUserId',
  ],
  action: 'HAND_BACK',
}
