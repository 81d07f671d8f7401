import { Fragment } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { TranslatedText } from '@/core/TranslatedText'
import { Button } from '@/ui/Button'
import { SelectField } from '@/ui/SelectField'
import { projectName } from '../projectsRepository'
import styles from './ClientDetails.module.css'
import type { ClientEntryProps } from './ClientEntry'

type ClientDetailsProps = Omit<ClientEntryProps, 'isFocused' | 'isOpen' | 'onToggle'>

export function ClientDetails({ client, canManage, onEdit, onStatus }: ClientDetailsProps) {
  const { t } = useTranslation(['registers', 'common'])
  const { contactName, phone, email, address, taxNumber, notes, projects, sites } = client
  const known = [
    contactName,
    phone,
    email,
    address,
    taxNumber && `${t('clients.taxNumber')}: ${taxNumber}`,
  ].filter(Boolean)
  return (
    <div className={styles.details}>
      <p>
        {known.length === 0 && '—'}
        {known.map((text, place) => (
          <Fragment key={text}>
            {place > 0 && ' · '}
            <bdi>{text}</bdi>
          </Fragment>
        ))}
      </p>
      <TranslatedText as="p" text={notes} />
      <p>
        <strong>{t('clients.projects')}</strong> {projects.length === 0 && t('clients.noProjects')}
        {projects.map((project, place) => (
          <Fragment key={project.id}>
            {place > 0 && ' · '}
            <Link to="/projects">{projectName(project)}</Link>
          </Fragment>
        ))}
      </p>
      {sites.length > 0 && (
        <p>
          <strong>{t('clients.sites')}</strong> <bdi>{sites.map(({ name }) => name).join('، ')}</bdi>
        </p>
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
            onChange={({ target }) => onStatus(target.value)}
          />
        </div>
      )}
    </div>
  )
}
