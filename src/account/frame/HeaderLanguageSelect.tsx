/*
 * The choice of language as a bare select for the header. It has no visible label, so the
 * aria-label names it for screen readers, and a failed change is reported right behind it.
 */
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useLanguageChoice } from '@/core/useLanguageChoice'
import styles from './AuthHeader.module.css'

export function HeaderLanguageSelect() {
  const { t } = useTranslation('auth')
  const { select, options, error } = useLanguageChoice()
  return (
    <>
      <select aria-label={t('authHeader.languageAriaLabel')} className={styles.language} {...select}>
        {options.map(({ value, label }) => (
          <option key={value} value={value}>
            {label}
          </option>
        ))}
      </select>
      <ErrorMessage>{error}</ErrorMessage>
    </>
  )
}
