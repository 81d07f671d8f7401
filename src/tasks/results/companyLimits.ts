import { findGovernedParameter, type LimitUnit } from '@/policies/governedParameters'
import type { GoverningLimitEntry } from '@/policies/limitEvaluation'
import { clauseMark, limitName } from '@/policies/limitTexts'

/** The `t` of any screen that has loaded the namespace `policies`. */
export type TranslatePolicies = (
  key: 'panel.lawGoverns' | `unit.${LimitUnit}`,
  options: { ns: 'policies' },
) => string

/** The limits of the organisation itself that governed a result, as they stood when it was recorded. */
export const companyLimitsOf = (snapshot: unknown): GoverningLimitEntry[] =>
  Array.isArray(snapshot) ? snapshot.filter(({ governedBy }) => governedBy === 'POLICY') : []

/** Each of them with its document, and with what the law asks. */
export const companyLimitsText = (snapshot: unknown, t: TranslatePolicies, language: string) =>
  companyLimitsOf(snapshot)
    .map(({ key, effective, baseline, referenceTitle, clause }) => {
      const parameter = findGovernedParameter(key)
      const name = parameter ? limitName(parameter, language) : key
      const unit = parameter ? ` ${t(`unit.${parameter.unit}`, { ns: 'policies' })}` : ''
      const law = `${t('panel.lawGoverns', { ns: 'policies' })}: ${baseline}${unit}`
      return `${name}: ${effective}${unit} - ${referenceTitle ?? ''}${clauseMark(clause)} (${law})`
    })
    .join(' · ')
