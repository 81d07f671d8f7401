import { useTranslation } from 'react-i18next'
import styles from './Hero.module.css'
import { HeroBar } from './HeroBar'
import site from './site.svg?no-inline'

export function Hero(bar: Parameters<typeof HeroBar>[0]) {
  const { t } = useTranslation(['dashboard', 'common'])
  return (
    <header className={styles.hero}>
      <div className={styles.picture}>
        <p className={styles.words} aria-hidden>
          <strong>{t('heroName')}</strong>
          {t('common:tagline')}
        </p>
        <h1>
          <img src={site} alt={t('heroName')} />
        </h1>
      </div>
      <HeroBar {...bar} />
    </header>
  )
}
