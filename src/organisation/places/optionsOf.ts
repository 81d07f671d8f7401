import type { SelectOption } from '@/ui/SelectField'

interface Choice {
  id: string
  name: string
  status: string
}

interface Manner<Item> {
  /** What choosing nothing is called. */
  none: string
  /** What a record has already, which stays on offer though it was closed since. */
  current?: string | null
  isOpen?: (item: Item) => boolean
}

/** What a record may newly be placed on: all that is open. */
export function optionsOf<Item extends Choice>(
  items: readonly Item[],
  { none, current, isOpen = ({ status }) => status === 'ACTIVE' }: Manner<Item>,
): SelectOption[] {
  const offered = items.filter((item) => isOpen(item) || item.id === current)
  return [{ value: '', label: none }, ...offered.map(({ id, name }) => ({ value: id, label: name }))]
}
