/*
 * Shows the activities that a new task can be made for and, once one is chosen, similar work in
 * place of the tiles. The choice is held in local state: a tile sets it, and cancelling clears it,
 * which brings the tiles back.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { ReadersNotice } from '@/core/ReadersNotice'
import { useLoaded } from '@/core/useLoaded'
import { LoadingState } from '@/ui/LoadingState'
import { PageLayout } from '@/ui/PageLayout'
import { ActivityTiles } from './list/ActivityTiles'
import { SimilarWork } from './list/SimilarWork'
import { taskRepository, type SafetyActivity } from './taskRepository'

/** Where a new task begins: with the kind of work. */
export function SelectActivityPage() {
  const { t, i18n } = useTranslation(['tasks', 'common'])
  // The language is a dependency, so that switching it loads the list afresh.
  const { value, failure, loading } = useLoaded(
    () => taskRepository.listAvailableActivities(),
    [i18n.language],
  )
  // Has to stay above the early return, since React needs the same hooks on each render.
  const [chosen, setChosen] = useState<SafetyActivity | null>(null)

  if (loading) {
    return (
      <PageLayout title={t('selectActivityTitle')}>
        <LoadingState />
      </PageLayout>
    )
  }
  // After a failure there may be no value, so the tiles get an empty list below the error.
  return (
    <PageLayout title={t('selectActivityTitle')} subtitle={t('selectActivitySubtitle')}>
      <ErrorMessage>{failure && t('loadActivitiesError')}</ErrorMessage>
      <ReadersNotice />
      {chosen ? (
        <SimilarWork activity={chosen} onCancel={() => setChosen(null)} />
      ) : (
        <ActivityTiles activities={value ?? []} onChoose={setChosen} />
      )}
    </PageLayout>
  )
}
