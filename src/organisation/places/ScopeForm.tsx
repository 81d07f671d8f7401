import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import type { ServiceResult } from '@/core/serviceResult'
import { useAction } from '@/core/useAction'
import { ButtonRow } from '@/ui/ButtonRow'
import { FormGrid } from '@/ui/FormGrid'
import { SaveButton } from '@/ui/SaveButton'
import { SelectField } from '@/ui/SelectField'
import { projectName, type Places, type RecordScope } from '../projectsRepository'
import { optionsOf } from '@/ui/optionsOf'

interface ScopeFormProps {
  places: Places
  /** Where the record lies when the form opens. */
  known: RecordScope
  canEdit: boolean
  save: (scope: RecordScope) => Promise<ServiceResult<RecordScope>>
  onSaved?: () => void
}

export function ScopeForm({ places: { projects, sites }, known, canEdit, save, onSaved }: ScopeFormProps) {
  const { t } = useTranslation('projects')
  const [saved, setSaved] = useState(known)
  const [chosen, setChosen] = useState(known)
  const { run, busy, error } = useAction()
  const siteOf = (id: string | null) => projects.find((project) => project.id === id)?.siteId ?? null
  const isChanged = chosen.projectId !== saved.projectId || chosen.siteId !== saved.siteId

  function handleProject(projectId: string | null) {
    setChosen({ projectId, siteId: siteOf(projectId) ?? chosen.siteId })
  }

  const handleSave = () =>
    run('save', () => save(chosen), {
      failed: t('saveError'),
      done: (stored) => {
        setSaved(stored)
        setChosen({ ...chosen, siteId: stored.siteId })
        onSaved?.()
      },
    })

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
        <ButtonRow>
          <SaveButton
            variant="ghost"
            isChanged={isChanged}
            disabled={!isChanged}
            saved={t('scope.saved')}
            loading={busy === 'save'}
            onClick={handleSave}
          />
        </ButtonRow>
      )}
      <ErrorMessage>{error}</ErrorMessage>
    </>
  )
}
