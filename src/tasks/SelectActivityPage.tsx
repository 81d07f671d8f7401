import { ClipboardPlus } from 'lucide-react'
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { textIn } from '@/core/translations'
import { useLoaded } from '@/core/useLoaded'
import { LoadingState } from '@/ui/LoadingState'
import { PageLayout } from '@/ui/PageLayout'
import styles from './list/list.module.css'
import { SimilarWork } from './list/SimilarWork'
import { taskRepository, type SafetyActivity } from './taskRepository'

/** Where a new task begins: with the kind of work. */
export function SelectActivityPage() {
  const { t, i18n } = useTranslation(['tasks', 'common'])
  const { value, failure, loading } = useLoaded(
    () => taskRepository.listAvailableActivities(),
    [i18n.language],
  )
  const [chosen, setChosen] = useState<SafetyActivity | null>(null)
  const nameOf = ({ name, nameAr }: SafetyActivity) => textIn(i18n.language, name, nameAr)

  if (loading) {
    return (
      <PageLayout title={t('selectActivityTitle')}>
        <LoadingState />
      </PageLayout>
    )
  }
  return (
    <PageLayout title={t('selectActivityTitle')} subtitle={t('selectActivitySubtitle')}>
      <ErrorMessage>{failure && t('loadActivitiesError')}</ErrorMessage>
      {chosen ? (
        <SimilarWork
          activityKey={chosen.activityKey}
          activityName={nameOf(chosen)}
          onCancel={() => setChosen(null)}
        />
      ) : value?.length ? (
        <div className={styles.tiles}>
          {value.map((activity) => (
            <button
              key={activity.activityKey}
              type="button"
              className={styles.tile}
              onClick={() => setChosen(activity)}
            >
              <ClipboardPlus size={18} aria-hidden />
              {nameOf(activity)}
            </button>
          ))}
        </div>
      ) : (
        <p>{t('noActivitiesAvailable')}</p>
      )}
    </PageLayout>
  )
}
