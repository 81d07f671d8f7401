import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { Note } from '@/ui/Note'
import type { Site } from '../projectsRepository'
import { Lines } from '@/ui/Lines'
import type { PlacesEditing } from './placesEditing'
import { SiteEditor } from './SiteEditor'
import { SiteLine } from './SiteLine'

export function SitesCard(editing: PlacesEditing) {
  const { t } = useTranslation('projects')
  const [edited, setEdited] = useState<Partial<Site> | null>(null)
  const { sites, canManage } = editing
  return (
    <Card
      title={t('sitesTitle')}
      summary={canManage && !edited && <Button onClick={() => setEdited({})}>{t('addSite')}</Button>}
    >
      {edited && <SiteEditor key={edited.id} {...editing} site={edited} onClose={() => setEdited(null)} />}
      {sites.length === 0 ? (
        <Note>{t('noSites')}</Note>
      ) : (
        <Lines>
          {sites.map((site) => (
            <SiteLine key={site.id} site={site} onEdit={canManage ? () => setEdited(site) : undefined} />
          ))}
        </Lines>
      )}
    </Card>
  )
}
