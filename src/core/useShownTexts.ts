import { useEffect, useSyncExternalStore } from 'react'
import { useTranslation } from 'react-i18next'
import { isAutoTranslateEnabled } from './autoTranslate'
import { shownText } from './shownText'
import { languageCodeOf } from './translation/firstLanguage'
import { translateText, translationsInto } from './translation/translateText'
import { subscribeTranslations } from './translation/translationChanges'

/**
 * Stored texts in the interface language, for what can only show plain words: as written at first, translated as soon as the
 * answer arrives.
 */
export function useShownTexts(texts: string[]) {
  const target = languageCodeOf(useTranslation().i18n.language)
  useSyncExternalStore(subscribeTranslations, () => translationsInto(target))
  const isEnabled = useSyncExternalStore(subscribeTranslations, isAutoTranslateEnabled)
  const wanted = JSON.stringify(texts)
  useEffect(() => {
    if (isEnabled) for (const text of JSON.parse(wanted) as string[]) void translateText(text, target)
  }, [isEnabled, wanted, target])
  return texts.map(shownText)
}
