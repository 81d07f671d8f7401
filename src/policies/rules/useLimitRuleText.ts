/*
 * Puts a limit rule into one line in the current language, from its parameter's name and its value
 * with unit.
 */
import { useTranslation } from 'react-i18next'
import { findGovernedParameter } from '@/limits/governedParameters'
import { formatLimitValue, limitName } from '@/limits/limitTexts'
import type { PolicyRule } from '@/limits/policyRule'

/** "Maximum free fall distance: 1.5 m"; nothing for a requirement in words. */
export function useLimitRuleText({ parameterKey, value }: PolicyRule) {
  const { t, i18n } = useTranslation('limits')
  const parameter = findGovernedParameter(parameterKey)
  // Callers take null as the sign to show requirementText instead.
  if (!parameter) return null
  return `${limitName(parameter, i18n.language)}: ${formatLimitValue(value ?? 0, parameter.unit, t)}`
}
