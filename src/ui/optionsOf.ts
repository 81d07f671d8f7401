import type { SelectOption } from './SelectField'

interface Choice {
  id: string
  name: string
  status?: string
}

interface Manner {
  /** What choosing nothing is called. */
  none: string
  /** What a record has already, which stays on offer though it has ended since. */
  current?: string | null
  /** Otherwise all that has not ended. */
  isOpen?: (item: Choice) => boolean
}

/** The states of projects, sites, clients and people in which nothing new is given to them. */
const NOT_OFFERED = new Set(['CLOSED', 'INACTIVE', 'invited', 'suspended'])

const isInUse = ({ status }: Choice) => !NOT_OFFERED.has(status ?? '')

/** Names to choose from, as the reader's language orders them, whatever script each is in. */
export function byName<Option extends { label: string }>(options: readonly Option[]): Option[] {
  const { compare } = new Intl.Collator(document.documentElement.lang || undefined, { numeric: true })
  return options.toSorted((one, other) => compare(one.label, other.label))
}

/** What a record may newly be placed on or given to. */
export function optionsOf(
  items: readonly Choice[],
  { none, current, isOpen = isInUse }: Manner,
): SelectOption[] {
  const offered = items.filter((item) => isOpen(item) || item.id === current)
  return [{ value: '', label: none }, ...byName(offered.map(({ id, name }) => ({ value: id, label: name })))]
}
