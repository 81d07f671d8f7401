import i18next from 'i18next'
import { isAutoTranslateEnabled } from './autoTranslate'
import { languageCodeOf } from './translation/firstLanguage'
import { translationOf } from './translation/translateText'

/** What somebody wrote, as the screen shows it: its translation where that is known. */
export const shownText = (text: string) =>
  (isAutoTranslateEnabled() && translationOf(text, languageCodeOf(i18next.language))) || text
