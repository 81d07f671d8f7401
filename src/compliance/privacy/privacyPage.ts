import { codeText } from '@/core/codeText'
import type { ServiceResult } from '@/core/serviceResult'

/** What each card of the page gets to act with: one action runs at a time, and the page loads again after it. */
export interface PrivacyPage {
  act: <T>(
    key: string,
    operation: () => Promise<ServiceResult<T>>,
    after?: (data: T) => unknown,
  ) => Promise<boolean>
  busy: string | null
}

export interface Named {
  id: string
  name: string
}

/** "AI provider: Groq" for 'AI:GROQ'. */
export function destinationLabel(code: string) {
  const [kind, receiver] = code.split(':')
  const name = codeText('privacy', 'transfers.kinds', kind!)
  return receiver === undefined ? name : `${name}: ${codeText('privacy', 'transfers.receivers', receiver)}`
}

export const categoryLabel = (code: string) => codeText('privacy', 'transfers.categories', code)
