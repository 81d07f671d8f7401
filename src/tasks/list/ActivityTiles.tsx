/*
 * Shows one button for each activity, labelled in the reader's language, and hands the chosen
 * activity whole to `onChoose`, which decides what follows.
 */
import { ClipboardPlus } from 'lucide-react'
import { useTranslation } from 'react-i18next'
import { textIn } from '@/core/translations'
import type { SafetyActivity } from '../taskRepository'
import styles from './ActivityTiles.module.css'

interface ActivityTilesProps {
  activities: SafetyActivity[]
  onChoose: (activity: SafetyActivity) => void
}

export function ActivityTiles({ activities, onChoose }: ActivityTilesProps) {
  const { t, i18n } = useTranslation('tasks')
  // An empty list reads as a final answer, so a caller that is still loading should not pass one.
  if (!activities.length) return <p>{t('noActivitiesAvailable')}</p>
  return (
    <div className={styles.tiles}>
      {activities.map((activity) => (
        <button
          key={activity.activityKey}
          type="button"
          className={styles.tile}
          onClick={() => onChoose(activity)}
        >
          <ClipboardPlus size={18} aria-hidden />
          {textIn(i18n.language, activity.name, activity.nameAr)}
        </button>
      ))}
    </div>
  )
}
