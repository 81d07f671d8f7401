import i18next from 'i18next'
import { isAutoTranslateEnabled } from './autoTranslate'
import { languageCodeOf } from './translation/firstLanguage'
import { translationsInto } from './translation/translateText'

const NONE: ReadonlyMap<string, string> = new Map()

/** The translations that the screen shows, by what was written. */
export const shownTranslations = () =>
  isAutoTranslateEnabled() ? translationsInto(languageCodeOf(i18next.language)) : NONE

/** What somebody wrote, as the screen shows it: its translation where that is known. */
export const shownText = (text: string) => shownTranslations().get(text) || text
