import { useTranslation } from 'react-i18next'
import { AddButton } from '@/ui/AddButton'
import { FormGrid } from '@/ui/FormGrid'
import { Notice } from '@/ui/Notice'
import { TextField } from '@/ui/TextField'
import type { IncidentClass, InjuredPerson } from '../incidentRecords'
import styles from './incidents.module.css'

/** In the backend's order: where colleagues change the list, too, somebody is known again by this very text. */
const NOBODY: InjuredPerson = { name: '', injury: '', company: '', jobTitle: '' }

/** What is classed so counts in no rate of injuries. */
const WITHOUT_INJURY: IncidentClass[] = ['NEAR_MISS', 'PROPERTY_DAMAGE']

interface InjuredPersonsProps {
  /** Tells its controls from those of other forms. */
  form?: string
  classification: IncidentClass
  people: InjuredPerson[]
  onChange: (people: InjuredPerson[]) => void
}

/** Who was hurt, as far as it is known yet. */
export function InjuredPersons({ form = '', classification, people, onChange }: InjuredPersonsProps) {
  const { t } = useTranslation('hsePages')
  const labels = {
    name: t('incidents.injured.name'),
    company: t('incidents.injured.company'),
    jobTitle: t('incidents.injured.job'),
    injury: t('incidents.injured.injury'),
  }
  const isAnyone = people.some((person) => Object.values(person).some((text) => text.trim()))
  return (
    <fieldset className={styles.injured}>
      <legend>{t('incidents.injuredTitle')}</legend>
      {people.map((person, place) => (
        // Nobody is ever taken from the list, so that a place tells who it is.
        <FormGrid key={place} columns={4} gap="sm" name={person.name || String(place + 1)}>
          {(Object.keys(labels) as (keyof InjuredPerson)[]).map((part) => (
            <TextField
              key={part}
              name={`${form}injured-${place}-${part}`}
              label={labels[part]}
              value={person[part]}
              onChange={({ target }) => onChange(people.with(place, { ...person, [part]: target.value }))}
            />
          ))}
        </FormGrid>
      ))}
      <AddButton onClick={() => onChange([...people, NOBODY])}>{t('incidents.addInjured')}</AddButton>
      {isAnyone && WITHOUT_INJURY.includes(classification) && (
        <Notice isNews tone="danger">
          {t('incidents.somebodyHurt')}
        </Notice>
      )}
    </fieldset>
  )
}
