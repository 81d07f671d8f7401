import { useState, type ChangeEvent } from 'react'
import { useTranslation } from 'react-i18next'
import { SUPPORTED_LANGUAGES, switchLanguage, type LanguageCode } from './translations'

const OPTIONS = SUPPORTED_LANGUAGES.map(({ code, nativeLabel }) => ({ value: code, label: nativeLabel }))

/** What every language select needs: its properties, and why the last switch failed. */
export function useLanguageChoice() {
  const { t, i18n } = useTranslation('common')
  const [error, setError] = useState('')

  async function handleChange(event: ChangeEvent<HTMLSelectElement>) {
    setError('')
    try {
      await switchLanguage(event.target.value as LanguageCode)
    } catch {
      // The other language's texts are fetched when they are first needed.
      setError(t('serverErrors.network'))
    }
  }

  return { select: { value: i18n.language, onChange: handleChange }, options: OPTIONS, error }
}
