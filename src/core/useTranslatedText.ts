import { useEffect, useSyncExternalStore } from 'react'
import { useTranslation } from 'react-i18next'
import { isAutoTranslateEnabled } from './autoTranslate'
import { languageCodeOf } from './translation/firstLanguage'
import { translateText, translationOf } from './translation/translateText'
import { subscribeTranslations } from './translation/translationChanges'

/** A stored text in the interface language: as written at first, translated as soon as the answer arrives. */
export function useTranslatedText(text?: string | null) {
  const { i18n } = useTranslation()
  const source = text ?? ''
  const target = languageCodeOf(i18n.language)
  const translation = useSyncExternalStore(subscribeTranslations, () => translationOf(source, target))
  const isEnabled = useSyncExternalStore(subscribeTranslations, isAutoTranslateEnabled)
  const isMissing = isEnabled && translation === undefined

  useEffect(() => {
    // The translation arrives through the subscription. A text that could not be translated is not requested again.
    if (isMissing) void translateText(source, target)
  }, [isMissing, source, target])

  return (isEnabled && translation) || source
}
