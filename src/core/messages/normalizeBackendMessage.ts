import { withoutFailurePrefix } from './failurePrefix'

const MESSAGE_ACRONYMS = [
  'QR',
  'PPE',
  'MOC',
  'AI',
  'API',
  'PDF',
  'ID',
  'SDS',
  'CAPA',
  'HSE',
  'SMTP',
  'URL',
  'OK',
]

const ACRONYM_WORDS = new RegExp(`\\b(${MESSAGE_ACRONYMS.join('|')})\\b`, 'gi')

const isAllCapitals = (text: string) => /[A-Z]/.test(text) && text === text.toUpperCase()

/** Turns a sentence in capitals into an ordinary one; any other text keeps its letters. */
export function normalizeBackendMessage(text: string) {
  const message = withoutFailurePrefix(text)
  if (!isAllCapitals(message)) return message
  const sentence = message
    .toLowerCase()
    .replace(ACRONYM_WORDS, (word) => word.toUpperCase())
    .replace(/^[a-z]/, (letter) => letter.toUpperCase())
  return /[.!?]$/.test(sentence) ? sentence : `${sentence}.`
}
