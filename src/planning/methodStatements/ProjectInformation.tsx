/*
 * Renders the editable part of a statement that covers the project, its dates, work types,
 * contractor, people, team and equipment. It keeps no state: inputs read from `form` and report a
 * partial change through `onChange`, which the owner must merge into the form. `textFields` turns
 * a field name into input props and is exported, so that another section can bind its inputs the
 * same way. Nested values such as the contractor are sent back as whole objects, rebuilt around
 * the one field that changed.
 */
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { Chips } from '@/ui/Chips'
import { Fold } from '@/ui/Fold'
import { FormGrid } from '@/ui/FormGrid'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import type { WorkStep } from '../methodStatementRecords'
import { type MethodStatementForm, RESPONSIBLE_PERSONS } from './methodStatementForm'
import { NamedPeople } from './NamedPeople'
import styles from './statement.module.css'
import { SuggestedTypes } from './SuggestedTypes'
import { inFormOrder, METHOD_STATEMENT_WORK_TYPES, missingWorkTypes, type WorkType } from './workTypes'

export interface FormPartProps {
  form: MethodStatementForm
  onChange: (changes: Partial<MethodStatementForm>) => void
}

/**
 * Maps the fields that hold a string to their own name and the rest to `never`, then indexes by
 * all keys, which leaves a union of the string fields. So `text('startDate')` compiles and
 * `text('team')` does not.
 */
type TextName = {
  [Name in keyof MethodStatementForm]: MethodStatementForm[Name] extends string ? Name : never
}[keyof MethodStatementForm]

/** The text fields of the form, by their names. */
export const textFields =
  ({ form, onChange }: FormPartProps) =>
  (name: TextName) => ({
    name,
    value: form[name],
    // Sends just the one field, as in `{ department: 'Civil' }`. The event type asks for no more
    // than `target.value`, so the same props fit an input and a textarea.
    onChange: ({ target }: { target: { value: string } }) => onChange({ [name]: target.value }),
  })

/** What the work is, who does it, and with what. */
export function ProjectInformation({
  form,
  onChange,
  steps,
}: FormPartProps & { steps: readonly WorkStep[] }) {
  const { t } = useTranslation('methodStatements')
  const text = textFields({ form, onChange })
  // Equipment is a list in the form but one text on screen, a line for each item. Blank lines stay
  // in the list, or a newline would vanish while somebody types; only the count skips them.
  // "Crane", an empty line and "Radios" make three items and a count of 2, and an emptied box
  // gives `['']`, not `[]`.
  return (
    <>
      <FormGrid columns={2}>
        <TextField {...text('projectName')} label={t('projectNameLabel')} />
        <TextField {...text('workAreas')} label={t('workAreasLabel')} />
        <TextField {...text('startDate')} type="date" label={t('form.startDate')} />
        <TextField {...text('endDate')} type="date" label={t('form.endDate')} />
        <TextField {...text('department')} label={t('form.department')} />
        <TextField {...text('responsibleManager')} label={t('form.responsibleManager')} />
      </FormGrid>
      <Textarea {...text('projectDescription')} label={t('form.projectDescription')} rows={2} />
      <WorkTypes
        chosen={form.workTypes}
        missing={missingWorkTypes(steps, form.workTypes)}
        onChange={(workTypes) => onChange({ workTypes })}
      />
      <TextField {...text('otherPermits')} label={t('form.otherPermits')} />
      <People form={form} onChange={onChange} />
      <Fold title={t('form.teamTitle')} summary={form.team.length}>
        <NamedPeople
          prefix="team"
          people={form.team}
          detail="job"
          detailLabel={t('form.job')}
          addLabel={t('form.addMember')}
          onChange={(team) => onChange({ team })}
        />
      </Fold>
      <Fold title={t('form.equipmentTitle')} summary={form.equipment.filter((item) => item.trim()).length}>
        <Textarea
          name="equipment"
          label={t('form.equipmentHint')}
          rows={4}
          value={form.equipment.join('\n')}
          onChange={({ target }) => onChange({ equipment: target.value.split('\n') })}
        />
      </Fold>
    </>
  )
}

