import i18next from 'i18next'
import { apart } from '@/core/apart'
import { foldText } from '@/core/words'
import { GOVERNED_PARAMETERS, type GovernedParameter } from '@/limits/governedParameters'
import { baselineSourceText } from '@/limits/baselineSourceText'
import { keywordsOf } from '@/limits/keywordsOf'
import { formatLimitValue, limitName } from '@/limits/limitTexts'
import { assistantTokens, hasPhrase, overlapScore } from '../matching/words'
import { listed } from '../matching/listed'
import type { Policy } from './knowledge'

const isHeight = ({ nameEn }: GovernedParameter) => /height/i.test(nameEn)
const isDepth = ({ nameEn }: GovernedParameter) => /depth/i.test(nameEn)
const isDistance = (one: GovernedParameter) => one.unit === 'm' && !isHeight(one) && !isDepth(one)
/** A distance lies between two things. From a power line it holds for whatever comes near. */
const isOfBothEnds = (one: GovernedParameter) => isDistance(one) && !/^distance to/i.test(one.nameEn)

/** By which words a question says what it measures, the surest first. */
const MEASURED: [words: string, isMeant: (parameter: GovernedParameter) => boolean][] = [
  ['how often, how many times, كم مره, كام مره, كل قد ايه', () => false],
  ['how long, minute, مده, دقيق, وقت, ساعه', ({ unit }) => unit === 'minutes'],
  ['angle, زاويه', ({ unit }) => unit === 'degrees'],
  ['how high, height, ارتفاع', isHeight],
  ['how deep, depth, عمق', isDepth],
  ['how far, how close, distance, مسافه, ابعد, يبعد, بعيد, قريب', isDistance],
  ['metre, meter, متر', ({ unit }) => unit === 'm'],
]

const FIRE_WATCH = /(fire|weld|work) ?watch|راقب\S* ((ال)?حريق|بعد (انتهاء )?ال(لحام|قطع|اعمال))/
const SILICA = listed('silica, سيليكا, سليكا')

/** People wait for much else besides a fire watch, and of what is in the air only silica has a limit. */
const isMeantBy = (question: string, { unit }: GovernedParameter) =>
  (unit !== 'minutes' || FIRE_WATCH.test(foldText(question))) &&
  (unit !== 'ug_m3' || hasPhrase(question, SILICA))

/** The limits that a question asks for: of `thing`, what it is about. Where it names none, those of the work that it names. */
export function limitsAsked(question: string, thing: string[]) {
  const isSpokenOf = (keyword: string) => overlapScore(assistantTokens(keyword), thing.join(' ')) === 1
  const [, isMeant = () => true] = MEASURED.find(([words]) => hasPhrase(question, listed(words))) ?? []
  const spokenOf = GOVERNED_PARAMETERS.filter((one) => keywordsOf(one).some(isSpokenOf))
  const isOfWork = ({ activityKey }: GovernedParameter) =>
    spokenOf.some((one) => one.activityKey === activityKey)
  const named = spokenOf.filter(isMeant)
  const limits = named.length > 0 ? named : GOVERNED_PARAMETERS.filter((one) => isMeant(one) && isOfWork(one))
  return limits.filter(
    (one) =>
      isMeantBy(question, one) &&
      (!isOfBothEnds(one) ||
        overlapScore(thing, [one.nameEn, one.nameAr, ...keywordsOf(one)].join(' ')) === 1),
  )
}

function describe(parameter: GovernedParameter, value: number) {
  const limit = formatLimitValue(value, parameter.unit, i18next.t)
  // People may enter where nobody may weld.
  const isOfGas = parameter.key === 'flammableLflTriggerPercent'
  return `${limitName(parameter, i18next.language)}: ${isOfGas ? i18next.t('assistant:ki.gasLimit', { limit }) : limit}`
}

/** A company's limit, with the place for which it alone holds. */
export function policyText({ text, parameterKey, value, place }: Policy) {
  const parameter = GOVERNED_PARAMETERS.find(({ key }) => key === parameterKey)
  if (!parameter || typeof value !== 'number') return text
  return `${describe(parameter, value)}${place ? ` (${apart(place)})` : ''}`
}

/** What the law says of a limit. */
export const lawText = (parameter: GovernedParameter) =>
  `${describe(parameter, parameter.baseline)} (${apart(baselineSourceText(parameter, i18next.language))})`
