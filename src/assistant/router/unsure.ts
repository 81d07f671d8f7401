import i18next from 'i18next'
import { toRedButton } from '../matching/pages'
import type { AssistantReply } from '../reply'

/** Whoever is not understood may be calling for help. */
export const withRedButton = (reply: AssistantReply): AssistantReply => ({
  ...reply,
  links: [toRedButton(), ...(reply.links ?? [])],
})

/** For what is near a question and does not answer it: that is said first. */
export const unsure = (reply: AssistantReply): AssistantReply =>
  withRedButton({
    ...reply,
    text: `${i18next.t('assistant:ki.unsure')}\n${reply.text}`,
    route: 'INTERNAL',
    confidence: 'LOW',
  })
