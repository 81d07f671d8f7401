/*
 * Records a new emergency drill. The editor holds everything as form values, and the plan, the
 * moment and the evacuation time are converted on the way to the repository. The evacuation time
 * is parsed on each render, so the same result drives the hint, the error, the block on saving and
 * the value that is saved.
 */
import { useTranslation } from 'react-i18next'
import { now } from '@/core/clock'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { toDateTimeLocalValue, toMoment } from '@/core/localMoment'
import { useEditor } from '@/core/useEditor'
import { FormGrid } from '@/ui/FormGrid'
import { namesOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { registersRepository } from '@/registers/registersRepository'
import { EMERGENCY_SCENARIOS, type EmergencyPlan } from '@/registers/siteRecords'
import { formatEvacuationTime, parseEvacuation } from '../evacuationTime'

interface DrillFormProps extends EditorManner {
  plans: EmergencyPlan[]
}

export function DrillForm({ plans, ...manner }: DrillFormProps) {
  const { t } = useTranslation('registers')
  // Only plans in force can be chosen. The first of them is preselected, and without one the
  // choice starts at the dash.
  const active = plans.filter(({ status }) => status === 'ACTIVE')
  // The id is null because this form only adds drills. The moment starts as now, in the local form
  // that a datetime-local input takes, and toMoment turns it back when saving.
  const editor = useEditor(
    'drill',
    null,
    {
      planId: active[0]?.id ?? '',
      scenario: 'EVACUATION',
      conductedAt: toDateTimeLocalValue(new Date(now())),
      participants: '',
      evacuation: '',
      observations: '',
      lessons: '',
    },
    'drill-',
  )
  const { field } = editor
  // These three are taken out because they are not saved as typed; the others go to the repository
  // unchanged.
  const { planId, evacuation, conductedAt, ...others } = editor.values
  const seconds = parseEvacuation(evacuation)
  // The evacuation time may be left blank, so only text that cannot be read counts as unclear. It
  // shows an error and keeps the form from being complete.
  const isUnclear = evacuation.trim() !== '' && seconds === null
  // An empty plan is saved as null. The hint tests seconds against null and not for truth, so a
  // time of 0 would have one too: 5 shows = 0:05, while 5:00 has a colon and shows none.
  return (
    <EditorForm
      {...manner}
      editor={editor}
      isComplete={conductedAt !== '' && !isUnclear}
      save={() =>
        registersRepository.recordDrill({
          ...others,
          planId: planId || null,
          conductedAt: toMoment(conductedAt),
          evacuationSeconds: seconds,
        })
      }
      failed={t('saveError')}
    >
      <FormGrid columns={3}>
        <SelectField
          {...field('planId')}
          label={t('emergency.plan')}
          options={[
            { value: '', label: '—' },
            ...namesOf(
              active.map(({ id, title, assemblyPoints }) => ({ id, name: title, location: assemblyPoints })),
            ),
          ]}
        />
        <SelectField
          {...field('scenario')}
          label={t('emergency.scenario')}
          options={EMERGENCY_SCENARIOS.map((scenario) => ({
            value: scenario,
            label: t(`emergency.scenario_.${scenario}`),
          }))}
        />
        <TextField
          {...field('conductedAt')}
          type="datetime-local"
          label={t('emergency.conductedAt')}
          required
        />
        <TextField {...field('participants')} type="number" label={t('emergency.participants')} />
        <TextField
          {...field('evacuation')}
          label={t('emergency.evacuation')}
          placeholder="4:05"
          helperText={seconds !== null && !evacuation.includes(':') && `= ${formatEvacuationTime(seconds)}`}
          error={isUnclear && t('emergency.evacuationUnclear')}
        />
      </FormGrid>
      <FormGrid columns={2}>
        <Textarea {...field('observations')} label={t('emergency.observations')} />
        <Textarea {...field('lessons')} label={t('emergency.lessons')} />
      </FormGrid>
    </EditorForm>
  )
}
