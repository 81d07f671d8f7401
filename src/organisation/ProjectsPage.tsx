/*
 * Loads the places, the clients and the people, and hands them to two cards for projects and
 * sites. Both cards share one action, so an error from either shows at the top of the page, and
 * one callback that reloads all three lists after a save. The places alone decide whether the page
 * shows the cards, a loading state or an offer to try again.
 */
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { isOwnerOrAdmin } from '@/core/roles'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { registersRepository } from '@/registers/registersRepository'
import { LoadingState } from '@/ui/LoadingState'
import { Note } from '@/ui/Note'
import { NotLoaded } from '@/ui/NotLoaded'
import { RegisterReportButtons } from './RegisterReportButtons'
import { PageLayout } from '@/ui/PageLayout'
import { peopleRepository } from './peopleRepository'
import { ProjectsCard } from './places/ProjectsCard'
import { SitesCard } from './places/SitesCard'
import { projectsRepository } from './projectsRepository'

/** The projects and sites on which everything else is placed. */
export function ProjectsPage() {
  const { t } = useTranslation('projects')
  const canManage = isOwnerOrAdmin(useAuth().profile)
  const places = useLoaded(() => projectsRepository.list())
  const clients = useLoaded(() => registersRepository.listClients())
  const people = useLoaded(() => peopleRepository.listPeople())
  const action = useAction()
  // Empty lists stand in for clients that are not there yet, so a card can be drawn before they
  // arrive. The fallback for sites only satisfies the types, as both cards wait for places.value.
  const shared = {
    clients: clients.value ?? [],
    sites: places.value?.sites ?? [],
    action,
    canManage,
    // Resolves once all three reloads have, so whoever awaits it goes on with fresh lists.
    onSaved: () => Promise.all([places.reload(), clients.reload(), people.reload()]),
  }

  return (
    <PageLayout
      wide
      title={t('title')}
      subtitle={t('subtitle')}
      actions={<RegisterReportButtons reportId="projects" registers={() => import('./projectReports')} />}
    >
      <ErrorMessage>{action.error || places.failure}</ErrorMessage>
      {places.value && (
        <>
          <ProjectsCard {...shared} projects={places.value.projects} people={people.value ?? []} />
          <SitesCard {...shared} />
        </>
      )}
      {!places.value &&
        (places.failure ? (
          <NotLoaded onTryAgain={places.reload}>{t('loadError')}</NotLoaded>
        ) : (
          <LoadingState />
        ))}
      {!canManage && <Note>{t('manageHint')}</Note>}
    </PageLayout>
  )
}
