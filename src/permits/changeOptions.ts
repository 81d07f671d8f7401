import type { MocRecord } from '@/planning/mocRepository'

/** Change requests to choose from. */
export const changeOptions = (changes: Pick<MocRecord, 'id' | 'mocNumber' | 'title'>[]) =>
  changes.map(({ id, mocNumber, title }) => ({ value: id, label: `${mocNumber} - ${title}` }))
