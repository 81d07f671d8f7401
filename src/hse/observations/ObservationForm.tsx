import { useTranslation } from 'react-i18next'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { useLoaded } from '@/core/useLoaded'
import { useTyped } from '@/core/useTyped'
import type { useOrgLists } from '@/organisation/useOrgLists'
import { isLive, permitName } from '@/permits/permitRecords'
import { permitRepository } from '@/permits/permitRepository'
import {
  hseRegistersService,
  OBSERVATION_CATEGORIES,
  OBSERVATION_SEVERITIES,
  OBSERVATION_TYPES,
} from '@/registers/hseRegistersService'
import { FormGrid } from '@/ui/FormGrid'
import { sent } from '@/ui/formTexts'
import { Note } from '@/ui/Note'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'

const CHOSEN = ['projectId', 'siteId', 'contractorId', 'permitId']

const NEW = {
  observationType: 'UNSAFE_CONDITION',
  category: 'OTHER',
  severity: 'MEDIUM',
  description: '',
  location: '',
  immediateAction: '',
  projectId: '',
  siteId: '',
  contractorId: '',
  permitId: '',
}
type Typed = typeof NEW & { stopWork: boolean }

interface ObservationFormProps extends Omit<EditorManner, 'onSaved'> {
  lists: ReturnType<typeof useOrgLists>
  onSaved: (saved: { observationId: string }) => Promise<unknown>
}

/** What somebody saw. What was typed stays until it has arrived, or is thrown away. */
export function ObservationForm({ lists, onSaved, onClose, ...manner }: ObservationFormProps) {
  const { t } = useTranslation('hseRegisters')
  const permits = useLoaded(() => permitRepository.listCurrent())
  const [typed, change] = useTyped<Typed>('observation')
  const { stopWork, ...values } = typed ?? { ...NEW, stopWork: false }
  const set = (changes: Partial<Typed>) => change(() => ({ ...values, stopWork, ...changes }))
  const field = (name: keyof typeof NEW) => ({
    name,
    value: values[name],
    onChange: ({ target }: { target: { value: string } }) => set({ [name]: target.value }),
  })
  const livePermits = (permits.value ?? []).filter(({ status }) => isLive(status))

  return (
    <EditorForm
      {...manner}
      subject="observation"
      isComplete={values.description.trim().length >= 3}
      save={() => hseRegistersService.reportObservation({ ...sent(values, CHOSEN), stopWork })}
      failed={t('saveError')}
      onSaved={(saved) => {
        change(() => null)
        return onSaved(saved)
      }}
      onClose={() => {
        change(() => null)
        onClose()
      }}
    >
      <Textarea {...field('description')} label={t('observations.description')} required />
      <TickField
        name="stopWork"
        label={t('observations.stopWork')}
        isTicked={stopWork}
        onChange={(isTicked) => set({ stopWork: isTicked })}
      />
      <FormGrid columns={3}>
        <SelectField
          {...field('observationType')}
          label={t('observations.type')}
          options={OBSERVATION_TYPES.map((type) => ({ value: type, label: t(`observations.types.${type}`) }))}
        />
        <SelectField
          {...field('category')}
          label={t('observations.category')}
          options={OBSERVATION_CATEGORIES.map((category) => ({
            value: category,
            label: t(`observations.categories.${category}`),
          }))}
        />
        <SelectField
          {...field('severity')}
          label={t('observations.severityLabel')}
          options={OBSERVATION_SEVERITIES.map((severity) => ({
            value: severity,
            label: t(`severity.${severity}`),
          }))}
        />
        <TextField {...field('location')} label={t('observations.location')} />
        <SelectField
          {...field('projectId')}
          label={t('project')}
          options={optionsOf(lists.projects, { none: t('noProject') })}
        />
        <SelectField
          {...field('siteId')}
          label={t('site')}
          options={optionsOf(lists.sites, { none: t('noSite') })}
        />
        <SelectField
          {...field('permitId')}
          label={t('observations.permit')}
          options={optionsOf(
            livePermits.map((permit) => ({ id: permit.id, name: permitName(permit) })),
            { none: t('observations.noPermit') },
          )}
        />
        <SelectField
          {...field('contractorId')}
          label={t('observations.contractor')}
          options={optionsOf(lists.contractors, {
            none: t('observations.noContractor'),
            isOpen: () => true,
          })}
        />
      </FormGrid>
      <TextField {...field('immediateAction')} label={t('observations.immediateAction')} />
      <Note>{t('observations.photosAfter')}</Note>
    </EditorForm>
  )
}
