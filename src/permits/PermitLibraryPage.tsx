/*
 * Loads either the current permits or the archive, then filters, sorts and groups them on the
 * page, with a card for each project and area. Only the choice between the two lists asks the
 * backend again on its own; search, project, type and order work on what is already loaded. From a
 * row the reader can open a permit on the permits page, or reissue a current one in a form that
 * appears within the same card. A permit created that way is opened by the same navigation.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useNavigate } from 'react-router'
import { ErrorMessage } from '@/core/ErrorMessage'
import { TranslatedText } from '@/core/TranslatedText'
import { useAuth } from '@/core/auth'
import { canWritePermits } from '@/core/roles'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { Choice } from '@/ui/Choice'
import { DotLine } from '@/ui/DotLine'
import { EmptyState } from '@/ui/EmptyState'
import { FormGrid } from '@/ui/FormGrid'
import { LoadingState } from '@/ui/LoadingState'
import { Note } from '@/ui/Note'
import { PageLayout } from '@/ui/PageLayout'
import { SearchField } from '@/ui/SearchField'
import { SelectField } from '@/ui/SelectField'
import { LibraryPeriod } from './library/LibraryPeriod'
import { groupPermits, type LibrarySort } from './library/groupPermits'
import { LibraryTable } from './library/LibraryTable'
import { ReissueForm } from './library/ReissueForm'
import { type LibraryPermit, permitRepository } from './permitRepository'
import { PERMIT_TYPES } from '@/work/permitTypes'

const SORTS = ['newest', 'oldest', 'number'] as const

/** Permits as records: those that are open or ended lately, and the archive. */
export function PermitLibraryPage() {
  const { t } = useTranslation('permits')
  const navigate = useNavigate()
  const { profile } = useAuth()
  const [isArchive, setArchive] = useState(false)
  // The flag is listed as a dependency so that a change of tab loads the other list. LibraryPeriod
  // calls reload once a new period is saved, since the days shown come with this answer.
  const { value, failure, hasAnswered, reload } = useLoaded(
    () => permitRepository.library(isArchive),
    [isArchive],
  )
  // Shared by the period and the reissue form. Its error takes the place of a loading failure at
  // the top of the page while there is one.
  const action = useAction()
  const [search, setSearch] = useState('')
  // An empty string is the value of the "all" option, here and for the type.
  const [project, setProject] = useState('')
  const [type, setType] = useState('')
  const [sort, setSort] = useState<LibrarySort>('newest')
  // The form is drawn only in the card whose group contains this permit. A filter that leaves the
  // permit out hides the form without forgetting the choice.
  const [reissued, setReissued] = useState<LibraryPermit | null>(null)
  // Empty until an answer comes, so the length alone cannot tell loading from an empty library.
  // The message for no permits therefore also waits for value.
  const permits = value?.permits ?? []
  const groups = groupPermits(permits, { search, project, type, sort })
  // Taken from all loaded permits and not from the filtered groups, or choosing one project would
  // remove the others from the list. Permits without a project add nothing, and names appear once:
  // B, null, A, B gives A, B.
  const projects = [...new Set(permits.flatMap((permit) => permit.project ?? []))].toSorted()
  const open = (permitId: string) => navigate(`/permits?focus=${permitId}`)

  // Reissuing is offered only outside the archive and to roles that canWritePermits accepts, while
  // opening is offered for each permit. The period can be changed by the owner alone, and only
  // once the current number of days is known.
  return (
    <PageLayout wide title={t('library.title')} subtitle={t('library.subtitle')}>
      <ErrorMessage>{action.error || failure}</ErrorMessage>
      <Choice
        label={t('library.title')}
        value={isArchive ? 'archived' : 'current'}
        options={(['current', 'archived'] as const).map((tab) => ({
          value: tab,
          label: t(`library.${tab}`),
          tone: 'neutral',
        }))}
        onChange={(tab) => {
          setArchive(tab === 'archived')
          // The chosen permit belongs to the list being left. If it were kept, its form would open
          // again by itself when the reader came back.
          setReissued(null)
        }}
      />
      <SearchField label={t('library.search')} value={search} onChange={setSearch} />
      <FormGrid columns={3}>
        <SelectField
          name="library-project"
          label={t('field.project')}
          value={project}
          options={[
            { value: '', label: t('library.all') },
            ...projects.map((name) => ({ value: name, label: name })),
          ]}
          onChange={({ target }) => setProject(target.value)}
        />
        <SelectField
          name="library-type"
          label={t('field.type')}
          value={type}
          options={[
            { value: '', label: t('library.all') },
            ...PERMIT_TYPES.map((one) => ({ value: one as string, label: t(`type.${one}`) })),
          ]}
          onChange={({ target }) => setType(target.value)}
        />
        <SelectField
          name="library-sort"
          label={t('library.sort')}
          value={sort}
          options={SORTS.map((one) => ({ value: one, label: t(`library.sortBy.${one}`) }))}
          onChange={({ target }) => setSort(target.value as LibrarySort)}
        />
      </FormGrid>
      <Note>
        <DotLine>
          {t(value?.all ? 'library.scopeAll' : 'library.scopeMine')}
          {t('library.retention', { days: value?.days ?? '—' })}
        </DotLine>
      </Note>
      {profile?.isOwner && value && <LibraryPeriod days={value.days} action={action} onSaved={reload} />}
      {!hasAnswered && <LoadingState />}
      {value && groups.length === 0 && (
        <EmptyState message={t(isArchive ? 'library.emptyArchived' : 'library.empty')} />
      )}
      {groups.map((group) => (
        <Card
          key={`${group.project} ${group.area}`}
          title={
            <DotLine>
              {group.project || t('library.noProject')}
              {group.area ? <TranslatedText text={group.area} /> : t('library.noArea')}
            </DotLine>
          }
          summary={`(${group.permits.length})`}
        >
          <LibraryTable
            permits={group.permits}
            renderActions={(permit) => (
              <ButtonRow>
                <Button size="sm" variant="ghost" onClick={() => open(permit.id)}>
                  {t('library.open')}
                </Button>
                {!isArchive && canWritePermits(profile?.roleKey) && (
                  <Button size="sm" variant="ghost" onClick={() => setReissued(permit)}>
                    {t('library.reissue')}
                  </Button>
                )}
              </ButtonRow>
            )}
          />
          {reissued && group.permits.some(({ id }) => id === reissued.id) && (
            <ReissueForm
              key={reissued.id}
              permit={reissued}
              action={action}
              onCreated={open}
              onClose={() => setReissued(null)}
            />
          )}
        </Card>
      ))}
    </PageLayout>
  )
}
