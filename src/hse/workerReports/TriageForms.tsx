/*
 * The forms with which one worker report is worked through, drawn from what `useTriage` returns.
 * `field` binds an input to entries that the forms share, and `step` gives a button its loading
 * state and the click that sends the entries it names, with empty ones as null. After a success
 * the named entries go back to their blank defaults and the others stay. Because the entries are
 * shared, a note typed for the stop review also stands in the closing form.
 */
import { useTranslation } from 'react-i18next'
import type { useOrgLists } from '@/organisation/useOrgLists'
import { usePermitChoices } from '@/permits/usePermitChoices'
import { OBSERVATION_CATEGORIES, OBSERVATION_SEVERITIES } from '@/registers/hseRegistersService'
import { AskingButton } from '@/ui/AskingButton'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { FormGrid } from '@/ui/FormGrid'
import { optionsOf } from '@/ui/optionsOf'
import { SaveButton } from '@/ui/SaveButton'
import { SelectField } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { STOP_DECISIONS } from '../workerReportRepository'
import type { Triage } from './useTriage'

/**
 * Taken from the hook's own result, so the two cannot drift apart.
 */
export type People = ReturnType<typeof useOrgLists>['people']
/** Null while they are not known. */
export type WorkingPermits = { id: string; permitNumber: string; area: string | null }[] | null

/** Whether the work goes on that somebody asked to stop. */
export function StopReview({
  workingPermits,
  entries,
  field,
  step,
}: Triage & { workingPermits: WorkingPermits }) {
  const { t } = useTranslation('participation')
  // The hook has to run on each render, so it gets an empty list while the permits are not known.
  // The null itself still matters below.
  const permitChoices = usePermitChoices(workingPermits ?? [])
  // Null and an empty list differ here. With null, CONTINUE is the one decision offered and the
  // permit field is disabled; with an empty list the other decisions can be chosen too, although
  // there is no permit to pick. For such a decision without a permit `asks` holds the
  // `stopsNothing` text, for CONTINUE it is false. A decision and a note that is more than blanks
  // are needed before the button works.
  return (
    <section>
      <FormGrid columns={3}>
        <SelectField
          {...field('decision')}
          label={t('stopReview')}
          options={[
            { value: '', label: '—' },
            // Without the permits nobody could say which of them stops.
            ...STOP_DECISIONS.filter((decision) => decision === 'CONTINUE' || workingPermits).map(
              (decision) => ({ value: decision, label: t(`stop.${decision}`) }),
            ),
          ]}
        />
        <SelectField
          {...field('permitId')}
          label={t('permit')}
          disabled={!workingPermits}
          options={optionsOf(permitChoices, {
            none: workingPermits ? t('noPermit') : t('permitsNotLoaded'),
          })}
        />
        <TextField {...field('note')} label={t('note')} required />
      </FormGrid>
      <ButtonRow>
        <AskingButton
          asks={entries.decision !== 'CONTINUE' && !entries.permitId && t('stopsNothing')}
          variant={entries.decision === 'CONTINUE' ? 'primary' : 'danger'}
          disabled={!entries.decision || !entries.note.trim()}
          {...step('STOP_REVIEW', 'decision', 'permitId', 'note')}
        >
          {t('decide')}
        </AskingButton>
      </ButtonRow>
    </section>
  )
}

/**
 * Opens with the risk the report already has, if nothing was typed over it. The button depends on
 * whether a risk is chosen, not on whether it differs from the stored one. It sends the shared
 * `note` as well, although this form has no field for it: a note typed in another form goes along
 * and is cleared with the risk after a success.
 */
