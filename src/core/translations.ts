import i18next, { type BackendModule, type FlatNamespace, type ResourceKey } from 'i18next'
import { initReactI18next } from 'react-i18next'
import arabicPageLoad from '@/locales/ar/pageLoad.json'
import englishPageLoad from '@/locales/en/pageLoad.json'
import { keepOnDevice } from './deviceStorage'
import { fetchLater, fetchNow } from './fetching'
import {
  firstLanguage,
  isArabic,
  LANGUAGE_KEY,
  languageCodeOf,
  loadFirstTexts,
} from './translation/firstLanguage'

export { isArabic }

/** The interface languages, in the order in which the language selects offer them. */
export const SUPPORTED_LANGUAGES = [
  { code: 'en', nativeLabel: 'English' },
  { code: 'ar', nativeLabel: 'العربية' },
] as const

export type LanguageCode = (typeof SUPPORTED_LANGUAGES)[number]['code']

/** Chooses between two stored languages: Arabic for readers of Arabic, if there is any, otherwise English. */
export const textIn = <Text>(
  language: string,
  english: Text,
  arabic: string | null | undefined,
): Text | string => (isArabic(language) && arabic) || english

export const dateLocaleFor = (language: string) => (isArabic(language) ? 'ar-EG' : 'en-GB')

function followLanguage(language: string) {
  const code = languageCodeOf(language)
  document.documentElement.lang = code
  document.documentElement.dir = code === 'ar' ? 'rtl' : 'ltr'
  keepOnDevice(LANGUAGE_KEY, code)
}

const FILES = import.meta.glob<ResourceKey>(
  ['/src/locales/*/*.json', '!**/auth.json', '!**/common.json', '!**/pageLoad.json'],
  { import: 'default' },
)

async function loadTexts(language: string, namespace: string): Promise<ResourceKey> {
  const load = FILES[`/src/locales/${language}/${namespace}.json`]
  if (!load) throw new Error(`There are no ${language} texts for ${namespace}`)
  return load()
}

/** Fetches a page's texts when it first asks for them; meanwhile the page waits as it does for its code. */
const textFiles: BackendModule = {
  type: 'backend',
  init: () => {},
  read: (language, namespace, done) => {
    // `true` makes i18next try again.
    fetchNow(() => loadTexts(language, namespace)).then(
      (texts) => done(null, texts),
      (error: Error) => done(error, true),
    )
  },
}

async function addFirstTexts(language: LanguageCode) {
  const { default: texts } = await loadFirstTexts[language]()
  for (const [namespace, bundle] of Object.entries(texts)) {
    i18next.addResourceBundle(language, namespace, bundle)
  }
}

async function startTranslations() {
  i18next.on('languageChanged', followLanguage)
  await i18next
    .use(textFiles)
    .use(initReactI18next)
    .init({
      lng: firstLanguage,
      // Built in, because it is shown when nothing can be fetched.
      resources: {
        en: { common: { pageLoad: englishPageLoad } },
        ar: { common: { pageLoad: arabicPageLoad } },
      },
      partialBundledLanguages: true,
      ns: 'common',
      defaultNS: 'common',
      fallbackLng: false,
      interpolation: { escapeValue: false },
    })
  await addFirstTexts(firstLanguage)
}

/** Settles when screens can read every text of the current language synchronously. */
export const translationsReady = startTranslations()

/** A file of texts, by its name. */
export type Texts = FlatNamespace

/** Fetches texts ahead of the page that will ask for them. */
export const fetchTexts = (...names: Texts[]) => i18next.loadNamespaces(names)

const ALL_TEXTS = [...new Set(Object.keys(FILES).map((path) => path.replace(/^.*\/|\.json$/g, '') as Texts))]

/** Fetches the texts of all pages. */
export const fetchAllTexts = () => fetchTexts(...ALL_TEXTS)

/** Long texts that few open, and those of a contractor's own pages. */
const SELDOM_READ: Texts[] = ['help', 'portal', 'compliance', 'privacy']

/** Fetches most of them while nobody waits for anything else, so that the next page opens at once. */
export const fetchTextsLater = () => {
  // The sentences for refusals: needed without a network, and not to be had then.
  if (isArabic(i18next.language)) fetchLater(() => import('./messages/arabicMessageFor')).catch(() => {})
  for (const name of ALL_TEXTS) if (!SELDOM_READ.includes(name)) void fetchLater(() => fetchTexts(name))
}

/** Fetches what the screens that are open say in another language, so that it can be chosen without a network. */
export async function fetchLanguage(language: LanguageCode) {
  await addFirstTexts(language)
  const shown = [i18next.options.ns ?? []].flat().filter((name) => !i18next.hasResourceBundle(language, name))
  const texts = await Promise.all(shown.map((namespace) => loadTexts(language, namespace)))
  shown.forEach((namespace, place) => i18next.addResourceBundle(language, namespace, texts[place]))
}

/** Changes the interface language; without its texts (no network) the current one stays. */
export async function switchLanguage(language: LanguageCode) {
  await fetchLanguage(language)
  await i18next.changeLanguage(language)
}
