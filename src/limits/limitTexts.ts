import { textIn } from '@/core/translations'
import { BASELINE_SOURCES_AR } from './catalogue/baselineSourcesAr'
import type { GovernedParameter, LimitUnit } from './governedParameters'

/** The `t` of any screen that has loaded the namespace `policies`. */
type Translate = (key: `unit.${LimitUnit}`, options: { ns: 'policies' }) => string

/** "1.829 m". */
export const formatLimitValue = (value: number, unit: LimitUnit, translate: Translate) =>
  `${Math.round(value * 1000) / 1000} ${translate(`unit.${unit}`, { ns: 'policies' })}`

export const limitName = ({ nameEn, nameAr }: GovernedParameter, language: string) =>
  textIn(language, nameEn, nameAr)

/** The law or standard behind a baseline, with its value. */
export const baselineSourceText = ({ key, baselineSource }: GovernedParameter, language: string) =>
  textIn(language, baselineSource, BASELINE_SOURCES_AR[key])

/** " §4.2" behind a document's title. */
export const clauseMark = (clause: string | null) => (clause ? ` §${clause}` : '')
