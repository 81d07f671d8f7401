import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { Button } from '@/ui/Button'
import { DotLine } from '@/ui/DotLine'
import { Line } from '@/ui/Lines'
import { StatusBadge } from '@/ui/StatusBadge'
import type { Site } from '../projectsRepository'

export function SiteLine({ site, onEdit }: { site: Site; onEdit?: () => void }) {
  const { t } = useTranslation(['projects', 'common'])
  return (
    <Line
      end={
        <>
          <StatusBadge status={site.status}>{t(`siteStatus.${site.status}`)}</StatusBadge>
          {onEdit && (
            <Button size="sm" variant="ghost" onClick={onEdit}>
              {t('common:edit')}
            </Button>
          )}
        </>
      }
    >
      <DotLine>
        <strong>{site.name}</strong>
        {site.location}
        {site.clientId && <Link to={`/clients?focus=${site.clientId}`}>{site.clientName}</Link>}
        {t('siteCounts', { projects: site.projects, assets: site.assets })}
      </DotLine>
    </Line>
  )
}
