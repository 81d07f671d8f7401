/*
 * Takes in a new incident and sends it to the repository. One editor holds the draft, which the
 * fields, the ticks and the injured persons all write to. EditorForm calls report to turn the
 * draft into a record, and has onReported for when it is saved. The chosen class steers the help
 * text, the serious mark and the injured persons while the form is being filled in.
 */
import { useTranslation } from 'react-i18next'
import { now } from '@/core/clock'
import { EditorForm } from '@/core/EditorForm'
import { toDateTimeLocalValue, toMoment } from '@/core/localMoment'
import type { useAction } from '@/core/useAction'
import { useEditor } from '@/core/useEditor'
import type { Project } from '@/organisation/projectsRepository'
import { Facts } from '@/ui/Facts'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { Notice } from '@/ui/Notice'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { ContractorField } from '../ContractorField'
import { hseRepository } from '../hseRepository'
import { type IncidentReport, isAlwaysSerious } from '../incidentRecords'
import { ClassificationField } from './ClassificationField'
import { InjuredPersons } from './InjuredPersons'

/**
 * The draft holds the project and the lost days as the fields give them, with an empty text for
 * none. The moment is missing because report works it out from occurredLocal.
 */
type Typed = Omit<IncidentReport, 'occurredAt' | 'lostDays' | 'projectId'> & {
  projectId: string
  lostDays: string
}

/**
 * A function, so that the clock is read at each call. A constant would keep the time at which the
 * module was loaded, and share one list of injured persons.
 */
const emptyReport = (): Typed => ({
  classification: 'NEAR_MISS',
  occurredLocal: toDateTimeLocalValue(new Date(now())),
  projectId: '',
  location: '',
  contractorName: '',
  lostDays: '',
  description: '',
  immediateActions: '',
  isHipo: false,
  isSerious: false,
  injuredPersons: [],
})

interface ReportFormProps {
  action: ReturnType<typeof useAction>
  projects: Project[]
  /**
   * Gets the id of the incident that was just created.
   */
  onReported: (reported: { incidentId: string }) => Promise<unknown>
  onClose: () => void
}

/** An incident as whoever saw it tells it. */
export function ReportForm({ action, projects, onReported, onClose }: ReportFormProps) {
  const { t } = useTranslation(['hsePages', 'hse'])
  // There is no id yet, so null stands where the investigation's editor has that of its incident.
  const editor = useEditor('incident', null, emptyReport())
  const { values, change, field, tick } = editor
  // The class outweighs the tick: an incident of an always serious class is serious even if nobody
  // ticked it, and its tick is locked below.
  const isSerious = values.isSerious || isAlwaysSerious(values.classification)

  // The converted values follow the spread so that they replace the typed ones. Lost days are
  // compared with the empty text first, because Number('') is 0 and would turn "not stated" into
  // "none"; a typed "0" does become 0. The moment is taken as given because isComplete asks for a
  // time. Serious is sent as worked out above, not as ticked.
  const report = () =>
    hseRepository.reportIncident({
      ...values,
      occurredAt: toMoment(values.occurredLocal)!,
      projectId: values.projectId || null,
      lostDays: values.lostDays === '' ? null : Number(values.lostDays),
      isSerious,
    })

  // A description of nothing but spaces does not count as complete. The notice follows the
  // worked-out mark, so choosing an always serious class is enough to bring it up.
  return (
    <EditorForm
      action={action}
      editor={editor}
      saveLabel={t('incidents.submit')}
      isComplete={values.description.trim() !== '' && values.occurredLocal !== ''}
      save={report}
      failed={t('saveError')}
      onSaved={onReported}
      onClose={onClose}
      outlivesCancel
    >
      <FormGrid columns={3}>
        <ClassificationField {...field('classification')} />
        <TextField
          {...field('occurredLocal')}
          type="datetime-local"
          label={t('incidents.occurredAt')}
          required
        />
        <SelectField
          {...field('projectId')}
          label={t('incidents.project')}
          options={optionsOf(projects, { none: '—' })}
        />
        <TextField {...field('location')} label={t('incidents.location')} />
        <ContractorField {...field('contractorName')} label={t('incidents.contractor')} />
        <TextField {...field('lostDays')} type="number" label={t('incidents.lostDays')} />
      </FormGrid>
      <Note>{t(`classHelp.${values.classification}`)}</Note>
      <Textarea
        {...field('description')}
        label={t('incidents.description')}
        rows={3}
        required
        // It happened before somebody began to tell of it, however late the report is sent.
        onChange={({ target }) => change({ description: target.value, occurredLocal: values.occurredLocal })}
      />
      <Textarea {...field('immediateActions')} label={t('incidents.immediateActions')} rows={2} />
      <TickField {...tick('isHipo')} label={t('incidents.hipo')} />
      <TickField
        {...tick('isSerious')}
        label={t('incidents.serious')}
        isTicked={isSerious}
        disabled={isAlwaysSerious(values.classification)}
      />
      {isSerious && (
        <Notice isNews tone="danger">
          {t('art260.formHint')}
        </Notice>
      )}
      <InjuredPersons
        classification={values.classification}
        people={values.injuredPersons}
        onChange={(people) => change({ injuredPersons: people })}
      />
      <Facts facts={[[t('incidents.classificationLabel'), t(`hse:class.${values.classification}`)]]} />
    </EditorForm>
  )
}
