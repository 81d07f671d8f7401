import { FileCheck } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { Navigate, useNavigate } from 'react-router'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { Card } from '@/ui/Card'
import { LoadingState } from '@/ui/LoadingState'
import { newTaskPath, type SafetyActivityKey } from '../activities'
import { taskRepository } from '../taskRepository'
import styles from './list.module.css'

interface SimilarWorkProps {
  activityKey: SafetyActivityKey
  activityName: string
  onCancel: () => void
}

/** Offers approved work of the same kind for review, and goes straight on to the form when there is none. */
export function SimilarWork({ activityKey, activityName, onCancel }: SimilarWorkProps) {
  const { t } = useTranslation(['tasks', 'common'])
  const navigate = useNavigate()
  const { value, loading } = useLoaded(
    () => taskRepository.findSimilarApprovedTasks(activityKey),
    [activityKey],
  )
  const form = newTaskPath(activityKey)
  if (!loading && !value?.length) return <Navigate to={form} />

  return (
    <Card title={t('similarWorkTitle', { activity: activityName })}>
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
