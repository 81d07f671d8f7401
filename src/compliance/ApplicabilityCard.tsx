/*
 * Edits one assessment as flat text values and saves it in two parts: the fields of its own and a
 * nested `details` object. `useChanges` lays edits over the stored texts, and `save` picks from
 * them what is to be sent. After a save the parent loads anew through `onChanged`, and then the
 * edits are dropped. Attachments need the id of a stored assessment, so a note takes their place
 * until the first save.
 */
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { formatShortDate } from '@/core/formatShortDate'
import type { useAction } from '@/core/useAction'
import { AttachmentsCard } from '@/organisation/endingCards'
import { ButtonRow } from '@/ui/ButtonRow'
import { Stack } from '@/ui/Stack'
import { Card } from '@/ui/Card'
import { FormGrid } from '@/ui/FormGrid'
import { textsOf } from '@/ui/formTexts'
import { Note } from '@/ui/Note'
import { SaveButton } from '@/ui/SaveButton'
import { SelectField } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { useChanges } from '@/ui/useChanges'
import { ASSESSMENT_STATUSES, NIS2_APPLICABILITY_FIELDS } from './complianceRegisters'
import { type ApplicabilityAssessment, complianceRepository } from './complianceRepository'
import { ComplianceInput } from './register/ComplianceInput'

/**
 * A field must be named here to be filled from the assessment and to be sent; `pick` passes over
 * the rest.
 */
const OWN_FIELDS = [
  'status',
  'reviewerName',
  'decisionNote',
  'earlyWarningHours',
  'notificationHours',
  'finalReportDays',
] as const
/**
 * Says only which number boxes are drawn. Each name must also be in OWN_FIELDS, or its box would
 * start without a stored value and its entry would not be saved.
 */
const DEADLINES = ['earlyWarningHours', 'notificationHours', 'finalReportDays'] as const
/**
 * Taken from the declared fields, so one added there is filled, shown and sent without a change
 * here. Its key must differ from those in OWN_FIELDS: both lists share one flat object, where the
 * details come second and would win.
 */
const DETAILS = NIS2_APPLICABILITY_FIELDS.map(({ key }) => key)

interface ApplicabilityCardProps {
  /**
   * Null until a first assessment is stored; the status then starts as NOT_ASSESSED.
   */
  assessment: ApplicabilityAssessment | null
  action: ReturnType<typeof useAction>
  /**
   * Has to settle only when the new assessment is there, because `save` waits for it before
   * dropping the edits.
   */
  onChanged: () => Promise<unknown>
}

/** Whether NIS2 applies to the organisation, and by when it reports incidents. */
export function ApplicabilityCard({ assessment, action, onChanged }: ApplicabilityCardProps) {
  const { t, i18n } = useTranslation('compliance')
  // What was changed stays over what is stored, so that attaching the document does not undo the decision above it.
  const { values, changes, isChanged, change, field, forget } = useChanges({
    ...textsOf(OWN_FIELDS, { status: 'NOT_ASSESSED', ...assessment }),
    ...textsOf(DETAILS, assessment?.details ?? {}),
  } as Record<string, string>)
  /** All of the first assessment, and of one that is there what was changed: a colleague may have written in it. */
  const sent = assessment ? changes : values
  // Leaves out names that are not in `sent`, rather than sending them empty. If only the status of
  // a stored assessment was changed, the status goes out with empty `details`; on a first save
  // every field goes.
  const pick = (names: readonly string[]) =>
    Object.fromEntries(names.filter((name) => name in sent).map((name) => [name, sent[name]]))

  const save = () =>
    action.run(
      'assess',
      () =>
        complianceRepository.save('ASSESSMENT', null, {
          ...pick(OWN_FIELDS),
          details: pick(DETAILS),
          before: { details: {} },
        }),
      {
        failed: t('saveError'),
        // The order matters: with the edits forgotten first, the form would show the old stored
        // texts until the new ones had loaded.
        done: async () => {
          await onChanged()
          forget()
        },
      },
    )

  return (
    <Card title={t('applicability.title')} note={t('applicability.hint')}>
      <Stack>
        <FormGrid columns={3}>
          <SelectField
            {...field('status')}
            label={t('fields.status')}
            options={ASSESSMENT_STATUSES.map((status) => ({
              value: status,
              label: codeText('compliance', 'options.status', status),
            }))}
          />
          {NIS2_APPLICABILITY_FIELDS.map((declared) => (
            <ComplianceInput
              key={declared.key}
              field={declared}
              value={values[declared.key]!}
              people={[]}
              exceptions={[]}
              onChange={(value) => change({ [declared.key]: String(value) })}
            />
          ))}
          <TextField {...field('reviewerName')} label={t('applicability.reviewer')} />
        </FormGrid>
        <Textarea {...field('decisionNote')} label={t('applicability.reason')} />
        <strong>{t('applicability.deadlines')}</strong>
        <Note>{t('applicability.deadlinesHint')}</Note>
        <FormGrid columns={3}>
          {DEADLINES.map((name) => (
            <TextField key={name} {...field(name)} type="number" label={t(`applicability.${name}`)} />
          ))}
        </FormGrid>
        <ButtonRow>
          <SaveButton isChanged={isChanged} loading={action.busy === 'assess'} onClick={save} />
          {assessment?.decidedAt && (
            <span>
              {t('decidedBy', {
                name: assessment.decidedByName,
                date: formatShortDate(assessment.decidedAt, i18n.language),
              })}
            </span>
          )}
        </ButtonRow>
        {assessment ? (
          <AttachmentsCard
            compact
            title={t('evidenceTitle')}
            entity="COMPLIANCE"
            entityId={assessment.id}
            onChanged={onChanged}
          />
        ) : (
          <Note>{t('applicability.saveFirst')}</Note>
        )}
      </Stack>
    </Card>
  )
}
