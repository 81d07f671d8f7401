/*
 * Finds out whether an AI provider is active, remembers that for a minute, and builds the link and
 * the reply that send people to its settings.
 */
import i18next from 'i18next'
import { aiProviderService } from '@/integrations/aiProviderService'
import type { AssistantReply } from '../reply'

const VALID_MS = 60_000

/**
 * Minus infinity makes the first check look out of date, so the first caller asks the service.
 */
let known = { at: -Infinity, isAvailable: false }

/** Whether an AI provider is connected for whoever asks. */
export async function isAiAvailable(): Promise<boolean> {
  if (Date.now() - known.at < VALID_MS) return known.isAvailable
  const { data } = await aiProviderService.listConfigurations()
  // Without data the answer is false, and that too is kept: asked again 30 seconds later, it still
  // says false.
  known = { at: Date.now(), isAvailable: data?.some(({ status }) => status === 'active') ?? false }
  return known.isAvailable
}

export const AI_SETTINGS = '/settings/ai-provider'

export const aiSettingsLink = () => ({ label: i18next.t('assistant:aiSettings'), to: AI_SETTINGS })

/** Says that only an AI provider can do what was asked. */
export async function needsAiReply(lead = ''): Promise<AssistantReply> {
  const aiConnected = await isAiAvailable()
  const explanation = i18next.t(aiConnected ? 'assistant:needsAiConnected' : 'assistant:needsAi')
  return {
    text: [lead, explanation].filter(Boolean).join('\n\n'),
    needsAi: true,
    aiConnected,
    links: [aiSettingsLink()],
  }
}
