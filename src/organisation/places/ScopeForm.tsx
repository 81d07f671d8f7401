import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import type { ServiceResult } from '@/core/serviceResult'
import { useAction } from '@/core/useAction'
import { Button } from '@/ui/Button'
import { FormGrid } from '@/ui/FormGrid'
import { SelectField } from '@/ui/SelectField'
import { projectName, type Places, type RecordScope } from '../projectsRepository'
import { optionsOf } from '@/ui/optionsOf'
import styles from './places.module.css'

interface ScopeFormProps {
  places: Places
  /** Where the record lies when the form opens. */
  known: RecordScope
  canEdit: boolean
  save: (scope: RecordScope) => Promise<ServiceResult<RecordScope>>
  onSaved?: () => void
}

export function ScopeForm({ places: { projects, sites }, known, canEdit, save, onSaved }: ScopeFormProps) {
  const { t } = useTranslation(['projects', 'common'])
  const [saved, setSaved] = useState(known)
  const [chosen, setChosen] = useState(known)
  const [isJustSaved, setJustSaved] = useState(false)
  const { run, busy, error } = useAction()
  const siteOf = (id: string | null) => projects.find((project) => project.id === id)?.siteId ?? null
  const isChanged = chosen.projectId !== saved.projectId || chosen.siteId !== saved.siteId

  function handleProject(projectId: string | null) {
    setChosen({ projectId, siteId: siteOf(projectId) ?? chosen.siteId })
  }

  function handleSave() {
    setJustSaved(false)
    void run('save', () => save(chosen), {
      failed: t('saveError'),
      done: (stored) => {
        setSaved(stored)
        setChosen({ ...chosen, siteId: stored.siteId })
        setJustSaved(true)
        onSaved?.()
      },
    })
  }

  return (
    <>
      <FormGrid>
        <SelectField
          name="scopeProject"
          label={t('scope.project')}
          value={chosen.projectId ?? ''}
          options={optionsOf(
            projects.map((project) => ({ ...project, name: projectName(project) })),
            { none: t('scope.noProject'), current: chosen.projectId },
          )}
          onChange={({ target }) => handleProject(target.value || null)}
          disabled={!canEdit}
        />
        <SelectField
          name="scopeSite"
          label={t('scope.site')}
          value={chosen.siteId ?? ''}
          options={optionsOf(sites, { none: t('scope.noSite'), current: chosen.siteId })}
          onChange={({ target }) => setChosen({ ...chosen, siteId: target.value || null })}
          disabled={!canEdit || siteOf(chosen.projectId) !== null}
        />
      </FormGrid>
      {canEdit && (
        <Button variant="ghost" disabled={!isChanged} loading={busy === 'save'} onClick={handleSave}>
          {t('common:save')}
        </Button>
      )}
      {isJustSaved && !isChanged && (
        <p role="status" className={styles.saved}>
          {t('scope.saved')}
        </p>
      )}
      <ErrorMessage>{error}</ErrorMessage>
    </>
  )
}
