import i18next from 'i18next'
import { initReactI18next } from 'react-i18next'
import arabicPageLoad from '@/locales/ar/pageLoad.json'
import englishPageLoad from '@/locales/en/pageLoad.json'
import { keepOnDevice } from './deviceStorage'
import { firstLanguage, isArabic, LANGUAGE_KEY, loadTexts } from './translation/firstLanguage'

export { isArabic }

/** The interface languages, in the order in which the language selects offer them. */
export const SUPPORTED_LANGUAGES = [
  { code: 'en', nativeLabel: 'English' },
  { code: 'ar', nativeLabel: 'العربية' },
] as const

export type LanguageCode = (typeof SUPPORTED_LANGUAGES)[number]['code']

export const dateLocaleFor = (language: string) => (isArabic(language) ? 'ar-EG' : 'en-GB')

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
  i18next.on('languageChanged', followLanguage)
  await i18next.use(initReactI18next).init({
    lng: firstLanguage,
    // Has to be there when nothing else can be fetched.
    resources: {
      en: { common: { pageLoad: englishPageLoad } },
      ar: { common: { pageLoad: arabicPageLoad } },
    },
    defaultNS: 'common',
    fallbackLng: false,
    interpolation: { escapeValue: false },
  })
  await addTexts(firstLanguage)
}

/** Settles when screens can read every text of the current language synchronously. */
export const translationsReady = startTranslations()

/** Changes the interface language; without its texts (no network) the current one stays. */
export async function switchLanguage(language: LanguageCode) {
  await addTexts(language)
  await i18next.changeLanguage(language)
}
