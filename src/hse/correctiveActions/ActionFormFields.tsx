/*
 * Lays out the inputs for a corrective action and holds no values itself. The caller's `field`
 * function supplies name, value and change handler for each input, as EditForm does with that of
 * its editor.
 */
import { useTranslation } from 'react-i18next'
import type { Project } from '@/organisation/projectsRepository'
import { FormGrid } from '@/ui/FormGrid'
import { optionsOf } from '@/ui/optionsOf'
import { SelectField, type SelectFieldProps } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import type { ActionField } from './actionFields'

/**
 * Offered in this order, from lowest to highest. The values are also the keys of their labels.
 */
const CAPA_PRIORITIES = ['LOW', 'MEDIUM', 'HIGH', 'CRITICAL'] as const
const CAPA_ACTION_TYPES = ['CORRECTIVE', 'PREVENTIVE'] as const

export interface ActionChoices {
  people: { id: string; name: string }[]
  projects: Project[]
}

interface ActionFormFieldsProps extends ActionChoices {
  /**
   * Accepts just the names in ActionField, so a misspelt one fails to compile. The handler asks
   * for no more than `target.value`, which lets one function serve selects, text fields and the
   * textarea.
   */
  field: (name: ActionField) => Pick<SelectFieldProps, 'name' | 'value'> & {
    onChange: (typed: { target: { value: string } }) => void
  }
}

/** What there is to enter of an action, a new one or one that is changed. */
export function ActionFormFields({ field, people, projects }: ActionFormFieldsProps) {
  // The first namespace is the default; the severity labels come from the second and need its
  // prefix. The person and project selects also hand `optionsOf` their current value, because the
  // lists may lack it, for instance once an assignee has left.
  const { t } = useTranslation(['assetPages', 'assets'])
  return (
    <>
      <FormGrid columns={3}>
        <TextField {...field('title')} label={t('detail.capaTitle')} required />
        <SelectField
          {...field('actionType')}
          label={t('capa.fields.type')}
          options={CAPA_ACTION_TYPES.map((value) => ({ value, label: t(`capa.type.${value}`) }))}
        />
        <SelectField
          {...field('priority')}
          label={t('capa.fields.priority')}
          options={CAPA_PRIORITIES.map((value) => ({ value, label: t(`assets:severity.${value}`) }))}
        />
        <SelectField
          {...field('assignedUserId')}
          label={t('detail.assignTo')}
          options={optionsOf(people, { none: '—', current: field('assignedUserId').value })}
        />
        <TextField {...field('dueDate')} type="date" label={t('detail.dueDate')} />
        <SelectField
          {...field('projectId')}
          label={t('capa.fields.project')}
          options={optionsOf(projects, { none: '—', current: field('projectId').value })}
        />
      </FormGrid>
      <Textarea {...field('description')} label={t('capa.fields.description')} />
    </>
  )
}
