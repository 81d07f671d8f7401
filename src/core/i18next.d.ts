/*
 * Types translation keys by the English texts, with `pageLoad` added under `common`.
 */
import type english from '@/locales/en'
import type pageLoad from '@/locales/en/pageLoad.json'

declare module 'i18next' {
  interface CustomTypeOptions {
    defaultNS: 'common'
    resources: typeof english & { common: { pageLoad: typeof pageLoad } }
  }
}
