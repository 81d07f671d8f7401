import { backendClient } from '../backendClient'
import type { LanguageCode } from '../translations'

/** How long to wait for a provider. A long document takes its time. */
const GIVE_UP_MS = 60_000

interface Reply {
  data?: { translations?: Record<string, string>; unavailable?: string }
}

interface Answer {
  translations: Map<string, string>
  isConfigured: boolean
}

const NO_ANSWER: Answer = { translations: new Map(), isConfigured: true }

/** Asks the backend to translate; without a session, a connection or an answer nothing comes back. */
export async function requestTranslations(texts: string[], target: LanguageCode): Promise<Answer> {
  try {
    const client = backendClient.getClient()
    const { data: visitor } = await client.auth.getSession()
    if (!visitor.session) return NO_ANSWER
    const { data: reply, error } = await client.functions.invoke<Reply>('translate-texts', {
      body: { texts, target },
      timeout: GIVE_UP_MS,
    })
    if (error) return NO_ANSWER
    return {
      translations: new Map(Object.entries(reply?.data?.translations ?? {})),
      isConfigured: reply?.data?.unavailable !== 'AI_NOT_CONFIGURED',
    }
  } catch {
    return NO_ANSWER
  }
}
