import { readFromDevice } from '../deviceStorage'

export const LANGUAGE_KEY = 'norva_site_safety_language'

/** One bundle a language, so that a device fetches only what it shows. */
export const loadFirstTexts = {
  en: () => import('@/locales/en/first'),
  ar: () => import('@/locales/ar/first'),
}

export const isArabic = (language: string) => language.startsWith('ar')

function initialLanguage(): keyof typeof loadFirstTexts {
  const stored = readFromDevice(LANGUAGE_KEY)
  if (stored === 'en' || stored === 'ar') return stored
  return isArabic(navigator.language) ? 'ar' : 'en'
}

export const firstLanguage = initialLanguage()

// The build has the page run this file ahead of the rest, so that the texts come along with it and not after it.
// Whoever needs them asks again, and hears of a failure.
loadFirstTexts[firstLanguage]().catch(() => {})
