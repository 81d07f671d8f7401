import { useSyncExternalStore } from 'react'
import { useTranslation } from 'react-i18next'
import { isArabic } from './translations'
import { translationsInto } from './translation/translateText'
import { subscribeTranslations } from './translation/translationListeners'

/** What is shown in place of stored texts, by text: whoever searches looks for what they see. */
export function useKnownTranslations() {
  const { i18n } = useTranslation()
  const target = isArabic(i18n.language) ? 'ar' : 'en'
  return useSyncExternalStore(subscribeTranslations, () => translationsInto(target))
}
