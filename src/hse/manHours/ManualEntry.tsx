/*
 * A form for typing in hours that checks them while they are typed. The fields hold text; on each
 * render they are turned into an entry, which goes both to HoursDoubts for the warning and to the
 * repository when it is added. The doubts only inform: they do not block the button. After adding,
 * the form is partly emptied and the parent is told through onChanged.
 */
import { useTranslation } from 'react-i18next'
import { now } from '@/core/clock'
import { localDay } from '@/core/localMoment'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { FormGrid } from '@/ui/FormGrid'
import { optionsOf } from '@/ui/optionsOf'
import { SaveButton } from '@/ui/SaveButton'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import { ContractorField } from '../ContractorField'
import { hseRepository } from '../hseRepository'
import { type ManHoursFields, type ManHoursRecord, type Workforce, WORKFORCES } from '../manHoursRecords'
import { HoursDoubts } from './HoursDoubts'
import type { ManHoursPart } from './manHoursPart'

/** Hours from a signed sheet. What the next sheet shares with this one stays in the form. */
export function ManualEntry({
  projects,
  action,
  onChanged,
  known,
}: ManHoursPart & { known: ManHoursRecord[] }) {
  const { t } = useTranslation('hsePages')
  // Each value is text, as inputs give it; an empty one means not stated. The day starts as today
  // by the local calendar.
  const { values, field, change } = useFields({
    projectId: '',
    workDate: localDay(now()),
    periodEnd: '',
    workforce: 'EMPLOYEE',
    contractorName: '',
    headcount: '',
    hours: '',
    note: '',
  })
  // The check for an empty text is needed because Number('') is 0 and would pass as zero hours. A
  // typed 0 is accepted, a negative number is not.
  const isComplete = values.workDate !== '' && values.hours !== '' && Number(values.hours) >= 0

  // Empty texts become null for project, end and headcount. A headcount of null says that nobody
  // counted, where Number('') would claim 0 people. Hours left empty do become 0 here, which
  // HoursDoubts meets with silence, so a fresh form shows no warning; isComplete keeps such an
  // entry from being added.
  const entry: ManHoursFields = {
    ...values,
    projectId: values.projectId || null,
    periodEnd: values.periodEnd || null,
    workforce: values.workforce as Workforce,
    headcount: values.headcount === '' ? null : Number(values.headcount),
    hours: Number(values.hours),
  }

  const handleAdd = () =>
    action.run('add', () => hseRepository.saveManHours(null, entry), {
      failed: t('saveError'),
      done: () => {
        // Project, dates, workforce and contractor stay. Without hours the button is disabled
        // again, so a second click cannot add the same sheet twice.
        change({ hours: '', headcount: '', note: '' })
        return onChanged()
      },
    })

  return (
    <Card folds="closed" title={t('manHours.manualTitle')}>
      <FormGrid columns={4}>
        <SelectField
          {...field('projectId')}
          label={t('manHours.project')}
          options={optionsOf(projects, { none: '—', isOpen: () => true })}
        />
        <TextField {...field('workDate')} type="date" isPast label={t('manHours.from')} required />
        <TextField
          {...field('periodEnd')}
          type="date"
          label={t('manHours.to')}
          helperText={t('manHours.toHint')}
        />
        <SelectField
          {...field('workforce')}
          label={t('manHours.workforce')}
          options={WORKFORCES.map((value) => ({ value, label: t(`manHours.${value}`) }))}
        />
        {values.workforce === 'CONTRACTOR' && (
          <ContractorField {...field('contractorName')} label={t('manHours.contractor')} />
        )}
        <TextField {...field('headcount')} type="number" label={t('manHours.headcount')} />
        <TextField {...field('hours')} type="number" label={t('manHours.hours')} required />
        <TextField {...field('note')} label={t('manHours.note')} />
      </FormGrid>
      <HoursDoubts entry={entry} known={known} />
      <ButtonRow>
        <SaveButton
          isChanged={values.hours !== ''}
          disabled={!isComplete}
          loading={action.busy === 'add'}
          onClick={handleAdd}
        >
          {t('manHours.add')}
        </SaveButton>
      </ButtonRow>
    </Card>
  )
}
