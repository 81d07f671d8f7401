import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { now } from '@/core/clock'
import { EditorForm } from '@/core/EditorForm'
import { toDateTimeLocalValue, toMoment } from '@/core/localMoment'
import type { useAction } from '@/core/useAction'
import { useTyped } from '@/core/useTyped'
import type { Project } from '@/organisation/projectsRepository'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { Notice } from '@/ui/Notice'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { hseRepository } from '../hseRepository'
import {
  INCIDENT_CLASSIFICATIONS,
  type IncidentClass,
  type IncidentReport,
  isAlwaysSerious,
} from '../incidentRecords'
import { InjuredPersons } from './InjuredPersons'

type Typed = Omit<IncidentReport, 'occurredAt' | 'lostDays' | 'projectId'> & {
  projectId: string
  lostDays: string
}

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
  onReported: (reported: { incidentId: string }) => Promise<unknown>
  onClose: () => void
}

/** An incident as whoever saw it tells it. What was typed stays until it has arrived. */
export function ReportForm({ action, projects, onReported, onClose }: ReportFormProps) {
  const { t } = useTranslation(['hsePages', 'hse'])
  const [typed, change] = useTyped<Typed>('incident report')
  const [start] = useState(emptyReport)
  const values = typed ?? start
  const isSerious = values.isSerious || isAlwaysSerious(values.classification)
  const set = (changes: Partial<Typed>) => change((before) => ({ ...(before ?? start), ...changes }))
  const field = (
    name:
      | 'occurredLocal'
      | 'projectId'
      | 'location'
      | 'contractorName'
      | 'lostDays'
      | 'description'
      | 'immediateActions',
  ) => ({
    name,
    value: values[name],
    onChange: ({ target }: { target: { value: string } }) => set({ [name]: target.value }),
  })

  const report = () =>
    hseRepository.reportIncident({
      ...values,
      occurredAt: toMoment(values.occurredLocal)!,
      projectId: values.projectId || null,
      lostDays: values.lostDays === '' ? null : Number(values.lostDays),
      isSerious,
      injuredPersons: values.injuredPersons.filter((person) =>
        Object.values(person).some((text) => text.trim()),
      ),
    })

  return (
    <EditorForm
      action={action}
      subject="report"
      saveLabel={t('incidents.submit')}
      isComplete={values.description.trim() !== '' && values.occurredLocal !== ''}
      save={report}
      failed={t('saveError')}
      onSaved={(reported) => {
        change(() => null)
        return onReported(reported)
      }}
      onClose={onClose}
    >
      <FormGrid columns={3}>
        <SelectField
          name="classification"
          label={t('incidents.classificationLabel')}
          value={values.classification}
          options={INCIDENT_CLASSIFICATIONS.map((value) => ({ value, label: t(`hse:class.${value}`) }))}
          onChange={({ target }) => set({ classification: target.value as IncidentClass })}
        />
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
        <TextField {...field('contractorName')} label={t('incidents.contractor')} />
        <TextField {...field('lostDays')} type="number" label={t('incidents.lostDays')} />
      </FormGrid>
      <Note>{t(`classHelp.${values.classification}`)}</Note>
      <Textarea {...field('description')} label={t('incidents.description')} rows={3} required />
      <Textarea {...field('immediateActions')} label={t('incidents.immediateActions')} rows={2} />
      <TickField
        name="isHipo"
        label={t('incidents.hipo')}
        isTicked={values.isHipo}
        onChange={(isHipo) => set({ isHipo })}
      />
      <TickField
        name="isSerious"
        label={t('incidents.serious')}
        isTicked={isSerious}
        disabled={isAlwaysSerious(values.classification)}
        onChange={(ticked) => set({ isSerious: ticked })}
      />
      {isSerious && <Notice tone="danger">{t('art260.formHint')}</Notice>}
      <InjuredPersons people={values.injuredPersons} onChange={(injuredPersons) => set({ injuredPersons })} />
    </EditorForm>
  )
}
