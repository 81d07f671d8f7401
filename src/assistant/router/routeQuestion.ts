import i18next from 'i18next'
import { aiAnswer } from '../ai/aiAnswer'
import { needsAiReply } from '../ai/aiAvailability'
import { knowledgeAnswer, knowledgeCount, retrieveKnowledge, shorten } from '../ai/knowledge'
import { matchHelp, type HelpMatch } from '../matching/help'
import { bestPage } from '../matching/pages'
import { assistantTokens, stripPhrases } from '../matching/words'
import type { AssistantReply } from '../reply'
import { createTargetIn } from './createTargets'
import { isGreeting, PHRASES, wants } from './phrases'
import { attentionReply, kpiReply, searchReply } from './recordReplies'

const t = i18next.getFixedT(null, 'assistant')

export const capabilities = () => t('capabilityList').split('\n')

/** What a question asks for: what is known, what somebody has to write, or both. */
export function classifyRequest(question: string) {
  const knowledge = wants(question, 'knowledge')
  const generative = wants(question, 'generative')
  const external = knowledge ? 'HYBRID' : 'EXTERNAL'
  return { knowledge, generative, route: generative ? external : 'INTERNAL' } as const
}

/** Opens the page that a question names. */
export function navigationReply(question: string): AssistantReply | null {
  const page = wants(question, 'navigate') && bestPage(stripPhrases(question, PHRASES.navigate))
  return page ? { text: t('navOpening', { page: page.label }), navigateTo: page.to, links: [page] } : null
}

const LONGEST_FURTHER_TOPIC = 180

function helpAnswer([best, ...others]: HelpMatch[]): AssistantReply {
  const page = bestPage(best!.name, 0.6)
  return {
    text: `**${best!.name}** — ${best!.body}`,
    bullets: others.slice(0, 2).map(({ name, body }) => `${name}: ${shorten(body, LONGEST_FURTHER_TOPIC)}`),
    links: [
      page
        ? { label: t('openPage', { page: page.label }), to: page.to }
        : { label: t('openHelp'), to: '/help' },
    ],
  }
}

function createReply(question: string): AssistantReply | null {
  const target = wants(question, 'create') && !wants(question, 'search') && createTargetIn(question)
  if (!target) return null
  const [topic] = matchHelp(target.label)
  return {
    text: t('createIntro', { what: target.label }),
    bullets: topic ? [`${topic.name}: ${topic.body}`] : [],
    links: [{ label: t('openPage', { page: target.label }), to: target.to }],
  }
}

const SEARCH_WORDS = [...PHRASES.search, 'عن', 'على', 'for', 'the']

async function searchAnswer(question: string): Promise<AssistantReply> {
  const q = stripPhrases(question, SEARCH_WORDS)
  return (await searchReply(q)) ?? { text: t('searchNone', { q }) }
}

const CLEAR_TOPIC = 0.8

/** Answers from what is known on the spot: the application, its records and the library. */
export async function routeQuestion(text: string): Promise<AssistantReply> {
  const question = text.trim()
  const words = assistantTokens(question).length
  if (!question) return { text: t('welcome') }
  if (words <= 3 && isGreeting(question)) return { text: t('welcome'), bullets: capabilities() }
  if (wants(question, 'capabilities')) return { text: t('capabilitiesIntro'), bullets: capabilities() }
  const onTheSpot = navigationReply(question) ?? createReply(question)
  if (onTheSpot) return onTheSpot
  if (wants(question, 'attention')) return attentionReply()
  if (wants(question, 'kpis')) return kpiReply(question)
  if (wants(question, 'search')) return searchAnswer(question)
  return explain(question, words)
}

async function explain(question: string, words: number): Promise<AssistantReply> {
  const topics = matchHelp(question)
  const isClear = (topics[0]?.score ?? 0) >= CLEAR_TOPIC
  const { knowledge, generative, route } = classifyRequest(question)
  if (wants(question, 'howTo') && !generative && isClear) return helpAnswer(topics)

  const bundle = await retrieveKnowledge(question)
  const known = bundle && knowledgeCount(bundle) > 0 ? knowledgeAnswer(bundle) : null
  const isOnActivity = known && bundle!.activities.length > 0
  if (route !== 'INTERNAL') return aiAnswer(question, known)
  if (known && (knowledge || (words <= 3 && isOnActivity))) return known
  if (isClear) return helpAnswer(topics)
  const page = bestPage(question, 0.75)
  if (page) return { text: t('pageFound', { page: page.label }), links: [page] }
  if (wants(question, 'analysis')) return aiAnswer(question, null)
  if (isOnActivity) return known
  if (topics.length > 0) return helpAnswer(topics)
  const found = words >= 1 && words <= 4 ? await searchReply(question) : null
  return found ?? needsAiReply(t('notUnderstood'))
}
