import type { SelectOption } from './SelectField'

/** What tells records of one name apart: projects, places, chemicals, people and workers, in this order. */
const MARKS = [
  'code',
  'siteName',
  'location',
  'tradeName',
  'storageLocation',
  'email',
  'jobTitle',
  'employerName',
  'projectName',
] as const

interface Choice extends Partial<Record<(typeof MARKS)[number], string | null>> {
  id: string
  name: string
  status?: string
  /** The role of somebody who may do less than others: whoever chooses them has to know. */
  onlyAs?: string | null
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

/** Records by their names. Behind one that stands there twice follows what tells it apart. */
export function namesOf(items: readonly Choice[]): SelectOption[] {
  const known = new Set<string>()
  const twins = new Set(items.map(({ name }) => name).filter((name) => known.size === known.add(name).size))
  const labelOf = (item: Choice) =>
    [item.name, ...(twins.has(item.name) ? MARKS.map((mark) => item[mark]) : []), item.onlyAs]
      .filter(Boolean)
      .join(' · ')
  return byName(items.map((item) => ({ value: item.id, label: labelOf(item) })))
}

/** What a record may newly be placed on or given to. */
export function optionsOf(
  items: readonly Choice[],
  { none, current, isOpen = isInUse }: Manner,
): SelectOption[] {
  const offered = items.filter((item) => isOpen(item) || item.id === current)
  return [{ value: '', label: none }, ...namesOf(offered)]
}
