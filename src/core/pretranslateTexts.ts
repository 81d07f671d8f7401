import type { LanguageCode } from './translations'
import { translateText, translationOf } from './translation/translateText'

type OptionalText = string | null | undefined

/** Translates what a document will hold; answers how to look each text up while it is written. */
export async function pretranslateTexts(texts: OptionalText[], target: LanguageCode) {
  await Promise.all([...new Set(texts)].map((text) => text && translateText(text, target)))
  return (text: OptionalText) => (text && translationOf(text, target)) || text || ''
}
