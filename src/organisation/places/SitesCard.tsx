import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { Note } from '@/ui/Note'
import type { Site } from '../projectsRepository'
import styles from './places.module.css'
import type { PlacesEditing } from './placesEditing'
import { SiteEditor } from './SiteEditor'
import { SiteLine } from './SiteLine'

export function SitesCard(editing: PlacesEditing) {
  const { t } = useTranslation('projects')
  const [edited, setEdited] = useState<Partial<Site> | null>(null)
  const { sites, canManage } = editing
  return (
    <Card title={t('sitesTitle')}>
      {edited && <SiteEditor key={edited.id} {...editing} site={edited} onClose={() => setEdited(null)} />}
      {canManage && !edited && (
        <Button className={styles.editor} onClick={() => setEdited({})}>
          {t('addSite')}
        </Button>
      )}
      {sites.length === 0 ? (
        <Note>{t('noSites')}</Note>
      ) : (
        <ul className={styles.list}>
          {sites.map((site) => (
            <SiteLine key={site.id} site={site} onEdit={canManage ? () => setEdited(site) : undefined} />
          ))}
        </ul>
      )}
    </Card>
  )
}
