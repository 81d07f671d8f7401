import type { LanguageCode } from '../translations'

const countOf = (text: string, letters: RegExp) => text.match(letters)?.length ?? 0

/** Guesses a text's language from its letters. With fewer than three letters there is no guess. */
export function guessTextLanguage(text: string): LanguageCode | undefined {
  const arabic = countOf(text, /[\u0600-\u06FF]/g)
  const latin = countOf(text, /[A-Za-z]/g)
  if (arabic + latin < 3) return undefined
  return arabic >= latin ? 'ar' : 'en'
}

export function needsTranslation(text: string, target: LanguageCode) {
  const language = guessTextLanguage(text)
  return language !== undefined && language !== target
}
