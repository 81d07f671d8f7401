/*
 * Collects a new observation and reports it through the registers service. The editor holds all
 * values from the first render, starting from NEW, and the inputs bind to it through field and
 * tick. Choices come from three places: fixed lists of the service, the organisation lists given
 * by the parent, and permits loaded here and narrowed to live ones. EditorForm ties it together:
 * it gets the completeness check, the save call and the remaining props of the parent.
 */
import { useTranslation } from 'react-i18next'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { useLoaded } from '@/core/useLoaded'
import { useEditor } from '@/core/useEditor'
import type { useOrgLists } from '@/organisation/useOrgLists'
import { isLive } from '@/permits/permitRecords'
import { permitRepository } from '@/permits/permitRepository'
import { usePermitChoices } from '@/permits/usePermitChoices'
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

/**
 * Names the values that come from a list with an empty choice. They are handed to sent together
 * with the values, so a further optional reference added to NEW probably belongs here too, whereas
 * type, category and severity have no empty choice.
 */
const CHOSEN = ['projectId', 'siteId', 'contractorId', 'permitId']

/**
 * The starting values, which also fix the keys that field and tick can bind. Type, category and
 * severity start with a real choice, so the description is the one thing the completeness check
 * waits for: it needs three characters after trimming, so " ab " is not enough and "gap" is.
 */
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
  stopWork: false,
}

/**
 * Replaces the onSaved of EditorManner with one that receives the new observation's id, so the
 * parent can go on with that very record.
 */
interface ObservationFormProps extends Omit<EditorManner, 'onSaved'> {
  lists: ReturnType<typeof useOrgLists>
  onSaved: (saved: { observationId: string }) => Promise<unknown>
}

/** What somebody saw. */
export function ObservationForm({ lists, ...manner }: ObservationFormProps) {
  const { t } = useTranslation('hseRegisters')
  // Loaded by the form itself, as permits are not among the lists it takes from the parent.
  const permits = useLoaded(() => permitRepository.listCurrent())
  const editor = useEditor('observation', null, NEW)
  const { values, field, tick } = editor
  // Until the permits have arrived the value is missing, and the empty array lets the form render
  // with just the "no permit" choice. Permits whose status is not live are left out before the
  // choices are built.
  const livePermits = usePermitChoices((permits.value ?? []).filter(({ status }) => isLive(status)))

  return (
    <EditorForm
      {...manner}
      editor={editor}
      isComplete={values.description.trim().length >= 3}
      save={() => hseRegistersService.reportObservation(sent(values, CHOSEN))}
      failed={t('saveError')}
    >
      <Textarea {...field('description')} label={t('observations.description')} required />
      <TickField {...tick('stopWork')} label={t('observations.stopWork')} />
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
          options={optionsOf(livePermits, { none: t('observations.noPermit') })}
        />
        <SelectField
          {...field('contractorId')}
          label={t('observations.contractor')}
          options={optionsOf(lists.contractors, {
            none: t('observations.noContractor'),
            // Accepts every contractor whatever its record says; the project, site and permit
            // lists pass no such test and leave it to optionsOf.
            isOpen: () => true,
          })}
        />
      </FormGrid>
      <TextField {...field('immediateAction')} label={t('observations.immediateAction')} />
      <Note>{t('observations.photosAfter')}</Note>
    </EditorForm>
  )
}
