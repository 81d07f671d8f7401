import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { Button } from '@/ui/Button'
import { StatusBadge } from '@/ui/StatusBadge'
import type { Site } from '../projectsRepository'
import styles from './places.module.css'

export function SiteLine({ site, onEdit }: { site: Site; onEdit?: () => void }) {
  const { t } = useTranslation(['projects', 'common'])
  return (
    <li className={styles.site}>
      <bdi>
        <strong>{site.name}</strong>
      </bdi>
      {site.location && (
        <>
          · <bdi>{site.location}</bdi>
        </>
      )}
      {site.clientId && (
        <>
          · <Link to={`/clients?focus=${site.clientId}`}>{site.clientName}</Link>
        </>
      )}
      · <span>{t('siteCounts', { projects: site.projects, assets: site.assets })}</span> ·
      <StatusBadge status={site.status}>{t(`siteStatus.${site.status}`)}</StatusBadge>
      {onEdit && (
        <Button size="sm" variant="ghost" onClick={onEdit}>
          {t('common:edit')}
        </Button>
      )}
    </li>
  )
}
