/*
 * Draws the top of the portal: product and version, the organisation's name as the page heading,
 * and the signed-in person with the language choice and the sign-out button.
 */
import { useTranslation } from 'react-i18next'
import { APP_VERSION } from '@/core/appVersion'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import type { PortalIdentity } from '@/core/portalService'
import { useLanguageChoice } from '@/core/useLanguageChoice'
import { Button } from '@/ui/Button'
import { SelectField } from '@/ui/SelectField'
import { nameWindow } from '@/ui/nameWindow'
import styles from './portal.module.css'

export function PortalHeader({ identity }: { identity: PortalIdentity }) {
  const { t } = useTranslation('portal')
  // Handed to the button as it is, so it receives the click event as its argument.
  const { signOut } = useAuth()
  // The select props are spread last onto the language field and would win over a prop of the same
  // name written before them. An error of the language choice is shown below, within the header.
  const { select, options, error } = useLanguageChoice()
  return (
    <header className={styles.header}>
      <div>
        <strong>{t('product')}</strong> <bdi>v{APP_VERSION}</bdi>
        <h1 ref={nameWindow}>{t('title', { org: identity.organizationName })}</h1>
      </div>
      <div className={styles.account} data-align="end">
        <bdi>{identity.fullName}</bdi>
        <SelectField label={t('language')} name="portal-language" options={options} {...select} />
        <Button variant="ghost" onClick={signOut}>
          {t('signOut')}
        </Button>
      </div>
      <ErrorMessage>{error}</ErrorMessage>
    </header>
  )
}
