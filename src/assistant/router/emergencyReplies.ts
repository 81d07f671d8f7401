import i18next from 'i18next'
import { knowledgeAnswer } from '../ai/knowledge'
import { asksWhomToCall } from '../matching/callForHelp'
import { matchHelp } from '../matching/help'
import { toRedButton } from '../matching/pages'
import type { AssistantReply } from '../reply'
import { knowledgeOn } from './knowledgeOn'

const t = i18next.getFixedT(null, 'assistant')

/** What protects those who help: many die in the tank from which they wanted to bring somebody out. */
async function whatRescuersMustKnow(question: string): Promise<AssistantReply | null> {
  const bundle = await knowledgeOn(`${question} rescuer`)
  if (!bundle || bundle.activities.length === 0) return null
  const { text, bullets, sources } = knowledgeAnswer(bundle)
  return { text, bullets: bullets?.slice(0, 3), sources }
}

const toPlans = () => ({ label: i18next.t('shell:items.preparedness'), to: '/emergency-preparedness' })

/** For whoever calls for help: how it comes, at once, and then what the library says of such a danger. */
export function emergencyReply(question: string): AssistantReply {
  const [topic] = matchHelp(t('create.emergency'))
  return {
    text: `**${topic!.name}** — ${topic!.body}`,
    links: asksWhomToCall(question) ? [toRedButton(), toPlans()] : [toRedButton()],
    more: () => whatRescuersMustKnow(question),
  }
}

/** For whoever may need help and asks something: the red button, and then the answer. */
export const replyAfterRedButton = (answer: () => Promise<AssistantReply>): AssistantReply => ({
  text: t('agent.ifNow'),
  links: [toRedButton()],
  more: answer,
})
