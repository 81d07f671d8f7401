/*
 * Lists the processing activities of the privacy snapshot, lets one at a time be edited or added,
 * and prints a privacy notice from the whole snapshot. The card itself keeps only which activity
 * is open and the last printing error. Saving is left to ActivityEditor, which receives the page's
 * remaining props unchanged.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { textIn } from '@/core/translations'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { DotLine } from '@/ui/DotLine'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import type { PrivacySnapshot, ProcessingActivity } from '../privacyService'
import { ActivityEditor } from './ActivityEditor'
import { destinationLabel, type Named, type PrivacyPage } from './privacyPage'

interface ActivitiesCardProps extends PrivacyPage {
  snapshot: PrivacySnapshot
  people: Named[]
}

/**
 * A destination that contains a colon is shown through destinationLabel, any other as it was
 * written, and neither appears unless the activity is marked as crossing borders.
 */
export function ActivitiesCard({ snapshot, people, ...page }: ActivitiesCardProps) {
  const { t, i18n } = useTranslation(['privacy', 'common'])
  // Has three states: null while no editor is open, an empty object for a new activity, and the
  // activity itself when an existing one is edited.
  const [edited, setEdited] = useState<Partial<ProcessingActivity> | null>(null)
  const [error, setError] = useState('')

  // Clears the previous error first, so that an old message does not remain during a new attempt.
  // The snapshot and the people go in as the card holds them.
  async function print() {
    setError('')
    // Imported only on demand, so the code for printing is not loaded until somebody asks for a
    // notice.
    const { printPrivacyNotice } = await import('./printPrivacyNotice')
    const { success, message } = await printPrivacyNotice(snapshot, people)
    // An unsuccessful print is reported in the result, so it has to be read here to reach the
    // error line of the card.
    if (!success) setError(message)
  }

  // The editor is keyed by the activity's id: choosing another activity while one is open mounts a
  // fresh editor instead of keeping the former one's state. The button for a new activity is
  // hidden while an editor is open.
  return (
    <Card
      title={t('activities.title')}
      summary={
        <Button
          size="sm"
          variant="ghost"
          disabled={snapshot.activities.length === 0}
          onClick={() => void print()}
        >
          {t('activities.print')}
        </Button>
      }
    >
      <ErrorMessage>{error}</ErrorMessage>
      {snapshot.activities.length === 0 && <Note>{t('activities.none')}</Note>}
      <Lines>
        {snapshot.activities.map((activity) => (
          <Line
            key={activity.id}
            end={
              <Button size="xs" variant="ghost" onClick={() => setEdited(activity)}>
                {t('common:edit')}
              </Button>
            }
          >
            <DotLine>
              <bdi>{textIn(i18n.language, activity.name_en, activity.name_ar)}</bdi>
              {activity.lawful_basis}
              {`${t('activities.field.retention')}: ${activity.retention}`}
              {activity.cross_border &&
                `${t('activities.field.crossBorder')}: ${
                  activity.destination?.includes(':')
                    ? destinationLabel(activity.destination)
                    : activity.destination
                }`}
            </DotLine>
          </Line>
        ))}
      </Lines>
      {edited ? (
        <ActivityEditor key={edited.id} activity={edited} {...page} onClose={() => setEdited(null)} />
      ) : (
        <ButtonRow>
          <Button variant="ghost" onClick={() => setEdited({})}>
            {t('activities.new')}
          </Button>
        </ButtonRow>
      )}
    </Card>
  )
}
