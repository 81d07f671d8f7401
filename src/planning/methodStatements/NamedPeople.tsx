/*
 * Edits a list of people, each with a name and one further text whose key the caller chooses. The
 * component holds no state: typing, adding and removing each build a new list and hand it to
 * onChange, and the parent must pass that list back for the change to show.
 */
import { Trash2 } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { AddButton } from '@/ui/AddButton'
import { ButtonRow } from '@/ui/ButtonRow'
import { IconButton } from '@/ui/IconButton'
import { TextField } from '@/ui/TextField'
import styles from './statement.module.css'

interface NamedPeopleProps<Detail extends string> {
  /** The fields' names begin with it. */
  prefix: string
  people: readonly Record<'name' | Detail, string>[]
  /** What is known of each besides the name. */
  detail: Detail
  detailLabel: string
  detailType?: 'tel'
  addLabel: string
  onChange: (people: Record<'name' | Detail, string>[]) => void
}

/**
 * Expects a word of at least one letter; an empty one would fail on word[0]. "name" becomes
 * "Name".
 */
const capital = (word: string) => word[0]!.toUpperCase() + word.slice(1)

/** A list of people, each with one thing to know of them. */
export function NamedPeople<Detail extends string>(props: NamedPeopleProps<Detail>) {
  const { prefix, people, detail, detailLabel, detailType, addLabel, onChange } = props
  const { t } = useTranslation('methodStatements')
  type Person = (typeof people)[number]
  // Builds the shared properties of both inputs. With the prefix "contact", place 0 and the key
  // "name", the field is called "contact0Name", so names stay distinct between rows.
  const field = (place: number, key: 'name' | Detail) => ({
    name: `${prefix}${place}${capital(key)}`,
    value: people[place]![key],
    // Replaces one person in a copy of the list and keeps their other value. The cast is needed
    // because TypeScript widens a computed key to a plain string.
    onChange: ({ target }: { target: { value: string } }) =>
      onChange(people.with(place, { ...people[place], [key]: target.value } as Person)),
  })
  return (
    <>
      {people.map(({ name }, place) => (
        // Nothing but its place tells one from another.
        <div key={place} role="group" aria-label={name || String(place + 1)} className={styles.person}>
          <TextField {...field(place, 'name')} label={t('form.name')} />
          <TextField {...field(place, detail)} label={detailLabel} type={detailType} />
          <IconButton label={t('form.remove')} onClick={() => onChange(people.toSpliced(place, 1))}>
            <Trash2 size={18} aria-hidden />
          </IconButton>
        </div>
      ))}
      <ButtonRow>
        <AddButton onClick={() => onChange([...people, { name: '', [detail]: '' } as Person])}>
          {addLabel}
        </AddButton>
      </ButtonRow>
    </>
  )
}
