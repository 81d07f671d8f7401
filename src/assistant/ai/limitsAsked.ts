import i18next from 'i18next'
import { apart } from '@/core/apart'
import { GOVERNED_PARAMETERS, type GovernedParameter } from '@/limits/governedParameters'
import { baselineSourceText, formatLimitValue, limitName } from '@/limits/limitTexts'
import { assistantTokens, hasPhrase, overlapScore } from '../matching/words'
import { listed } from '../matching/listed'
import { withPowerLine } from '../matching/spoken'
import type { Policy } from './knowledge'

const isHeight = ({ nameEn }: GovernedParameter) => /height/i.test(nameEn)
const isDepth = ({ nameEn }: GovernedParameter) => /depth/i.test(nameEn)

/** By which words a question says what it measures. */
const MEASURED: [words: string, isMeant: (parameter: GovernedParameter) => boolean][] = [
  ['how often, how many times, كم مره, كام مره, كل قد ايه', () => false],
  ['how long, minute, مده, دقيق, وقت, ساعه', ({ unit }) => unit === 'minutes'],
  ['angle, زاويه', ({ unit }) => unit === 'degrees'],
  ['how high, height, ارتفاع', isHeight],
  ['how deep, depth, عمق', isDepth],
  [
    'how far, how close, distance, مسافه, ابعد, بعيد, قريب',
    (one) => one.unit === 'm' && !isHeight(one) && !isDepth(one),
  ],
]

/** The limits that a question asks for. Where it names none, those of the work that it names: minutes after welding. */
function parametersIn(question: string) {
  const asked = assistantTokens(withPowerLine(question))
  const isSpokenOf = (keyword: string) => overlapScore(assistantTokens(keyword), asked.join(' ')) === 1
  const [, isMeant] = MEASURED.find(([words]) => hasPhrase(question, listed(words))) ?? []
  const spokenOf = GOVERNED_PARAMETERS.filter((one) =>
    [...one.keywordsEn, ...one.keywordsAr].some(isSpokenOf),
  )
  if (!isMeant) return spokenOf
  const named = spokenOf.filter(isMeant)
  const isOfWork = ({ activityKey }: GovernedParameter) =>
    spokenOf.some((one) => one.activityKey === activityKey)
  return named.length > 0 ? named : GOVERNED_PARAMETERS.filter((one) => isMeant(one) && isOfWork(one))
}

const describe = (parameter: GovernedParameter, value: number) =>
  `${limitName(parameter, i18next.language)}: ${formatLimitValue(value, parameter.unit, i18next.t)}`

/** A company's limit, with the place for which it alone holds. */
export function policyText({ text, parameterKey, value, place }: Policy) {
  const parameter = GOVERNED_PARAMETERS.find(({ key }) => key === parameterKey)
  if (!parameter || typeof value !== 'number') return text
  return `${describe(parameter, value)}${place ? ` (${apart(place)})` : ''}`
}

/** What a question about a limit is told: the company's rule, and the law's where the company has none for every place. */
export function limitsAsked(question: string, policies: Policy[]) {
  const parameters = parametersIn(question)
  const rules = policies.filter(({ parameterKey }) => parameters.some(({ key }) => key === parameterKey))
  const ofLaw = parameters.filter(
    ({ key }) => !rules.some(({ parameterKey, place }) => parameterKey === key && !place),
  )
  return {
    parameters,
    rules,
    ofLaw: ofLaw.map(
      (one) => `📘 ${describe(one, one.baseline)} (${apart(baselineSourceText(one, i18next.language))})`,
    ),
  }
}
