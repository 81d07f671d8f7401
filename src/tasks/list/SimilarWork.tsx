/*
 * Stands between choosing an activity and filling its form. It looks up approved tasks of the same
 * activity and lists them with their counts, and from there the reader opens one, starts a new
 * task or cancels. Opening and starting navigate from here, while cancelling is left to the parent
 * through `onCancel`. When the lookup ends with nothing to list, the reader is sent on to the form
 * without a click.
 */
import { FileCheck } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Navigate, useNavigate } from 'react-router'
import { textIn } from '@/core/translations'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { LoadingState } from '@/ui/LoadingState'
import { newTaskPath } from '@/work/activities'
import { taskRepository, type SafetyActivity } from '../taskRepository'
import styles from './SimilarWork.module.css'

interface SimilarWorkProps {
  activity: SafetyActivity
  onCancel: () => void
}

/** Offers approved work of the same kind for review, and goes straight on to the form when there is none. */
export function SimilarWork({ activity, onCancel }: SimilarWorkProps) {
  const { t, i18n } = useTranslation(['tasks', 'common'])
  const { activityKey, name, nameAr } = activity
  const navigate = useNavigate()
  // The key is the dependency, so choosing another activity looks up its own similar work.
  const { value, loading } = useLoaded(
    () => taskRepository.findSimilarApprovedTasks(activityKey),
    [activityKey],
  )
  const form = newTaskPath(activityKey)
  // Loading has to be ruled out first: until the lookup ends there is no value either, and the
  // reader would be sent on before any work could be shown. A lookup that ends without a value
  // leads to the form just like an empty list. Past this line, not loading means at least one
  // entry, which is what `value!` below relies on.
  if (!loading && !value?.length) return <Navigate to={form} />

  return (
    <Card title={t('similarWorkTitle', { activity: textIn(i18n.language, name, nameAr) })}>
      {loading ? (
        <LoadingState />
      ) : (
        <>
          <p className={styles.hint}>{t('similarWorkHint')}</p>
          <ul className={styles.similar}>
            {value!.map(({ taskId, title, hazardCount, controlCount, calculationCount }) => (
              <li key={taskId}>
                <FileCheck size={18} aria-hidden />
                <div className={styles.work}>
                  <bdi>{title}</bdi>
                  <div className={styles.counts}>
                    {t('similarWorkCounts', {
                      hazards: hazardCount,
                      controls: controlCount,
                      calculations: calculationCount,
                    })}
                  </div>
                </div>
                <Button variant="ghost" size="sm" onClick={() => navigate(`/tasks/${taskId}`)}>
                  {t('similarWorkOpenAction')}
                </Button>
              </li>
            ))}
          </ul>
          <div className={styles.actions}>
            <Button onClick={() => navigate(form)}>{t('similarWorkStartNewAction')}</Button>
            <Button variant="ghost" onClick={onCancel}>
              {t('common:cancel')}
            </Button>
          </div>
        </>
      )}
    </Card>
  )
}
