import backendMessages from './backendMessages.ar.json'
import { withoutFailurePrefix } from './failurePrefix'

/** "%" stands for what the backend fills in. */
const hasFillIns = ([english]: [string, string]) => english.includes('%')

const ENTRIES = Object.entries(backendMessages)

const SENTENCES = new Map(
  ENTRIES.filter((entry) => !hasFillIns(entry)).map(([english, arabic]) => [english.toUpperCase(), arabic]),
)

/** The longest says most about what happened, and is tried first. */
const PATTERNS = ENTRIES.filter(hasFillIns)
  .toSorted(([one], [other]) => other.length - one.length)
  .map(([english, arabic]) => ({ form: formOf(english), arabic }))

/** Matches what the backend makes of a sentence with "%" in it. */
export function formOf(english: string) {
  const literalParts = english.split('%').map((part) => part.replace(/[.*+?^${}()|[\]\\]/g, '\\$&'))
  return new RegExp(`^${literalParts.join('(.+?)')}\\.?$`, 'i')
}

/** The Arabic for a sentence of the backend, or nothing when it is not one of them. */
export function arabicMessageFor(text: string) {
  const message = withoutFailurePrefix(text).replace(/\.$/, '')
  const sentence = SENTENCES.get(message.toUpperCase())
  if (sentence) return sentence
  for (const { form, arabic } of PATTERNS) {
    const filledIn = form.exec(message)
    if (filledIn) return arabic.replace(/\{(\d)\}/g, (_, place: string) => filledIn[Number(place)] ?? '')
  }
  return undefined
}
