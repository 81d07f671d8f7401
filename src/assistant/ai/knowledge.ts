/*
 * Fetches what the organisation has approved on a question and writes it out as an answer without
 * AI. One bundle from the backend feeds it all: knowledgeAnswer has composeKnowledge turn its
 * parts into bullets and source lines, then adds route, confidence and links. Policies and legal
 * limits are worded by `limitsAsked`, which describeLimits also uses on its own for questions
 * about limits. Texts follow the interface language at the moment they are composed.
 */
import i18next from 'i18next'
import { apart } from '@/core/apart'
import { backendService } from '@/core/backendService'
import { textIn } from '@/core/translations'
import type { GovernedParameter } from '@/limits/governedParameters'
import type { AssistantReply } from '../reply'
import { lawText, policyText } from './limitsAsked'

interface Title {
  title: string
  titleAr: string | null
}

interface Hazard extends Title {
  code: string
  severity?: number | null
  controls: Title[]
}

/** A company's own rule. One that sets a limit names it, and the place for which it alone holds. */
export interface Policy {
  clause?: string | null
  text: string
  parameterKey?: string | null
  /**
   * Needs a known `parameterKey` beside it to be shown as a limit; otherwise policyText gives
   * `text` as it stands. Zero counts as a value.
   */
  value?: number | null
  place?: string | null
}

/** What the organisation has approved on the subject of a question. */
export interface KnowledgeBundle {
  activities: { name: string; nameAr: string | null }[]
  hazards: (Hazard & { activityName: string; activityNameAr: string | null })[]
  factorHazards: (Hazard & { factorName: string; factorNameAr: string | null; source?: string | null })[]
  requirements: (Title & {
    issuer: string | null
    issuerAr: string | null
    type: string | null
    /** None for an international standard. */
    country?: string | null
  })[]
  policies: Policy[]
  /** From past risk assessments. */
  library: { hazard: string; controls: string | null }[]
  officialSources?: { name: string; url: string }[]
}

const backend = backendService({ unavailable: 'Service unavailable.' })

const MOST_OF_EACH_KIND = 8

export async function retrieveKnowledge(question: string): Promise<KnowledgeBundle | null> {
  const { data } = await backend.call<KnowledgeBundle>('retrieve_norva_site_safety_knowledge', {
    p_query: question.trim(),
    p_limit: MOST_OF_EACH_KIND,
  })
  // Just the data is passed on, so a caller sees by null that there is none, but not why.
  return data
}

/**
 * Activities are left out of the count, as they only fill the introduction: two hazards, one
 * policy and four activities make 3. A null bundle counts as 0.
 */
export const knowledgeCount = (bundle: KnowledgeBundle | null) =>
  bundle
    ? [
        bundle.hazards,
        bundle.factorHazards,
        bundle.requirements,
        bundle.policies,
        bundle.library,
        bundle.officialSources ?? [],
      ].reduce((count, { length }) => count + length, 0)
    : 0

const LONGEST_REQUIREMENT = 220
const LONGEST_CONTROLS = 200
const BELOW = '\n   ↳ '

/**
 * With null for the language, i18next looks up the current one at each call, so this constant
 * stays right after a change of language.
 */
const t = i18next.getFixedT(null, 'assistant')

/** The text in the interface language; in the other one where it is missing. */
const inOneLanguage = (english: string | null, arabic: string | null) =>
  textIn(i18next.language, english || arabic || '', arabic)

const titleOf = ({ title, titleAr }: Title) => inOneLanguage(title, titleAr)

/**
 * The ellipsis comes on top of the limit: 300 characters cut at 220 give 221. A text of exactly
 * 220 stays whole.
 */
export const shorten = (text: string, longest: number) =>
  text.length > longest ? `${text.slice(0, longest)}…` : text

function describeHazard({ code, severity, controls, ...hazard }: Hazard) {
  // A severity of null or 0 gives no rating. composeKnowledge passes null for factor hazards to
  // leave it out.
  const rating = severity ? ` — ${t('ki.severity', { n: severity })}` : ''
  const measures = controls.map(titleOf).join('؛ ')
  // Without controls `measures` is an empty string, so the line ends after the code.
  return `⚠️ ${titleOf(hazard)}${rating} [${code}]${measures && `${BELOW}${t('ki.controls')}: ${measures}`}`
}

