import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { Note } from '@/ui/Note'
import type { Person } from '../peopleRepository'
import type { Project } from '../projectsRepository'
import type { PlacesEditing } from './placesEditing'
import { ProjectEditor } from './ProjectEditor'
import { ProjectsTable } from './ProjectsTable'

interface ProjectsCardProps extends PlacesEditing {
  projects: Project[]
  people: Person[]
}

export function ProjectsCard({ projects, ...editing }: ProjectsCardProps) {
  const { t } = useTranslation('projects')
  const [edited, setEdited] = useState<Partial<Project> | null>(null)
  const [focusedId, focus] = useState<string | null>(null)
  const { canManage, onSaved } = editing

  return (
    <Card
      title={t('projectsTitle')}
      summary={canManage && !edited && <Button onClick={() => setEdited({})}>{t('addProject')}</Button>}
    >
      {edited && (
        <ProjectEditor
          key={edited.id}
          {...editing}
          project={edited}
          onSaved={({ projectId }) => {
            if (!edited.id) focus(projectId)
            return onSaved()
          }}
          onClose={() => setEdited(null)}
        />
      )}
      {projects.length === 0 ? (
        <Note>{t('noProjects')}</Note>
      ) : (
        <ProjectsTable projects={projects} focusedId={focusedId} onEdit={canManage ? setEdited : undefined} />
      )}
    </Card>
  )
}
