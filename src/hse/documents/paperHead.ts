import i18next from 'i18next'
import { now } from '@/core/clock'
import { formatMoment } from '@/core/formatMoment'
import { formatNumber } from '@/core/formatNumber'
import { formatShortDate } from '@/core/formatShortDate'

/** When the paper was made: some of its figures stand for that day. */
export const madeAt = () => [formatMoment(new Date(now()).toISOString(), i18next.language, 'short')]

export const number = (value: number | null | undefined, digits?: number) =>
  formatNumber(value, i18next.language, digits)

export const day = (date: string | Date) => formatShortDate(date, i18next.language)

export const moment = (at: string | null) => formatMoment(at, i18next.language, 'short')

/** "2030-03", which Arabic would read as "03-2030". */
export const monthCode = (month: string) => `\u200e${month}`
