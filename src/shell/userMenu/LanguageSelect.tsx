/*
 * Renders the language field from what useLanguageChoice gives: the options, the props spread onto
 * the field, and the error shown below it.
 */
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useLanguageChoice } from '@/core/useLanguageChoice'
import { SelectField } from '@/ui/SelectField'

export function LanguageSelect() {
  const { t } = useTranslation('shell')
  const { select, options, error } = useLanguageChoice()
  return (
    <>
      <SelectField label={t('languageLabel')} name="user-menu-language" options={options} {...select} />
      <ErrorMessage>{error}</ErrorMessage>
    </>
  )
}
