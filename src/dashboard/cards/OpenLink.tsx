import { useTranslation } from 'react-i18next'
import { PageLink } from './PageLink'

/** Leads from a section to the page that it sums up. */
export function OpenLink({ page }: { page: string }) {
  const { t } = useTranslation('dashboard')
  return <PageLink page={page}>{t('sec.open')}</PageLink>
}
