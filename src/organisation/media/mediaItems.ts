import { finder } from '@/core/finding'
import type { LibraryFile } from '../attachmentsRepository'

/** What is filed under no category; some files say so with a dash. */
export const categoryOf = ({ group }: LibraryFile) => (group === '—' ? '' : (group ?? ''))

export const categoriesOf = (items: LibraryFile[]) =>
  [...new Set(items.map(categoryOf))].filter(Boolean).toSorted()

interface Wanted {
  search: string
  /** All, when there is none. */
  category: string
}

/** What was looked for, by its category, in the order in which it came. */
export function groupItems(items: LibraryFile[], { search, category }: Wanted) {
  const isFound = finder(search)
  const found = items.filter((item) => (!category || categoryOf(item) === category) && isFound([item.title]))
  const groups = [...new Set(found.map(categoryOf))].map((name) => ({
    name,
    items: found.filter((item) => categoryOf(item) === name),
  }))
  return { count: found.length, groups }
}
