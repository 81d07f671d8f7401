import { useTranslation } from 'react-i18next'
import { isArabic } from '../translations'
import { needsTranslation } from '../translation/textLanguage'
import { useTranslatedText } from '../useTranslatedText'
import { errorKindOf } from './errorKindOf'
import { normalizeBackendMessage } from './normalizeBackendMessage'
import { useArabicMessages } from './useArabicMessages'

/** The application's own words for a failure, as far as it has some. */
function useKnownText(failure: string, message: string) {
  const { t, i18n } = useTranslation('common')
  const readsArabic = isArabic(i18n.language)
  const { arabicMessageFor, isPending } = useArabicMessages(readsArabic)
  const sentence = readsArabic && arabicMessageFor?.(failure)
  if (sentence) return sentence
  const kind = errorKindOf(message)
  if (kind) return t(`serverErrors.${kind}`)
  return isPending && needsTranslation(message, 'ar') ? t('genericError') : undefined
}

/** Puts a failure into the reader's language: the application's own words first, then a machine translation. */
export function useFailureText(failure: string) {
  const message = normalizeBackendMessage(failure)
  const known = useKnownText(failure, message)
  const translated = useTranslatedText(known ? '' : message)
  return known ?? (translated || failure)
}
