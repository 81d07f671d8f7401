import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { Button } from '@/ui/Button'
import { StatusBadge } from '@/ui/StatusBadge'
import { Table, type TableColumn } from '@/ui/Table'
import type { Project } from '../projectsRepository'
import styles from './places.module.css'

const TONES = { ACTIVE: 'ACTIVE', CLOSED: 'CLOSED', PLANNED: 'PENDING', ON_HOLD: 'PENDING' }

interface ProjectsTableProps {
  projects: Project[]
  focusedId: string | null
  /** None for who may not change them. */
  onEdit?: (project: Project) => void
}

export function ProjectsTable({ projects, focusedId, onEdit }: ProjectsTableProps) {
  const { t } = useTranslation(['projects', 'common'])
  const columns: TableColumn<Project>[] = [
    {
      key: 'name',
      header: t('col.name'),
      render: ({ name, code }) => (
        <>
          <strong>{name}</strong>
          {code && <span className={styles.small}>{code}</span>}
        </>
      ),
    },
    {
      key: 'site',
      header: t('col.site'),
      onPhone: 'line',
      render: ({ siteName, mocReference }) => (
        <>
          {siteName ?? t('headOffice')}
          {mocReference && <span className={styles.small}>{mocReference}</span>}
        </>
      ),
    },
    {
      key: 'client',
      header: t('col.client'),
      onPhone: 'field',
      render: ({ clientId, clientName }) =>
        clientId ? <Link to={`/clients?focus=${clientId}`}>{clientName}</Link> : (clientName ?? '—'),
    },
    {
      key: 'period',
      header: t('col.period'),
      onPhone: 'field',
      render: ({ startDate, endDate }) => (
        <span dir="ltr">
          {startDate && <span className={styles.date}>{startDate}</span>}
          {startDate && endDate && ' → '}
          {endDate && <span className={styles.date}>{endDate}</span>}
          {!startDate && !endDate && '—'}
        </span>
      ),
    },
    {
      key: 'manager',
      header: t('col.manager'),
      onPhone: 'field',
      render: ({ managerName }) => managerName ?? '—',
    },
    {
      key: 'status',
      header: t('col.status'),
      onPhone: 'state',
      render: ({ status }) => (
        <StatusBadge status={TONES[status]}>{t(`projectStatus.${status}`)}</StatusBadge>
      ),
    },
    {
      key: 'activity',
      header: t('col.activity'),
      onPhone: 'field',
      render: ({ counts: { methodStatements, openCorrectiveActions, ...counts } }) => (
        <span className={styles.counts}>
          {t('col.counts', { ...counts, ms: methodStatements, capa: openCorrectiveActions })}
        </span>
      ),
    },
    {
      key: 'edit',
      header: '',
      onPhone: 'field',
      render: (project) =>
        onEdit && (
          <Button size="sm" variant="ghost" onClick={() => onEdit(project)}>
            {t('common:edit')}
          </Button>
        ),
    },
  ]

  return <Table columns={columns} data={projects} getRowId={({ id }) => id} focusedId={focusedId} />
}
