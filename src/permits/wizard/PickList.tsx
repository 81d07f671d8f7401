import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useFinder } from '@/core/useFinder'
import { SearchField } from '@/ui/SearchField'
import { TickField } from '@/ui/TickField'
import styles from './PickList.module.css'

interface PickListProps {
  label: string
  items: { id: string; name: string }[]
  chosen: string[]
  onChange: (ids: string[]) => void
}

/** From this many on, a list is searched rather than read. */
const MANY = 8

/** Several out of a long list. Whoever is chosen stands first. */
export function PickList({ label, items, chosen, onChange }: PickListProps) {
  const { t } = useTranslation('common')
  const [search, setSearch] = useState('')
  // The order stays while somebody ticks, or the next tick meets another name.
  const [first] = useState(() => new Set(chosen))
  const isFound = useFinder(search)
  const found = items
    .filter(({ name }) => isFound([name]))
    .toSorted((one, other) => Number(first.has(other.id)) - Number(first.has(one.id)))
  return (
    <fieldset className={styles.list}>
      <legend>
        {label} {chosen.length > 0 && `(${chosen.length})`}
      </legend>
      {items.length > MANY && <SearchField label={t('search')} value={search} onChange={setSearch} />}
      <div className={styles.items}>
        {found.length === 0 && '—'}
        {found.map(({ id, name }) => (
          <TickField
            key={id}
            name={`pick-${id}`}
            label={name}
            isTicked={chosen.includes(id)}
            onChange={(isTicked) =>
              onChange(isTicked ? [...chosen, id] : chosen.filter((other) => other !== id))
            }
          />
        ))}
      </div>
    </fieldset>
  )
}
