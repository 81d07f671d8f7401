/*
 * The bar above the account screens, with links on one side and the language on the other.
 * `BackToNorva` may render nothing, which leaves the login link alone. `PhotoPage` turns the
 * version off here because its own footer shows it.
 */
import { useTranslation } from 'react-i18next'
import { NavLink } from 'react-router'
import { BackToNorva } from './BackToNorva'
import { HeaderLanguageSelect } from './HeaderLanguageSelect'
import { VersionLabel } from './VersionLabel'
import styles from './AuthHeader.module.css'

export function AuthHeader({ showVersion = true }: { showVersion?: boolean }) {
  const { t } = useTranslation('auth')
  return (
    <header className={styles.header}>
      <nav aria-label={t('authHeader.navigationLabel')} className={styles.links}>
        <BackToNorva className={styles.link} />
        <NavLink to="/login" className={styles.link}>
          {t('login.submitAction')}
        </NavLink>
      </nav>
      <div className={styles.actions}>
        <HeaderLanguageSelect />
        {showVersion && <VersionLabel />}
      </div>
    </header>
  )
}