interface WorkTypesProps {
  chosen: WorkType[]
  /**
   * Types that the work steps point to, as `missingWorkTypes` finds them from the steps and the
   * chosen types.
   */
  missing: WorkType[]
  onChange: (types: WorkType[]) => void
}

function WorkTypes({ chosen, missing, onChange }: WorkTypesProps) {
  const { t } = useTranslation('methodStatements')
  // Removing a type leaves the others in order, but an added one lands at the end, so the list is
  // put back in form order before it is reported.
  const handleToggle = (type: WorkType) =>
    onChange(
      chosen.includes(type) ? chosen.filter((other) => other !== type) : inFormOrder([...chosen, type]),
    )
  return (
    <div>
      <p className={styles.caption}>{t('form.workTypesTitle')}</p>
      <Chips
        name="workType"
        label={t('form.workTypesTitle')}
        options={METHOD_STATEMENT_WORK_TYPES.map((value) => ({ value, label: t(`form.workType.${value}`) }))}
        chosen={chosen}
        onToggle={(type) => handleToggle(type as WorkType)}
      />
      {missing.length > 0 && (
        <p className={styles.suggested}>
          <SuggestedTypes types={missing} />
          <Button size="sm" variant="ghost" onClick={() => onChange(inFormOrder([...chosen, ...missing]))}>
            {t('form.addSuggested')}
          </Button>
        </p>
      )}
    </div>
  )
}

/** The contractor, and who answers for the work. */
function People({ form, onChange }: FormPartProps) {
  const { t } = useTranslation('methodStatements')
  const { contractor } = form
  // One capitalised word makes both names: 'Phone' gives the input name `contractorPhone` and the
  // key `phone`.
  const company = (name: 'Name' | 'Responsible' | 'Phone') => {
    const key = name.toLowerCase() as keyof typeof contractor
    return {
      name: `contractor${name}`,
      value: contractor[key],
      // The change carries a whole contractor, so the other fields are copied in; without the
      // spread they would be missing from it.
      onChange: ({ target }: { target: { value: string } }) =>
        onChange({ contractor: { ...contractor, [key]: target.value } }),
    }
  }
  // Does for a responsible person what `company` does for the contractor, with the person's key as
  // the prefix of the input name.
  const person = (who: (typeof RESPONSIBLE_PERSONS)[number], name: 'Name' | 'Role' | 'Phone') => {
    const key = name.toLowerCase() as 'name' | 'role' | 'phone'
    return {
      name: who + name,
      value: form[who][key],
      onChange: ({ target }: { target: { value: string } }) =>
        onChange({ [who]: { ...form[who], [key]: target.value } }),
    }
  }
  // The summary of the people fold counts the persons with a name that is not blank, over the
  // length of the list. A role or phone alone does not count.
  return (
    <>
      <Fold title={t('form.contractorTitle')} summary={contractor.name}>
        <FormGrid columns={3}>
          <TextField {...company('Name')} label={t('form.companyName')} />
          <TextField {...company('Responsible')} label={t('form.contractorResponsible')} />
          <TextField {...company('Phone')} type="tel" label={t('form.phone')} />
        </FormGrid>
      </Fold>
      <Fold
        title={t('form.peopleTitle')}
        summary={`${RESPONSIBLE_PERSONS.filter((who) => form[who].name.trim()).length}/${RESPONSIBLE_PERSONS.length}`}
      >
        {RESPONSIBLE_PERSONS.map((who) => (
          <FormGrid key={who} columns={3}>
            <TextField {...person(who, 'Name')} label={`${t(`form.people.${who}`)} - ${t('form.name')}`} />
            <TextField {...person(who, 'Role')} label={t('form.job')} />
            <TextField {...person(who, 'Phone')} type="tel" label={t('form.phone')} />
          </FormGrid>
        ))}
      </Fold>
    </>
  )
}
