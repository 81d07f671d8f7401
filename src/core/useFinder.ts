import i18next from 'i18next'
import { useSyncExternalStore } from 'react'
import { finder } from './finding'
import { languageCodeOf } from './translation/firstLanguage'
import { translationsInto } from './translation/translateText'
import { subscribeTranslations } from './translation/translationChanges'

/** Tells which records a page's search means. Translations that arrive later find them, too. */
export function useFinder(search: string) {
  useSyncExternalStore(subscribeTranslations, () => translationsInto(languageCodeOf(i18next.language)))
  return finder(search)
}
