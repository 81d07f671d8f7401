import i18next from 'i18next'
import { formatShortDate } from './formatShortDate'
import { localDay } from './localMoment'
import { foldText } from './words'

interface Entry {
  /** Who entered a record, and when. */
  by: string | null | undefined
  at: string
  /** The day that it tells of, or the moment; none where it names none. */
  on: string | null
  /** Who did what it tells of; none where it names nobody. Left out where that is said already. */
  person?: string | null
}

/**
 * "Entered 30/12/2026, by Sara", where somebody else than the record names has entered it, or on another day. Nothing is said
 * where both are the same.
 */
export function entered({ by, at, on, person = by ?? '' }: Entry): string {
  const isSameDay = on && localDay(at) === (on.length > 10 ? localDay(on) : on)
  if (isSameDay && foldText(person ?? '') === foldText(by ?? '')) return ''
  return i18next.t('common:entered', { date: formatShortDate(at, i18next.language), name: by ?? '—' })
}
