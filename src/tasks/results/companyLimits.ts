import { findGovernedParameter, type GovernedParameterKey, type LimitUnit } from '@/limits/governedParameters'
import type { GoverningLimitEntry } from '@/limits/limitEvaluation'
import { clauseMark, limitName } from '@/limits/limitTexts'

/** The `t` of any screen that has loaded the namespace `limits`. */
export type TranslateLimits = (
  key: 'panel.lawGoverns' | `unit.${LimitUnit}`,
  options: { ns: 'limits' },
) => string

/** The limits of the organisation itself that governed a result, as they stood when it was recorded. */
export const companyLimitsOf = (snapshot: unknown): GoverningLimitEntry[] =>
  Array.isArray(snapshot) ? snapshot.filter(({ governedBy }) => governedBy === 'POLICY') : []

/** How questions, and the sentences about a result, write what the law asks. Each is there in both languages. */
const LAW_AS_WRITTEN: Partial<Record<GovernedParameterKey, RegExp>> = {
  egressDepthTriggerM: /1\.22 (?:m|م)(?: \([^)]+\))?/,
  steelFallProtectionTriggerM: /15(?: ft| قدمًا?)?/,
  ladderLandingExtensionM: /0\.9144 (?:m|م)/,
  hotWorkClearanceRadiusM: /35 ft \(10\.668 m\)|35 قدمًا \(10\.668 م\)/,
  powerLinePlanningTriggerM: /20 (?:ft(?=\/Table A)|قدمًا(?= أو الجدول))/,
  chuteDropTriggerM: /20 (?:ft|قدمًا)/,
  flammableIgnitionClearanceM: /15\.24 (?:m|م)/,
  minSlingAngleDeg: /30(?=°)/,
  silicaPelUgM3: /50(?= (?:µg|ميكرو))/,
  silicaActionLevelUgM3: /25(?= (?:µg|ميكرو))/,
}

/** Where the organisation's own limit governs, a question or a sentence names that one. */
export const withCompanyLimits = (sentence: string, snapshot: unknown) =>
  companyLimitsOf(snapshot).reduce((text, { key, effective }) => {
    const written = LAW_AS_WRITTEN[key]
    const metre = /\p{Script=Arabic}/u.test(text) ? ' م' : ' m'
    const unit = findGovernedParameter(key)?.unit === 'm' ? metre : ''
    return written ? text.replace(written, `${effective}${unit}`) : text
  }, sentence)

/** Each of them with its document, and with what the law asks. */
export const companyLimitsText = (snapshot: unknown, t: TranslateLimits, language: string) =>
  companyLimitsOf(snapshot)
    .map(({ key, effective, baseline, referenceTitle, clause }) => {
      const parameter = findGovernedParameter(key)
      const name = parameter ? limitName(parameter, language) : key
      const unit = parameter ? ` ${t(`unit.${parameter.unit}`, { ns: 'limits' })}` : ''
      const law = `${t('panel.lawGoverns', { ns: 'limits' })}: ${baseline}${unit}`
      return `${name}: ${effective}${unit} - ${referenceTitle ?? ''}${clauseMark(clause)} (${law})`
    })
    .join(' · ')
