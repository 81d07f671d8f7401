import i18next from 'i18next'
import type { AssistantReply } from '../reply'

/** For what is near a question and does not answer it: that is said first. */
export const unsure = (reply: AssistantReply): AssistantReply => ({
  ...reply,
  text: `${i18next.t('assistant:ki.unsure')}\n${reply.text}`,
  route: 'INTERNAL',
  confidence: 'LOW',
})
