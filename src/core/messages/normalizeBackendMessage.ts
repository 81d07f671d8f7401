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

/** Abbreviations, and the numbers of records: PTW-00025. */
const CAPITAL_WORDS = new RegExp(`\\b(${MESSAGE_ACRONYMS.join('|')}|[A-Z]+-\\d+)\\b`, 'gi')

/** A sentence that begins in another script is no shout, whatever code it names. */
const isAllCapitals = (text: string) => /^\P{L}*[A-Z]/u.test(text) && text === text.toUpperCase()

/** A sentence of the backend, in capitals, which may hold an inserted value in small letters. */
const IS_SHOUTED = /^(?=[A-Z\d]+\b).*\b[A-Z]{2,} [A-Z]{2,}\b/

/** An inserted value: a remark in brackets, a word with small letters, or a code. */
const INSERTED = /(\([^)]*[a-z][^)]*\)|\S*[a-z]\S*|\b[A-Z]+(?:_[A-Z]+)+\b)/

const inSmallLetters = (text: string) =>
  text.toLowerCase().replace(CAPITAL_WORDS, (word) => word.toUpperCase())

function calm(message: string) {
  if (isAllCapitals(message)) return inSmallLetters(message)
  return message
    .split(INSERTED)
    .map((part, place) => (place % 2 === 0 ? inSmallLetters(part) : part))
    .join('')
}

/** Turns a sentence in capitals into an ordinary one; any other text keeps its letters. */
export function normalizeBackendMessage(text: string) {
  const message = withoutFailurePrefix(text)
  if (!isAllCapitals(message) && !IS_SHOUTED.test(message)) return message
  const sentence = calm(message).replace(/^[a-z]/, (letter) => letter.toUpperCase())
  return /[.!?]$/.test(sentence) ? sentence : `${sentence}.`
}
