import { isArabic } from '@/core/translations'
import type { CalculationOutputKind } from '../calculatorKeys'
import { caveatText } from './caveat'
import { companyLimitsText, type TranslatePolicies } from './companyLimits'
import type { Describers } from './sentences/describers'
import { electricalAndTools } from './sentences/electricalAndTools'
import { excavation } from './sentences/excavation'
import { exposure } from './sentences/exposure'
import { fallAndAccess } from './sentences/fallAndAccess'
import { fireAndChemical } from './sentences/fireAndChemical'
import { structureAndLoad } from './sentences/structureAndLoad'
import { answerFor, type StoredCalculation } from './storedResult'
import { wordsOf, type Translate } from './words'

const DESCRIBERS: Describers<CalculationOutputKind> = {
  ...excavation,
  ...fallAndAccess,
  ...structureAndLoad,
  ...fireAndChemical,
  ...exposure,
  ...electricalAndTools,
}

interface DescribedResult {
  /** For the task page. Empty for a kind of result that nobody has words for. */
  card: string
  /** For the printed report, which shows such a result as it was stored. */
  report: string
  /** What the calculator itself says of the result, for the small print. Mostly empty. */
  caveat: string
  /** The organisation's own limits that governed; empty when the law did. */
  companyLimits: string
}

/**
 * Without these marks an Arabic line would show "D-2 · 0.3" and "50 ft (15.24 m)" from their wrong ends, and what a
 * margin lacks as what it has: "0.9 -" for -0.9.
 */
const inArabicOrder = (sentence: string) =>
  sentence
    .replace(/ · |: /g, '$&\u200F')
    .replace(/[\d.]+ [a-z]+ \(/g, '\u200E$&')
    .replace(/ (?=-\d)/g, '$&\u200E')

/** A stored result in the interface language, for every place that shows one. */
export function describeResult(
  calculation: StoredCalculation,
  t: Translate & TranslatePolicies,
  language: string,
): DescribedResult {
  const sentence = (place: 'card' | 'report') => {
    const text = answerFor(DESCRIBERS, calculation, wordsOf(place, t))?.filter(Boolean).join(' · ')
    return text && isArabic(language) ? inArabicOrder(text) : text
  }
  const { outputs } = calculation
  return {
    card: sentence('card') ?? '',
    report: sentence('report') ?? JSON.stringify(outputs ?? {}),
    caveat: caveatText(calculation, t, language),
    companyLimits: companyLimitsText(outputs?.governingLimits, t, language),
  }
}
