import { isArabic } from '@/core/translations'
import type { CalculationOutputKind } from '../calculatorKeys'
import { caveatText } from './caveat'
import { companyLimitsText, withCompanyLimits, type TranslateLimits } from './companyLimits'
import type { Describers } from './sentences/describers'
import { electricalAndTools } from './sentences/electricalAndTools'
import { excavation } from './sentences/excavation'
import { exposure } from './sentences/exposure'
import { fallAndAccess } from './sentences/fallAndAccess'
import { fireAndChemical } from './sentences/fireAndChemical'
import { structureAndLoad } from './sentences/structureAndLoad'
import { mostUrgent, type Statement, type Verdict } from './statement'
import { answerFor, type StoredCalculation } from './storedResult'
import { unjudgedBy } from './unjudged'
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
  /** What it means for the work. Nothing for a volume or a slope. */
  verdict: Verdict | undefined
  /** What keeps the work from beginning. */
  obstacles: { text: string; verdict: Exclude<Verdict, 'MET'> }[]
  /** What the cited rule asks beyond what was judged. */
  unjudged: Statement[]
  /** What the calculator itself says of the result, for the small print. Mostly empty. */
  caveat: string
  /** The organisation's own limits that governed; empty when the law did. */
  companyLimits: string
}

const ARABIC_UNITS: Record<string, string> = {
  m: 'م',
  'm³': 'م³',
  ft: 'قدم',
  kg: 'كجم',
  psi: 'رطل/بوصة مربعة',
  bar: 'بار',
  'µg/m³': 'ميكروغرام/م³',
}

/**
 * Without these marks an Arabic line would show "D-2 · 0.3" from its wrong end, and what a margin lacks as what it has:
 * "0.9 -" for -0.9.
 */
const inArabic = (sentence: string) =>
  sentence
    .replace(/(?<=\d )(µg\/m³|m³|m|ft|kg|psi|bar)(?![\w³])/g, (unit) => ARABIC_UNITS[unit]!)
    .replace(/ · |: /g, '$&\u200F')
    .replace(/ (?=-\d)/g, '$&\u200E')

/** A stored result in the interface language, for every place that shows one. */
export function describeResult(
  calculation: StoredCalculation,
  t: Translate & TranslateLimits,
  language: string,
): DescribedResult {
  const { outputs } = calculation
  function written(sentence: string) {
    const text = withCompanyLimits(sentence, outputs?.governingLimits)
    return isArabic(language) ? inArabic(text) : text
  }
  const statementsFor = (place: 'card' | 'report') =>
    answerFor(DESCRIBERS, calculation, wordsOf(place, t))?.flatMap((statement): Statement[] => {
      if (!statement) return []
      return [typeof statement === 'string' ? { text: statement } : statement]
    })
  const sentenceOf = (statements?: Statement[]) =>
    statements && written(statements.map(({ text }) => text).join(' · '))

  const statements = statementsFor('card')
  const unjudged = unjudgedBy(calculation, t)
  const judged = [...(statements ?? []), ...unjudged]
  return {
    card: sentenceOf(statements) ?? '',
    report: sentenceOf(statementsFor('report')) ?? JSON.stringify(outputs ?? {}),
    verdict: mostUrgent(judged),
    obstacles: judged.flatMap(({ text, alone = text, verdict }) =>
      verdict && verdict !== 'MET' ? { text: written(alone), verdict } : [],
    ),
    unjudged: unjudged.map((line) => ({ ...line, text: written(line.text) })),
    caveat: caveatText(calculation, t, language),
    companyLimits: companyLimitsText(outputs?.governingLimits, t, language),
  }
}
