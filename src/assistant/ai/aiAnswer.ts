/*
 * Gets an answer from an AI provider and falls back when none is connected or the request fails.
 * In both cases an internal answer is shown with a note on why; without one, the reply says that
 * AI is needed.
 */
import i18next from 'i18next'
import type { AssistantReply } from '../reply'
import { aiSettingsLink, isAiAvailable, needsAiReply } from './aiAvailability'
import { askAssistantQuestion, failureReason, remarksOn, sourceLines, writerOf } from './assistantService'

const t = i18next.getFixedT(null, 'assistant')

/**
 * The note takes the place of one that the reply already had; its links stay, with the settings
 * link last.
 */
const withSettings = (reply: AssistantReply, note: string): AssistantReply => ({
  ...reply,
  note,
  links: [...(reply.links ?? []), aiSettingsLink()],
})

/** Has an AI provider write the answer. Where it cannot, `internal` is the answer: what the library says. */
export async function aiAnswer(question: string, internal: AssistantReply | null): Promise<AssistantReply> {
  if (!(await isAiAvailable())) {
    if (!internal) return needsAiReply(t('analysisNeedsAi'))
    return { ...withSettings(internal, t('router.noKeyInternal')), needsAi: true }
  }
  const { success, data, code } = await askAssistantQuestion(question)
  // The text of the internal answer is left out here: that there is one only makes the route
  // HYBRID.
  if (success) {
    return {
      text: data.answer,
      route: internal ? 'HYBRID' : 'EXTERNAL',
      isUnchecked: data.isUnchecked,
      confidence: data.confidence,
      sources: sourceLines(data),
      aiDraft: true,
      provider: writerOf(data),
      note: remarksOn(data),
    }
  }
  const reason = failureReason(code)
  if (internal) return withSettings(internal, t('router.fallback', { reason }))
  return { text: t('router.failedNoInternal', { reason }), needsAi: true, links: [aiSettingsLink()] }
}
