import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { useAuth } from '@/core/auth'

/** For whoever can invite somebody there, under the name that the menu has for the page. */
export function PeopleLink() {
  const { t } = useTranslation('shell')
  return useAuth().profile?.isOwner && <Link to="/people">{t('items.people')}</Link>
}