export function RiskForm({ entries, field, step }: Triage) {
  const { t } = useTranslation('participation')
  return (
    <FormGrid columns={3} alignItems="end">
      <SelectField
        {...field('risk')}
        label={t('riskLabel')}
        options={[
          { value: '', label: '—' },
          ...OBSERVATION_SEVERITIES.map((risk) => ({ value: risk, label: t(`risk.${risk}`) })),
        ]}
      />
      <ButtonRow>
        <SaveButton
          size="sm"
          variant="ghost"
          isChanged={entries.risk !== ''}
          disabled={!entries.risk}
          {...step('TRIAGE', 'risk', 'note')}
        >
          {t('saveRisk')}
        </SaveButton>
      </ButtonRow>
    </FormGrid>
  )
}

/** Makes an observation or an incident of the report. */
export function RecordForm({ report, field, step }: Triage) {
  // The first namespace serves the plain keys; the category names come from the second and need
  // the `hseRegisters:` prefix.
  const { t } = useTranslation(['participation', 'hseRegisters'])
  // The category starts as OTHER and returns to it after sending, so there is no empty choice and
  // no check before the button. TO_INCIDENT names no entries: it sends an empty object and clears
  // nothing that was typed. It is offered for a NEAR_MISS report alone.
  return (
    <FormGrid columns={3} alignItems="end">
      <SelectField
        {...field('category')}
        label={t('category')}
        options={OBSERVATION_CATEGORIES.map((category) => ({
          value: category,
          label: t(`hseRegisters:observations.categories.${category}`),
        }))}
      />
      <ButtonRow>
        <Button size="sm" variant="ghost" {...step('TO_OBSERVATION', 'category')}>
          {t('toObservation')}
        </Button>
        {report.reportType === 'NEAR_MISS' && (
          <Button size="sm" variant="ghost" {...step('TO_INCIDENT')}>
            {t('toIncident')}
          </Button>
        )}
      </ButtonRow>
    </FormGrid>
  )
}

/** Has somebody do something about it. */
export function ActionForm({ people, entries, field, step }: Triage & { people: People }) {
  // Only the title is required. With the title "Fix rail" and nothing else entered, the step sends
  // that title with `assigneeId` and `dueDate` as null.
  const { t } = useTranslation('participation')
  return (
    <FormGrid columns={4} alignItems="end">
      <TextField {...field('title')} label={t('capaTitle')} />
      <SelectField
        {...field('assigneeId')}
        label={t('assignee')}
        options={optionsOf(people, { none: '—' })}
      />
      <TextField {...field('dueDate')} type="date" label={t('due')} />
      <ButtonRow>
        <Button
          sends
          size="sm"
          variant="ghost"
          disabled={!entries.title.trim()}
          {...step('TO_CAPA', 'title', 'assigneeId', 'dueDate')}
        >
          {t('toCapa')}
        </Button>
      </ButtonRow>
    </FormGrid>
  )
}

/** What whoever reported it reads with the tracking code. */
export function FeedbackForm({ entries, field, step }: Triage) {
  // The text area opens with the feedback already on the report, until something is typed. Blank
  // text disables the button, so existing feedback can be replaced from here but not emptied.
  const { t } = useTranslation('participation')
  return (
    <>
      <Textarea {...field('feedback')} rows={2} label={t('feedbackLabel')} />
      <ButtonRow>
        <Button
          size="sm"
          variant="ghost"
          disabled={!entries.feedback.trim()}
          {...step('FEEDBACK', 'feedback')}
        >
          {t('sendFeedback')}
        </Button>
      </ButtonRow>
    </>
  )
}

/**
 * One note serves both endings, and neither button works while it is blank. Their busy keys differ
 * by the step's name, so the one that was pressed shows as loading and the other does not.
 */
export function ClosingForm({ entries, field, step }: Triage) {
  const { t } = useTranslation('participation')
  return (
    <>
      <TextField {...field('note')} label={t('closeNote')} required />
      <ButtonRow>
        <Button size="sm" disabled={!entries.note.trim()} {...step('CLOSE', 'note')}>
          {t('close')}
        </Button>
        <Button size="sm" variant="ghost" disabled={!entries.note.trim()} {...step('DISMISS', 'note')}>
          {t('dismiss')}
        </Button>
      </ButtonRow>
    </>
  )
}
