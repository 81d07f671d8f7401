import i18next from 'i18next'
import { bareWords } from '@/core/finding'
import type { GovernedParameter } from '@/limits/governedParameters'
import { aiAnswer } from '../ai/aiAnswer'
import { needsAiReply } from '../ai/aiAvailability'
import { describeLimits, knowledgeAnswer, shorten, type KnowledgeBundle } from '../ai/knowledge'
import { limitsAsked } from '../ai/limitsAsked'
import { matchHelp, matchHelpAsMeant, type HelpMatch } from '../matching/help'
import { bestPage } from '../matching/pages'
import { listed } from '../matching/listed'
import { subjectOf } from '../matching/spoken'
import { assistantTokens, overlapScore, stripPhrases, wordsIn } from '../matching/words'
import type { AssistantReply } from '../reply'
import { createTargetIn } from './createTargets'
import { knowledgeOn } from './knowledgeOn'
import { asks } from './asks'
import { asksWhatIsDue, isGreeting, PHRASES, wants } from './phrases'
import { attentionReply, countsFigures, figuresNamedIn, kpiReply, searchReply } from './recordReplies'
import { unsure } from './unsure'

const t = i18next.getFixedT(null, ['assistant', 'help', 'shell'])

export const capabilities = () => t('capabilityList').split('\n')

/** What a question asks for: what is known, what somebody has to write, or both. */
export function classifyRequest(question: string) {
  const knowledge = wants(question, 'knowledge')
  const generative = wants(question, 'generative')
  const external = knowledge ? 'HYBRID' : 'EXTERNAL'
  return { knowledge, generative, route: generative ? external : 'INTERNAL' } as const
}

/** Opens the page that a question names. "How many open incidents" opens none. */
export function navigationReply(question: string): AssistantReply | null {
  if (countsFigures(question)) return null
  const page = wants(question, 'navigate') && bestPage(stripPhrases(question, PHRASES.navigate))
  return page ? { text: t('navOpening', { page: page.label }), navigateTo: page.to, links: [page] } : null
}

const LONGEST_FURTHER_TOPIC = 180

const helpTopic = ({ name, body }: HelpMatch) => ({ text: `**${name}** — ${body}` })

function helpAnswer(topics: HelpMatch[]): AssistantReply {
  const guide = topics.filter((topic) => !isOnActivity([topic]))
  const [best, ...others] = guide.length > 0 ? guide : topics
  const page = bestPage(best!.name, 0.6)
  return {
    ...helpTopic(best!),
    bullets: others.slice(0, 2).map(({ name, body }) => `${name}: ${shorten(body, LONGEST_FURTHER_TOPIC)}`),
    links: [
      page
        ? { label: t('openPage', { page: page.label }), to: page.to }
        : { label: t('openHelp'), to: '/help' },
    ],
  }
}

/** Tells how help comes, and leads to the numbers of those who bring it. */
export function emergencyReply(): AssistantReply {
  const [topic] = matchHelp(t('create.emergency'))
  return {
    ...helpTopic(topic!),
    links: [{ label: t('shell:items.preparedness'), to: '/emergency-preparedness' }],
  }
}

function createReply(question: string): AssistantReply | null {
  const isWanted =
    (wants(question, 'create') || asks(question, 'report')) &&
    !wants(question, 'search') &&
    !countsFigures(question)
  const target = isWanted && createTargetIn(question)
  if (!target) return null
  const [topic] = matchHelp(target.label)
  return {
    text: t('createIntro', { what: target.label }),
    bullets: topic ? [`${topic.name}: ${topic.body}`] : [],
    links: [{ label: t('openPage', { page: target.label }), to: target.to }],
  }
}

/** What belongs to whom says nothing of its name. */
const OF = listed('بتاع, بتاعة, بتاعت, بتاعي, بتاعتي, بتاعنا, بتاعتنا, بتوع, بتوعنا')
const SEARCH_WORDS = [...PHRASES.search, ...OF, 'اقرب', 'nearest', 'عن', 'على', 'for', 'the']

/** The records that a question looks for. Where there are none, "where" may have asked for a page, or how something is done. */
async function searchAnswer(question: string): Promise<AssistantReply> {
  const q = stripPhrases(question, SEARCH_WORDS)
  const found = await searchReply(q)
  if (found) return found
  const page = bestPage(q, 0.25)
  const topics = matchHelp(q)
  if (!page && wants(question, 'howTo') && isClear(topics) && !isOnActivity(topics)) return helpAnswer(topics)
  return { text: t('searchNone', { q }), links: page ? [page] : [] }
}

const CLEAR_TOPIC = 0.8
/** Of an activity the library says what to do, the help only what is checked. */
const isOnActivity = ([best]: HelpMatch[]) => best?.section === t('help:activities.title')
const isClear = (topics: HelpMatch[]) => (topics[0]?.score ?? 0) >= CLEAR_TOPIC

/** Whether the help speaks of a question, and not only of one word in it. */
function isExplained(question: string, [best]: HelpMatch[]) {
  const subject = subjectOf(question)
  const told = best ? wordsIn(subject, `${best.name} ${best.body}`).length : 0
  return told === subject.length || (told > 1 && told > subject.length / 2)
}

/** Who asks how much is told a figure, or that there is none. */
const asksFigure = (question: string) => wants(question, 'measure') || wants(question, 'count')

/** What the help says; where that is no answer, it begins by saying so. */
function explainedBy(topics: HelpMatch[], question: string) {
  const answer = helpAnswer(topics)
  const isOfRecords = asks(question, 'now') || asks(question, 'past')
  const isAnswer = isClear(topics) && isExplained(question, topics) && !isOfRecords
  return isAnswer && (!asksFigure(question) || /\d/.test(answer.text)) ? answer : unsure(answer)
}

