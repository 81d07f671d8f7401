import type { KeyboardEvent } from 'react'

/**
 * For a select whose choice acts at once: an arrow key or a letter on the closed list would act on each option that it
 * passes, so it opens the list first.
 */
export function openList(event: KeyboardEvent<HTMLSelectElement>) {
  const { key, ctrlKey, metaKey, altKey, currentTarget: select } = event
  if (ctrlKey || metaKey || altKey || !/^(Arrow|Page|Home|End|.$)/u.test(key)) return
  // Browsers that cannot do it open the list by themselves.
  if (!('showPicker' in select)) return
  event.preventDefault()
  select.showPicker()
}
