import i18next from 'i18next'
import { agentTurn } from '../ai/agentTurn'
import { isAiAvailable } from '../ai/aiAvailability'
import { assistantTokens } from '../matching/words'
import type { AssistantContext, AssistantReply } from '../reply'
import { asks } from './asks'
import { namedReply, withNamedRecords } from './namedReply'
import { asksForOwnWork, callsForHelp, isGoodbye, isGreeting, isHowAreYou, isThanks, wants } from './phrases'
import { myWorkReply } from './recordReplies'
import { capabilities, emergencyReply, navigationReply, routeQuestion } from './routeQuestion'

const t = i18next.getFixedT(null, 'assistant')

function greetingText({ userName }: AssistantContext) {
  const hour = new Date().getHours()
  const afternoon = hour < 18 ? 'afternoon' : 'evening'
  const [firstName] = userName?.trim().split(/\s+/) ?? []
  return t(`agent.greet.${hour < 12 ? 'morning' : afternoon}`, { name: firstName ? ` ${firstName}` : '' })
}

/** What people say to each other before and after a question. */
function smallTalk(question: string, context: AssistantContext): AssistantReply | null {
  const words = assistantTokens(question).length
  if (!question) return { text: greetingText(context) }
  if (words <= 4 && isGreeting(question)) {
    return { text: `${greetingText(context)}\n${t('agent.howCanIHelp')}`, bullets: capabilities() }
  }
  if (words > 5) return null
  if (isHowAreYou(question)) return { text: t('agent.fine') }
  if (isThanks(question)) return { text: t('agent.welcomeThanks') }
  return isGoodbye(question) ? { text: t('agent.goodbye') } : null
}

/** Answers what somebody typed. Whoever calls for help waits for no model. */
export async function askAssistant(
  text: string,
  context: AssistantContext = { history: [], web: false },
): Promise<AssistantReply> {
  const question = text.trim()
  return callsForHelp(question) ? emergencyReply() : usualReply(question, context)
}

/** What needs no AI: small talk, whoever asks for their own work or a page, and how a record stands. */
async function replyAtOnce(question: string, context: AssistantContext) {
  const talk = smallTalk(question, context)
  if (talk) return talk
  if (asksForOwnWork(question)) return myWorkReply(context)
  return navigationReply(question) ?? (asks(question, 'report') ? null : namedReply(question))
}

/** At once where no AI is needed, otherwise with the provider that is connected. */
async function usualReply(question: string, context: AssistantContext): Promise<AssistantReply> {
  // "Write thanks to the crew" thanks nobody here.
  const isForModel = wants(question, 'generative') && (await isAiAvailable())
  const atOnce = isForModel ? null : await replyAtOnce(question, context)
  if (atOnce) return atOnce
  const known = async () => withNamedRecords(question, await routeQuestion(question))
  if (!(await isAiAvailable())) return known()
  const outcome = await agentTurn(question, context)
  if ('reply' in outcome) return outcome.reply
  const reply = await known()
  const note = [reply.note, t('agent.fallback', { reason: outcome.reason })].filter(Boolean).join(' ')
  return { ...reply, note }
}
