/*
 * Shows the application's version inside a translated phrase.
 */
import { useTranslation } from 'react-i18next'
import { APP_VERSION } from '@/core/appVersion'

export function VersionLabel() {
  const { t } = useTranslation('common')
  return <span>{t('versionLabel', { version: APP_VERSION })}</span>
}
