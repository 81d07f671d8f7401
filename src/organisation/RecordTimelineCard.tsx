import { useEffect, useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { useLoaded } from '@/core/useLoaded'
import { Card } from '@/ui/Card'
import { governanceRepository, type LoggedType } from './governanceRepository'
import { RecordEventLine } from './governance/RecordEventLine'
import styles from './governance/timeline.module.css'

interface RecordTimelineCardProps {
  type: LoggedType
  id: string
  /** A change has the log read again. */
  reloadKey?: string | number | null
}

/** What became of a record: who did what, and when. Nothing is shown before anything has happened. */
export function RecordTimelineCard({ type, id, reloadKey }: RecordTimelineCardProps) {
  const { t } = useTranslation('governance')
  const { value: events, reload } = useLoaded(() => governanceRepository.listEvents(type, id), [type, id])
  const shownKey = useRef(reloadKey)
  useEffect(() => {
    if (shownKey.current === reloadKey) return
    shownKey.current = reloadKey
    void reload()
  }, [reloadKey, reload])

  if (!events?.length) return null
  return (
    <Card title={t('timeline.title')}>
      <ol className={styles.events}>
        {events.map((event, index) => (
          <RecordEventLine key={index} event={event} />
        ))}
      </ol>
    </Card>
  )
}
