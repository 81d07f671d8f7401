/*
 * Edits a new or an existing worker in one form. The starting values are turned into texts and
 * ticks, the editor state tracks what was changed, and saving hands those changes to the
 * repository with the worker's id, or null for a new one. The surrounding form receives the action
 * and the callbacks untouched.
 */
import { useTranslation } from 'react-i18next'
import { EditorForm } from '@/core/EditorForm'
import type { useAction } from '@/core/useAction'
import { useEditor } from '@/core/useEditor'
import type { Project } from '@/organisation/projectsRepository'
import type { Contractor } from '@/registers/contractorRecords'
import { sent, textsOf } from '@/ui/formTexts'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import type { Worker } from '../workerRecords'
import { JOB_TITLES } from './JobTitles'
import { workforceRepository } from '../workforceRepository'

/**
 * Kept apart from the typed fields because these hold ids picked from a list: when nothing is
 * chosen, they are sent as null and not as a text.
 */
const CHOSEN = ['contractorId', 'projectId'] as const
const TYPED = [
  'fullName',
  'workerCode',
  'nationalId',
  'jobTitle',
  'employerType',
  'employerName',
  'phone',
  'notes',
] as const

interface WorkerEditorProps {
  /** A new one has no id yet. */
  worker: Partial<Worker>
  projects: Project[]
  contractors: Contractor[]
  action: ReturnType<typeof useAction>
  onSaved: (saved: unknown) => Promise<unknown>
  onClose: () => void
}

/**
 * The rest holds action, onSaved and onClose, which go straight to EditorForm.
 */
export function WorkerEditor({ worker, projects, contractors, ...form }: WorkerEditorProps) {
  const { t } = useTranslation(['workforce', 'hseRegisters'])
  // The default comes before the worker's own values so that they win: an empty new worker starts
  // as 'OWN', while one with 'CONTRACTOR' keeps it. The ticks need their own fallback because a
  // new worker has neither field.
  const editor = useEditor('worker', worker.id, {
    ...textsOf([...CHOSEN, ...TYPED], { employerType: 'OWN', ...worker }),
    hazardousWork: worker.hazardousWork ?? false,
    remoteArea: worker.remoteArea ?? false,
  })
  const { values, change, field, tick, changes } = editor

  // Replaces the plain change handler of the contractor list, which is why onChange stands after
  // the spread field props there.
  const chooseContractor = (contractorId: string) => {
    const chosen = contractors.find(({ id }) => id === contractorId)
    // Choosing a contractor also fills in its name as the employer's, in the same change. Going
    // back to '—' finds no contractor, so only the id changes and the employer's name stays as it
    // was; it can still be typed over.
    change({ contractorId, ...(chosen && { employerName: chosen.name }) })
  }

  // Only the full name is needed to save, and spaces do not count as one. The contractor list
  // appears only for the employer type 'CONTRACTOR', and the note on extra leave follows the ticks
  // as they stand in the form, before anything is saved.
  return (
    <EditorForm
      {...form}
      editor={editor}
      isComplete={values.fullName.trim() !== ''}
      save={() => workforceRepository.saveWorker(worker.id ?? null, sent(changes, CHOSEN))}
      failed={t('saveError')}
    >
      <FormGrid columns={3}>
        <TextField {...field('fullName')} label={t('workers.name')} required />
        <TextField {...field('workerCode')} label={t('workers.code')} />
        <TextField
          {...field('nationalId')}
          label={t('workers.nationalId')}
          helperText={t('workers.nationalIdHint')}
        />
        <TextField {...field('jobTitle')} label={t('workers.jobTitle')} list={JOB_TITLES} />
        <SelectField
          {...field('employerType')}
          label={t('workers.employer')}
          options={(['OWN', 'CONTRACTOR'] as const).map((type) => ({
            value: type,
            label: t(`workers.${type}`),
          }))}
        />
        {values.employerType === 'CONTRACTOR' && (
          <SelectField
            {...field('contractorId')}
            label={t('hseRegisters:workers.contractor')}
            options={optionsOf(contractors, { none: '—', current: worker.contractorId, isOpen: () => true })}
            onChange={({ target }) => chooseContractor(target.value)}
          />
        )}
        <TextField {...field('employerName')} label={t('workers.employerName')} />
        <SelectField
          {...field('projectId')}
          label={t('workers.project')}
          options={optionsOf(projects, { none: '—', current: worker.projectId })}
        />
        <TextField
          {...field('phone')}
          type="tel"
          label={t('workers.phone')}
          helperText={t('workers.phoneHint')}
        />
      </FormGrid>
      <div>
        <TickField {...tick('hazardousWork')} label={t('hseRegisters:workers.hazardousWork')} />
        <TickField {...tick('remoteArea')} label={t('hseRegisters:workers.remoteArea')} />
        {(values.hazardousWork || values.remoteArea) && <Note>{t('hseRegisters:workers.extraLeave')}</Note>}
      </div>
    </EditorForm>
  )
}
