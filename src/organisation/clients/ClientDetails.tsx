import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { TranslatedText } from '@/core/TranslatedText'
import type { Client } from '@/registers/registersRepository'
import { Button } from '@/ui/Button'
import { DotLine } from '@/ui/DotLine'
import { openList } from '@/ui/openList'
import { SelectField } from '@/ui/SelectField'
import { projectName } from '../projectsRepository'
import styles from './ClientDetails.module.css'

interface ClientDetailsProps {
  client: Client
  canManage: boolean
  onEdit: () => void
  onStatus: (status: string) => void
}

export function ClientDetails({ client, canManage, onEdit, onStatus }: ClientDetailsProps) {
  const { t } = useTranslation(['registers', 'common'])
  const { contactName, phone, email, address, taxNumber, notes, projects, sites } = client
  const taxText = taxNumber && `${t('clients.taxNumber')}: ${taxNumber}`
  const known = [contactName, phone, email, address, taxText].filter(Boolean)
  return (
    <div className={styles.details}>
      <DotLine>{known.length > 0 ? known : '—'}</DotLine>
      <TranslatedText as="div" text={notes} />
      <div>
        <strong>{t('clients.projects')}</strong>{' '}
        <DotLine>
          {projects.map((project) => (
            <Link key={project.id} to="/projects">
              {projectName(project)}
            </Link>
          ))}
          {projects.length === 0 && t('clients.noProjects')}
        </DotLine>
      </div>
      {sites.length > 0 && (
        <div>
          <strong>{t('clients.sites')}</strong> <bdi>{sites.map(({ name }) => name).join('، ')}</bdi>
        </div>
      )}
      {canManage && (
        <div className={styles.controls} data-align="end">
          <Button size="sm" variant="ghost" onClick={onEdit}>
            {t('common:edit')}
          </Button>
          <SelectField
            name={`status-${client.id}`}
            label={t('common:status')}
            value={client.status}
            options={(['ACTIVE', 'INACTIVE'] as const).map((status) => ({
              value: status,
              label: t(`clients.statuses.${status}`),
            }))}
            onKeyDown={openList}
            onChange={({ target }) => onStatus(target.value)}
          />
        </div>
      )}
    </div>
  )
}
