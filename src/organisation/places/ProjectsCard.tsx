import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { Note } from '@/ui/Note'
import { StatusBadge } from '@/ui/StatusBadge'
import { Table, type TableColumn } from '@/ui/Table'
import type { Person } from '../peopleRepository'
import type { Project } from '../projectsRepository'
import styles from './places.module.css'
import type { PlacesEditing } from './placesEditing'
import { ProjectEditor } from './ProjectEditor'

const TONES = { ACTIVE: 'ACTIVE', CLOSED: 'CLOSED', PLANNED: 'PENDING', ON_HOLD: 'PENDING' }

interface ProjectsCardProps extends PlacesEditing {
  projects: Project[]
  people: Person[]
}

export function ProjectsCard({ projects, ...editing }: ProjectsCardProps) {
  const { t } = useTranslation(['projects', 'common'])
  const [edited, setEdited] = useState<Partial<Project> | null>(null)
  const { canManage } = editing

  const columns: TableColumn<Project>[] = [
    {
      key: 'name',
      header: t('col.name'),
      width: '14%',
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
      width: '11%',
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
      width: '11%',
      render: ({ clientId, clientName }) =>
        clientId ? <Link to={`/clients?focus=${clientId}`}>{clientName}</Link> : (clientName ?? '—'),
    },
    {
      key: 'period',
      header: t('col.period'),
      width: '13%',
      render: ({ startDate, endDate }) => (
        <span dir="ltr" className={styles.dates}>
          {[startDate, endDate].filter(Boolean).join(' → ') || '—'}
        </span>
      ),
    },
    {
      key: 'manager',
      header: t('col.manager'),
      width: '12%',
      render: ({ managerName }) => managerName ?? '—',
    },
    {
      key: 'status',
      header: t('col.status'),
      width: '11%',
      render: ({ status }) => (
        <StatusBadge status={TONES[status]}>{t(`projectStatus.${status}`)}</StatusBadge>
      ),
    },
    {
      key: 'activity',
      header: t('col.activity'),
      width: '19%',
      render: ({ counts: { methodStatements, openCorrectiveActions, ...counts } }) =>
        t('col.counts', { ...counts, ms: methodStatements, capa: openCorrectiveActions }),
    },
    {
      key: 'edit',
      header: '',
      width: '9%',
      render: (project) =>
        canManage && (
          <Button size="sm" variant="ghost" onClick={() => setEdited(project)}>
            {t('common:edit')}
          </Button>
        ),
    },
  ]

  return (
    <Card title={t('projectsTitle')}>
      {edited && (
        <ProjectEditor key={edited.id} {...editing} project={edited} onClose={() => setEdited(null)} />
      )}
      {canManage && !edited && (
        <Button className={styles.editor} onClick={() => setEdited({})}>
          {t('addProject')}
        </Button>
      )}
      {projects.length === 0 ? (
        <Note>{t('noProjects')}</Note>
      ) : (
        <div className={styles.projects}>
          <Table columns={columns} data={projects} getRowId={({ id }) => id} />
        </div>
      )}
    </Card>
  )
}
