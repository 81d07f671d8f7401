import { readFromDevice } from '../deviceStorage'

export const LANGUAGE_KEY = 'norva_site_safety_language'

/** One bundle a language, so that a device fetches only what it shows. */
export const loadFirstTexts = {
  en: () => import('@/locales/en/first'),
  ar: () => import('@/locales/ar/first'),
}

export const isArabic = (language: string) => language.startsWith('ar')

/** The interface language that a language's full name, such as "ar-EG", stands for. */
export const languageCodeOf = (language: string) => (isArabic(language) ? 'ar' : 'en')

export const firstLanguage = languageCodeOf(readFromDevice(LANGUAGE_KEY) || navigator.language)

// The build loads this file before the others, so that the texts are fetched at the same time. A failure is ignored
// here: the code that needs the texts fetches them again.
loadFirstTexts[firstLanguage]().catch(() => {})
