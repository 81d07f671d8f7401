import { useSyncExternalStore } from 'react'
import { useTranslation } from 'react-i18next'
import { languageCodeOf } from './translation/firstLanguage'
import { translationsInto } from './translation/translateText'
import { subscribeTranslations } from './translation/translationChanges'

/** The translations that are shown, by their original text, so that a search finds what the reader sees. */
export function useKnownTranslations() {
  const { i18n } = useTranslation()
  const target = languageCodeOf(i18n.language)
  return useSyncExternalStore(subscribeTranslations, () => translationsInto(target))
}
