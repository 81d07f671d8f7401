import i18next from 'i18next'
import { initReactI18next } from 'react-i18next'
import arabicPageLoad from '@/locales/ar/pageLoad.json'
import englishPageLoad from '@/locales/en/pageLoad.json'
import { keepOnDevice, readFromDevice } from './deviceStorage'

/** The interface languages, in the order in which the language selects offer them. */
export const SUPPORTED_LANGUAGES = [
  { code: 'en', nativeLabel: 'English' },
  { code: 'ar', nativeLabel: 'العربية' },
] as const

export type LanguageCode = (typeof SUPPORTED_LANGUAGES)[number]['code']

const LANGUAGE_KEY = 'norva_site_safety_language'

/** One bundle a language, so that a device fetches only what it shows. */
const loadTexts = {
  en: () => import('@/locales/en'),
  ar: () => import('@/locales/ar'),
}

export const isArabic = (language: string) => language.startsWith('ar')

export const dateLocaleFor = (language: string) => (isArabic(language) ? 'ar-EG' : 'en-GB')

function initialLanguage(): LanguageCode {
  const stored = readFromDevice(LANGUAGE_KEY)
  if (stored === 'en' || stored === 'ar') return stored
  return isArabic(navigator.language) ? 'ar' : 'en'
}

function followLanguage(language: string) {
  const code = isArabic(language) ? 'ar' : 'en'
  document.documentElement.lang = code
  document.documentElement.dir = code === 'ar' ? 'rtl' : 'ltr'
  keepOnDevice(LANGUAGE_KEY, code)
}

async function addTexts(language: LanguageCode) {
  const { default: texts } = await loadTexts[language]()
  for (const [namespace, bundle] of Object.entries(texts)) {
    i18next.addResourceBundle(language, namespace, bundle)
  }
}

async function startTranslations() {
  const language = initialLanguage()
  i18next.on('languageChanged', followLanguage)
  await i18next.use(initReactI18next).init({
    lng: language,
    // Has to be there when nothing else can be fetched.
    resources: {
      en: { common: { pageLoad: englishPageLoad } },
      ar: { common: { pageLoad: arabicPageLoad } },
    },
    defaultNS: 'common',
    fallbackLng: false,
    interpolation: { escapeValue: false },
  })
  await addTexts(language)
}

/** Settles when screens can read every text of the current language synchronously. */
export const translationsReady = startTranslations()

/** Changes the interface language; without its texts (no network) the current one stays. */
export async function switchLanguage(language: LanguageCode) {
  await addTexts(language)
  await i18next.changeLanguage(language)
}