/**
 * Intl.DisplayNames takes region codes of two letters or three digits and throws a RangeError on
 * other shapes, so `country` must hold a code and not a name.
 */
const countryName = (code: string) =>
  new Intl.DisplayNames(i18next.language, { type: 'region' }).of(code) ?? code

const describePolicy = (one: Policy) =>
  `🏢 ${[t('ki.policy'), one.clause].filter(Boolean).join(' ')}: ${policyText(one)}`

/** Limits as they hold: the company's rule, and the law's where the company has none for every place. */
export function describeLimits(limits: readonly GovernedParameter[], policies: Policy[]) {
  const rules = policies.filter(({ parameterKey }) => limits.some(({ key }) => key === parameterKey))
  // A rule for one place does not replace the law, which still holds elsewhere. For one limit, a
  // rule with a place gives two lines, the rule and the law; a rule without a place gives its own
  // line alone.
  const ofLaw = limits.filter(
    ({ key }) => !rules.some(({ parameterKey, place }) => parameterKey === key && !place),
  )
  return [...rules.map(describePolicy), ...ofLaw.map((one) => `📘 ${lawText(one)}`)]
}

function composeKnowledge(bundle: KnowledgeBundle) {
  // Cut once here, because bullets and sources are both built from these lists: a source is then
  // not named for an item that is not shown. Policies are cut further down, as they add no source.
  // At most 22 bullets result: 8, 3, 5, 3 and 3.
  const hazards = bundle.hazards.slice(0, 8)
  const factorHazards = bundle.factorHazards.slice(0, 3)
  const requirements = bundle.requirements.slice(0, 5)
  const activities = bundle.activities.map(({ name, nameAr }) => inOneLanguage(name, nameAr)).join('، ')
  const library = bundle.library.slice(0, 3)
  // Several hazards of one activity, or several past assessments, give the same line. The Set
  // below keeps the first of each, and the filter drops empty ones.
  const sources = [
    ...hazards.map(({ activityName, activityNameAr }) =>
      t('ki.srcLibrary', { activity: inOneLanguage(activityName, activityNameAr) }),
    ),
    ...factorHazards.map(({ factorName, factorNameAr, source }) =>
      [inOneLanguage(factorName, factorNameAr), source && apart(source)].filter(Boolean).join(' · '),
    ),
    ...requirements.map(({ issuer, issuerAr, type, country }) =>
      `${inOneLanguage(issuer, issuerAr) || type || ''} (${country ? countryName(country) : t('ki.international')})`.trim(),
    ),
    ...library.map(() => t('ki.srcPastRa')),
  ]
  return {
    text: activities ? t('ki.introActivity', { activities }) : t('ki.intro'),
    bullets: [
      ...hazards.map(describeHazard),
      ...factorHazards.map((hazard) => describeHazard({ ...hazard, severity: null })),
      ...requirements.map((one) => `📘 ${shorten(titleOf(one), LONGEST_REQUIREMENT)}`),
      ...bundle.policies.slice(0, 3).map(describePolicy),
      ...library.map(
        ({ hazard, controls }) =>
          `🗂️ ${t('ki.pastRa')}: ${hazard}${controls ? BELOW + controls.slice(0, LONGEST_CONTROLS) : ''}`,
      ),
    ],
    sources: [...new Set(sources)].filter(Boolean),
  }
}

/** The answer that needs no AI: what the organisation has approved, with where it comes from. */
export const knowledgeAnswer = (bundle: KnowledgeBundle): AssistantReply => ({
  ...composeKnowledge(bundle),
  route: 'INTERNAL',
  confidence: bundle.hazards.length + bundle.requirements.length >= 3 ? 'HIGH' : 'MEDIUM',
  links: [{ label: t('openLibrary'), to: '/references' }],
  officialSources: (bundle.officialSources ?? []).map(({ name, url }) => ({ title: name, url })),
})
