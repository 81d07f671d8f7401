import { useTranslation } from 'react-i18next'
import { isArabic } from '@/core/translations'
import { baselineSourceText } from './baselineSourceText'
import type { GovernedParameter } from './governedParameters'
import { formatLimitValue, limitName } from './limitTexts'

/** What a limit is called, where its baseline comes from, and how its values are written, for the reader. */
export function useLimitTexts(parameter: GovernedParameter) {
  const { t, i18n } = useTranslation('limits')
  const { language } = i18n
  // Among Arabic words the mark keeps "29 CFR" in this order.
  const mark = isArabic(language) ? '\u200E' : ''
  return {
    name: limitName(parameter, language),
    source: mark + baselineSourceText(parameter, language),
    withUnit: (value: number) => formatLimitValue(value, parameter.unit, t),
  }
}
