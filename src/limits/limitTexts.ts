import i18next from 'i18next'
import { textIn } from '@/core/translations'
import type { GovernedParameter, LimitUnit } from './governedParameters'

/** The `t` of any screen that has loaded the namespace `limits`. */
type Translate = (key: `unit.${LimitUnit}`, options: { ns: 'limits' }) => string

/** "1.829 m". In Arabic a sign such as "°" would change to the other side of its number. */
export function formatLimitValue(value: number, unit: LimitUnit, translate: Translate) {
  const sign = translate(`unit.${unit}`, { ns: 'limits' })
  const written = `${Math.round(value * 1000) / 1000} ${sign}`
  return i18next.dir() === 'rtl' && /^[°%]$/.test(sign) ? `\u200e${written}\u200e` : written
}

export const limitName = ({ nameEn, nameAr }: GovernedParameter, language: string) =>
  textIn(language, nameEn, nameAr)

/** " §4.2" behind a document's title. */
export const clauseMark = (clause: string | null) => (clause ? ` §${clause}` : '')
