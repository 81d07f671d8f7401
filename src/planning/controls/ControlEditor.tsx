/*
 * Creates a critical control or edits an existing one. The record is turned into form values, with
 * defaults for a new one, and the editor hook keeps track of what was changed. Saving sends those
 * changes with the control's id, or null for a new one. The lists of field names at the top drive
 * both the form values and part of the layout, so they have to agree with the fields drawn below.
 */
import { useTranslation } from 'react-i18next'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { isArabic } from '@/core/translations'
import { useEditor } from '@/core/useEditor'
import { activityOptions } from '@/work/activityOptions'
import { PermitTypeChecklist } from '@/work/PermitTypeChecklist'
import { FormGrid } from '@/ui/FormGrid'
import { sent, textsOf } from '@/ui/formTexts'
import { Note } from '@/ui/Note'
import { NumberField } from '@/ui/NumberField'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import {
  CONTROL_FAILURE_RESPONSES,
  type CriticalControl,
  criticalControlRepository,
  VERIFICATION_LEVELS,
} from '../criticalControlRepository'

/**
 * Each name becomes a text area, in this order, with the label field.<name>. Adding one here
 * therefore also needs a translation under that key.
 */
const LONG_FIELDS = [
  'hazard',
  'unwantedEvent',
  'objective',
  'performanceRequirement',
  'verificationMethod',
  'implementationResponsibility',
] as const
/**
 * Fields that may be left without a choice, such as no owner, no competency, all projects or no
 * end date. Their names go to sent() on saving, so that it can treat them apart from plain texts.
 */
const CHOSEN = ['ownerUserId', 'requiredCompetency', 'projectId', 'effectiveFrom', 'effectiveTo'] as const
/**
 * The record's fields that are edited as text, numbers and selects included. Permit types and the
 * two ticks are missing here because they keep their own types and are added separately.
 */
const FIELDS = [
  'code',
  'titleAr',
  'titleEn',
  ...LONG_FIELDS,
  'verificationResponsibility',
  ...CHOSEN,
  'frequencyDays',
  'failureResponse',
  'scope',
  'levelsRequired',
  'status',
] as const

/**
 * What a new control starts with. It is spread before the record, so the record's own values win:
 * an empty record gives a frequency of 1, one with frequencyDays 7 keeps 7.
 */
const NEW_CONTROL = {
  frequencyDays: 1,
  failureResponse: 'SUSPEND',
  scope: 'PERMIT',
  levelsRequired: 1,
  status: 'ACTIVE',
} as const

interface ControlEditorProps extends EditorManner {
  /** A new one has no id yet. */
  control: Partial<CriticalControl>
  people: { id: string; name: string }[]
  projects: { id: string; name: string; status: string }[]
}

/**
 * Whatever is not named here, the EditorManner part of the props, is passed unchanged to the form.
 */
export function ControlEditor({ control, people, projects, ...manner }: ControlEditorProps) {
  const { t, i18n } = useTranslation(['criticalControls', 'policies'])
  // A new record may lack any property, hence the fallbacks: no permit types and both ticks off.
  const editor = useEditor(
    'control',
    control.id,
    {
      ...textsOf(FIELDS, { ...NEW_CONTROL, ...control }),
      permitTypes: (control.permitTypes ?? []) as string[],
      evidenceRequired: control.evidenceRequired ?? false,
      independent: control.independent ?? false,
    },
    'control-',
  )
  const { values, change, field, tick, changes } = editor
  const { code, titleAr, titleEn, permitTypes } = values
  // The keys are needed because the two fields are rendered from an array. Arabic readers get the
  // Arabic title first, others the English one; toReversed returns a copy and leaves this array as
  // it is.
  const titles = [
    <TextField key="ar" {...field('titleAr')} label={t('field.titleAr')} required />,
    <TextField key="en" {...field('titleEn')} label={t('field.titleEn')} required />,
  ]

  // Complete means that code and both titles hold more than spaces and at least one permit type is
  // ticked; a code of "  " does not count. The status field is drawn for an existing control only,
  // so a new one keeps the ACTIVE it started with and cannot be created as RETIRED. The note about
  // versions likewise appears just when there is an id. Levels are offered as text, to match the
  // text values the select fields hold.
  return (
    <EditorForm
      {...manner}
      editor={editor}
      saveLabel={t('save')}
      isComplete={[code, titleAr, titleEn].every((text) => text.trim() !== '') && permitTypes.length > 0}
      save={() => criticalControlRepository.save(control.id ?? null, sent(changes, CHOSEN))}
      failed={t('saveError')}
    >
      {control.id && <Note>{t('versionNote')}</Note>}
      <FormGrid columns={3}>
        <TextField {...field('code')} label={t('field.code')} required />
        {isArabic(i18n.language) ? titles : titles.toReversed()}
      </FormGrid>
      <FormGrid columns={2}>
        {LONG_FIELDS.map((name) => (
          <Textarea key={name} {...field(name)} label={t(`field.${name}`)} />
        ))}
      </FormGrid>
      <FormGrid columns={3}>
        <TextField {...field('verificationResponsibility')} label={t('field.verificationResponsibility')} />
        <SelectField
          {...field('ownerUserId')}
          label={t('field.owner')}
          options={optionsOf(people, { none: '—', current: control.ownerUserId })}
        />
        <SelectField
          {...field('requiredCompetency')}
          label={t('field.requiredCompetency')}
          options={activityOptions(t('noCompetency'))}
        />
        <NumberField {...field('frequencyDays')} label={t('field.frequencyDays')} />
        <SelectField
          {...field('levelsRequired')}
          label={t('field.levelsRequired')}
          options={VERIFICATION_LEVELS.map((level) => ({
            value: String(level),
            label: t(`levelsUpTo.${level}`),
          }))}
        />
        <SelectField
          {...field('failureResponse')}
          label={t('field.failureResponse')}
          options={CONTROL_FAILURE_RESPONSES.map((value) => ({ value, label: t(`response.${value}`) }))}
        />
        <SelectField
          {...field('scope')}
          label={t('field.scope')}
          options={(['PERMIT', 'SITE'] as const).map((value) => ({ value, label: t(`scope.${value}`) }))}
        />
        <SelectField
          {...field('projectId')}
          label={t('field.project')}
          options={optionsOf(projects, { none: t('allProjects'), current: control.projectId })}
        />
        <TextField {...field('effectiveFrom')} type="date" label={t('field.effectiveFrom')} />
        <TextField {...field('effectiveTo')} type="date" label={t('field.effectiveTo')} />
        {control.id && (
          <SelectField
            {...field('status')}
            label={t('field.status')}
            options={(['ACTIVE', 'RETIRED'] as const).map((value) => ({
              value,
              label: t(`status.${value}`),
            }))}
          />
        )}
      </FormGrid>
      <FormGrid columns={2}>
        <TickField {...tick('evidenceRequired')} label={t('field.evidenceRequired')} />
        <TickField {...tick('independent')} label={t('field.independent')} />
      </FormGrid>
      <PermitTypeChecklist
        name="control-types"
        label={t('field.permitTypes')}
        value={permitTypes}
        onChange={(types) => change({ permitTypes: types })}
      />
    </EditorForm>
  )
}
