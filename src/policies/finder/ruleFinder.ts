import {
  GOVERNED_PARAMETERS,
  type GovernedParameter,
  type GovernedParameterKey,
} from '@/limits/governedParameters'
import { keywordsOf } from '@/limits/keywordsOf'
import { isStricterValue } from '@/limits/limitEvaluation'
import { normalizeDocumentText, splitSentences } from './documentText'
import { findUnitValues } from './unitValues'

export type Comparison = 'STRICTER' | 'SAME' | 'LOOSER'

/** A value that a document seems to set for a limit. A person decides whether it does. */
export interface RuleCandidate {
  parameterKey: GovernedParameterKey
  value: number
  matchedText: string
  sentence: string
  offset: number
  /** What the sentence was recognised by. */
  keywords: string[]
  comparison: Comparison
}

export function matchParameterKeywords(sentence: string, parameter: GovernedParameter) {
  const text = sentence.toLowerCase()
  return keywordsOf(parameter).filter((keyword) => text.includes(keyword.toLowerCase()))
}

export function compareWithBaseline(parameter: GovernedParameter, value: number): Comparison {
  if (Math.abs(value - parameter.baseline) < 0.000001) return 'SAME'
  return isStricterValue(parameter, value, parameter.baseline) ? 'STRICTER' : 'LOOSER'
}

/** Every value with a unit that stands in a sentence about a limit measured in that unit. */
export function findRuleCandidates(
  text: string,
  parameters: readonly GovernedParameter[] = GOVERNED_PARAMETERS,
): RuleCandidate[] {
  return splitSentences(normalizeDocumentText(text)).flatMap(({ sentence, offset }) => {
    const values = findUnitValues(sentence)
    if (!values.length) return []
    return parameters.flatMap((parameter) => {
      const keywords = matchParameterKeywords(sentence, parameter)
      if (!keywords.length) return []
      return values
        .filter(({ unit }) => unit === parameter.unit)
        .map(({ value, matchedText }) => ({
          parameterKey: parameter.key,
          value,
          matchedText,
          sentence,
          offset,
          keywords,
          comparison: compareWithBaseline(parameter, value),
        }))
    })
  })
}
