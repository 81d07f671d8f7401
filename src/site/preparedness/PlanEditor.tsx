/*
 * Edits a new or an existing emergency plan and saves only what was changed. Plain fields,
 * scenarios and contacts live together in useEditor, while the chosen file and the record's id are
 * held beside it. The inputs write through `field` or `change`, and EditorForm calls `save`, which
 * gathers the changes, the file and the id for savePlan. A title of nothing but spaces does not
 * make the form complete.
 */
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { EditorForm, type EditorManner } from '@/core/EditorForm'
import { useEditor } from '@/core/useEditor'
import { AddButton } from '@/ui/AddButton'
import { Chips } from '@/ui/Chips'
import { FileInput } from '@/ui/FileInput'
import { FormField } from '@/ui/FormField'
import { FormGrid } from '@/ui/FormGrid'
import { sent, textsOf } from '@/ui/formTexts'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { toggled } from '@/ui/toggled'
import { registersRepository } from '@/registers/registersRepository'
import { EMERGENCY_SCENARIOS, type EmergencyContact, type EmergencyPlan } from '@/registers/siteRecords'
import styles from './preparedness.module.css'

/**
 * The fields that are edited as text. Scenarios and contacts are lists, so they are added to the
 * editor's values separately and have inputs of their own.
 */
const FIELDS = ['title', 'projectId', 'assemblyPoints', 'drillIntervalDays', 'authorityNotifiedAt'] as const

/**
 * The same object is appended for each new contact. That works because changeContact copies an
 * entry before it changes it; writing into an entry directly would fill in every blank contact at
 * once.
 */
const NOBODY: EmergencyContact = { role: '', name: '', phone: '' }

/**
 * Besides the plan and the projects it takes what EditorForm needs, which is passed through
 * untouched.
 */
interface PlanEditorProps extends EditorManner {
  /** A new one has no id yet. */
  plan: Partial<EmergencyPlan>
  /**
   * The plan's present project is given to optionsOf as `current` alongside this list.
   */
  projects: { id: string; name: string; status: string }[]
}

export function PlanEditor({ plan, projects, ...manner }: PlanEditorProps) {
  const { t } = useTranslation('registers')
  // Falls back to an empty text while there is no profile.
  const organizationId = useAuth().profile?.organizationId ?? ''
  // Null for a new plan. savePlan gets setId as `onRecord`, so once it reports an id, the next
  // save from this open editor carries that id instead of null.
  const [id, setId] = useState(plan.id ?? null)
  // Takes the id from the props and not from the state above, so it stays the same when setId
  // runs. An interval of 0 or null begins as an empty field rather than as a 0, and missing lists
  // begin empty, so the code below can map over them.
  const editor = useEditor(
    'emergency-plan',
    plan.id,
    {
      ...textsOf(FIELDS, { ...plan, drillIntervalDays: plan.drillIntervalDays || '' }),
      scenarios: (plan.scenarios ?? []) as string[],
      contacts: plan.contacts ?? [],
    },
    'plan-',
  )
  // `values` is all that the form shows, `changes` only what differs and therefore needs sending.
  const { values, change, field, changes } = editor
  const { scenarios, contacts } = values
  // The editor does not know of the file. That is why EditorForm gets an `isUnchanged` that also
  // demands no file: otherwise a plan with nothing new but its file would count as unchanged.
  const [file, setFile] = useState<File | null>(null)
  // Makes a new list with a new entry at `place` and leaves the old ones alone. With three
  // contacts, a new phone at place 1 keeps the entries 0 and 2 as the same objects. `with` throws
  // a RangeError for a place outside the list, so `place` has to come from the rendered rows.
  const changeContact = (place: number, part: keyof EmergencyContact, text: string) =>
    change({ contacts: contacts.with(place, { ...contacts[place]!, [part]: text }) })

  // Contacts are sent only if they were touched, but then as the whole list, not just the edited
  // entry. Rows with neither name nor phone are dropped: a row with the role Guard and two blanks
  // is left out, while one with only a phone number is kept. The filter runs here and not during
  // typing, so that a fresh row does not vanish before it is filled in.
  const save = () =>
    registersRepository.savePlan({
      organizationId,
      id,
      file,
      onRecord: setId,
      fields: {
        ...sent(changes, ['projectId', 'authorityNotifiedAt', 'drillIntervalDays']),
        ...(changes.contacts && {
          contacts: contacts.filter(({ name, phone }) => name.trim() || phone.trim()),
        }),
      },
    })

  return (
    <EditorForm
      {...manner}
      editor={{ ...editor, isUnchanged: editor.isUnchanged && !file }}
      isComplete={values.title.trim() !== ''}
      save={save}
      failed={t('saveError')}
    >
      <FormGrid columns={3}>
        <TextField {...field('title')} label={t('emergency.planTitle')} required />
        <SelectField
          {...field('projectId')}
          label={t('project')}
          options={optionsOf(projects, { none: '—', current: plan.projectId })}
        />
        <TextField {...field('assemblyPoints')} label={t('emergency.assembly')} />
        <TextField
          {...field('drillIntervalDays')}
          type="number"
          label={t('emergency.interval')}
          helperText={t('emergency.intervalHint')}
        />
        <TextField {...field('authorityNotifiedAt')} type="date" label={t('emergency.authorityNotified')} />
        <FileInput
          name="plan-file"
          label={t('emergency.planFile')}
          accept="application/pdf,image/*,.doc,.docx"
          value={file}
          onChange={setFile}
        />
      </FormGrid>
      <FormField label={t('emergency.scenarios')} htmlFor="scenarios">
        <Chips
          name="scenario"
          label={t('emergency.scenarios')}
          options={EMERGENCY_SCENARIOS.map((scenario) => ({
            value: scenario,
            label: t(`emergency.scenario_.${scenario}`),
          }))}
          chosen={scenarios}
          onToggle={(scenario) => change({ scenarios: toggled(scenarios, scenario) })}
        />
      </FormField>
      <strong>{t('emergency.contacts')}</strong>
      {contacts.map((contact, place) => (
        // Nothing but its place tells one new contact from another.
        <div
          key={place}
          role="group"
          aria-label={contact.role || String(place + 1)}
          className={styles.contact}
        >
          <TextField
            name={`contact-role-${place}`}
            label={t('emergency.contactRole')}
            value={contact.role}
            onChange={({ target }) => changeContact(place, 'role', target.value)}
          />
          <TextField
            name={`contact-name-${place}`}
            label={t('emergency.contactName')}
            value={contact.name}
            onChange={({ target }) => changeContact(place, 'name', target.value)}
          />
          <TextField
            name={`contact-phone-${place}`}
            type="tel"
            label={t('emergency.contactPhone')}
            value={contact.phone}
            onChange={({ target }) => changeContact(place, 'phone', target.value)}
          />
        </div>
      ))}
      <div>
        <AddButton onClick={() => change({ contacts: [...contacts, NOBODY] })}>
          <Plus size={14} aria-hidden />
          {t('emergency.addContact')}
        </AddButton>
      </div>
    </EditorForm>
  )
}
