/*
 * The first screen for whoever is not signed in: a choice of language, a title and a button to the
 * login. The language hook supplies the field's props, its options and the error shown under it,
 * so this page keeps no state of its own.
 */
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useLanguageChoice } from '@/core/useLanguageChoice'
import { Button } from '@/ui/Button'
import { SelectField } from '@/ui/SelectField'
import { BackToNorva } from './frame/BackToNorva'
import { PhotoPage } from './frame/PhotoPage'
import { ScreenTitle } from './frame/ScreenTitle'
import styles from './WelcomePage.module.css'

export function WelcomePage() {
  const { t } = useTranslation('auth')
  const navigate = useNavigate()
  const { select, options, error } = useLanguageChoice()
  return (
    <PhotoPage photo="above">
      <SelectField label={t('authHeader.languageAriaLabel')} name="language" options={options} {...select} />
      <ErrorMessage>{error}</ErrorMessage>
      <ScreenTitle title={t('welcome.title')} subtitle={t('welcome.subtitle')} />
      <Button fullWidth onClick={() => navigate('/login')}>
        {t('login.submitAction')}
      </Button>
      <BackToNorva className={styles.backToNorva} />
    </PhotoPage>
  )
}
