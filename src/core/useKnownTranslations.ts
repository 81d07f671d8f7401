import { useSyncExternalStore } from 'react'
import { useTranslation } from 'react-i18next'
import { languageCodeOf } from './translation/firstLanguage'
import { translationsInto } from './translation/translateText'
import { subscribeTranslations } from './translation/translationChanges'

/** What is shown in place of stored texts, by text: whoever searches looks for what they see. */
export function useKnownTranslations() {
  const { i18n } = useTranslation()
  const target = languageCodeOf(i18n.language)
  return useSyncExternalStore(subscribeTranslations, () => translationsInto(target))
}
