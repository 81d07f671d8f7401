import { useTranslation } from 'react-i18next'
import { AddButton } from '@/ui/AddButton'
import { FormGrid } from '@/ui/FormGrid'
import { TextField } from '@/ui/TextField'
import type { InjuredPerson } from '../incidentRecords'
import styles from './incidents.module.css'

const NOBODY: InjuredPerson = { name: '', company: '', jobTitle: '', injury: '' }

interface InjuredPersonsProps {
  people: InjuredPerson[]
  onChange: (people: InjuredPerson[]) => void
}

/** Who was hurt, as far as it is known yet. */
export function InjuredPersons({ people, onChange }: InjuredPersonsProps) {
  const { t } = useTranslation('hsePages')
  const labels = {
    name: t('incidents.injured.name'),
    company: t('incidents.injured.company'),
    jobTitle: t('incidents.injured.job'),
    injury: t('incidents.injured.injury'),
  }
  return (
    <fieldset className={styles.injured}>
      <legend>{t('incidents.injuredTitle')}</legend>
      {people.map((person, place) => (
        // Nobody is ever taken from the list, so that a place tells who it is.
        <FormGrid key={place} columns={4} gap="sm" name={person.name || String(place + 1)}>
          {(Object.keys(NOBODY) as (keyof InjuredPerson)[]).map((part) => (
            <TextField
              key={part}
              name={`injured-${place}-${part}`}
              label={labels[part]}
              value={person[part]}
              onChange={({ target }) => onChange(people.with(place, { ...person, [part]: target.value }))}
            />
          ))}
        </FormGrid>
      ))}
      <AddButton onClick={() => onChange([...people, NOBODY])}>{t('incidents.addInjured')}</AddButton>
    </fieldset>
  )
}