/** Answers from what is known on the spot: the application, its records and the library. */
export async function routeQuestion(text: string): Promise<AssistantReply> {
  const question = text.trim()
  const words = assistantTokens(question).length
  if (!question) return { text: t('welcome') }
  if (words <= 3 && isGreeting(question)) return { text: t('welcome'), bullets: capabilities() }
  if (wants(question, 'capabilities')) return { text: t('capabilitiesIntro'), bullets: capabilities() }
  const onTheSpot = navigationReply(question) ?? createReply(question)
  if (onTheSpot) return onTheSpot
  const namesFigures = figuresNamedIn(question).length > 0
  const isCounting = countsFigures(question)
  const asksRule = wants(question, 'rule')
  const isAboutDates = !asksRule || asks(question, 'when')
  if (asksWhatIsDue(question) && isAboutDates && !asks(question, 'remedy')) return attentionReply(question)
  if (!asksRule) {
    if (isCounting || wants(question, 'kpis')) return kpiReply(question)
    if (wants(question, 'search')) return searchAnswer(question)
    if (wants(question, 'current') && namesFigures && !wants(question, 'howTo')) return kpiReply(question)
  }
  return explain(question, words)
}

/** The number of a clause, before the colon, measures nothing. */
const isFigure = (line: string) => /^(📘|🏢).*?: .*\d/u.test(line)

/** What a question is about, without the words that only ask and without its figures. */
const thingOf = (question: string) =>
  subjectOf(stripPhrases(question, [...PHRASES.measure, ...PHRASES.count])).filter(
    (word) => !/\p{N}/u.test(word),
  )

const VOLTAGE = /(\d+) ?(?:k ?v|kilo|كيلو|ك ف|كي في)/g
const HIGHEST_VOLTAGE_KV = 350

/** Whether a power line has a higher voltage than the limit on its distance holds for. */
function isAboveLimit(question: string, limits: GovernedParameter[]) {
  const voltages = [...bareWords(question).join(' ').matchAll(VOLTAGE)].map(([, voltage]) => Number(voltage))
  return (
    limits.some(({ key }) => key === 'powerLinePlanningTriggerM') &&
    voltages.some((voltage) => voltage > HIGHEST_VOLTAGE_KV)
  )
}

/** What the library says; where no line of it speaks of the whole question, it begins by saying so. */
function toldBy(bundle: KnowledgeBundle, question: string, limits: GovernedParameter[]): AssistantReply {
  const answer = knowledgeAnswer(bundle)
  const isMeasured = asksFigure(question)
  // No line says what was done, that work may go on, or whether 50 t are too much.
  const isOfCase =
    isAboveLimit(question, limits) ||
    asks(question, 'past') ||
    (!isMeasured && (asks(question, 'leave') || /\p{N}/u.test(question)))
  // What endangers people at a kind of work, or is required there, is the whole answer.
  const isOfWork = !isMeasured && wants(question, 'dangers') && bundle.activities.length > 0
  if (isOfWork && !isOfCase) return answer
  const thing = thingOf(question)
  const fit = (line: string) => overlapScore(thing, line) + Number(isMeasured && isFigure(line))
  const lines = answer.bullets!.toSorted((one, other) => fit(other) - fit(one))
  const isWhole =
    limits.length > 0 || [answer.text, ...lines].some((line) => fit(line) === (isMeasured ? 2 : 1))
  const told = { ...answer, bullets: [...new Set([...describeLimits(limits, bundle.policies), ...lines])] }
  return isWhole && !isOfCase ? told : unsure(told)
}

async function explain(question: string, words: number): Promise<AssistantReply> {
  const typed = matchHelp(question)
  // What nobody has written of may be a name, which is not to be corrected.
  const topics = typed.length > 0 ? matchHelpAsMeant(question) : typed
  const { knowledge, generative, route } = classifyRequest(question)
  if (wants(question, 'howTo') && !generative && isClear(topics) && !isOnActivity(topics))
    return explainedBy(topics, question)

  const namesMeasure = wants(question, 'measure') || /\p{N}/u.test(question)
  const limits = namesMeasure ? limitsAsked(question, thingOf(question)) : []
  const works = limits.map(({ activityKey }) => activityKey.replaceAll('_', ' '))
  const bundle = await knowledgeOn([question, ...works].join(' '))
  const known = bundle && toldBy(bundle, question, limits)
  const isOnSubject = known && bundle.activities.length > 0
  if (route !== 'INTERNAL') {
    const topic = isClear(topics) ? helpAnswer(topics) : null
    return aiAnswer(question, bundle ? knowledgeAnswer(bundle) : topic)
  }
  if (known && (knowledge || (isOnSubject && (words <= 3 || isOnActivity(topics))))) return known
  if (isClear(topics)) return explainedBy(topics, question)
  const page = bestPage(question, 0.75)
  if (page) return { text: t('pageFound', { page: page.label }), links: [page] }
  if (wants(question, 'analysis')) return aiAnswer(question, null)
  if (isOnSubject) return known
  if (topics.length > 0) return explainedBy(topics, question)
  const found = words >= 1 && words <= 4 ? await searchReply(question) : null
  // Some permit has nearly every word of the work, and says nothing of its dangers.
  if (found && !found.isOnPermits) return found
  const meant = matchHelpAsMeant(question)
  return meant.length > 0
    ? explainedBy(meant, question)
    : (known ?? found ?? needsAiReply(t('notUnderstood')))
}
