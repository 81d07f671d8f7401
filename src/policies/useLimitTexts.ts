import { useTranslation } from 'react-i18next'
import type { GovernedParameter } from './governedParameters'
import { baselineSourceText, formatLimitValue, limitName } from './limitTexts'

/** What a limit is called, where its baseline comes from, and how its values are written, for the reader. */
export function useLimitTexts(parameter: GovernedParameter) {
  const { t, i18n } = useTranslation('policies')
  return {
    name: limitName(parameter, i18n.language),
    // The mark keeps "29 CFR" in this order among Arabic words.
    source: `\u200E${baselineSourceText(parameter, i18n.language)}`,
    withUnit: (value: number) => formatLimitValue(value, parameter.unit, t),
  }
}
