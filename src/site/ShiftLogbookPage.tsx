/*
 * Shows the site as it is now, a form to hand it over, and the handovers recorded before. Three
 * readings feed it: the newest handovers, the present site, and the handovers of a chosen day.
 * Only the present site is handed to useInSight. A saved form reads the newest list again, while a
 * change to an entry reads that list and the chosen day, since the entry may stand in both.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { ErrorMessage } from '@/core/ErrorMessage'
import { canWriteRecords } from '@/core/roles'
import { ok } from '@/core/serviceResult'
import { useAction } from '@/core/useAction'
import { useLoaded } from '@/core/useLoaded'
import { useInSight } from '@/core/useSeenAgain'
import { useOrgLists } from '@/organisation/useOrgLists'
import { Card } from '@/ui/Card'
import { EmptyState } from '@/ui/EmptyState'
import { LoadingState } from '@/ui/LoadingState'
import { Note } from '@/ui/Note'
import { PageLayout } from '@/ui/PageLayout'
import { RecordList } from '@/ui/RecordList'
import { TextField } from '@/ui/TextField'
import { HandoverEntry } from './liveSite/HandoverEntry'
import { HandoverForm } from './liveSite/HandoverForm'
import { liveSiteService, MOST_HANDOVERS } from './liveSite/liveSiteService'
import { SnapshotView } from './liveSite/SnapshotView'

/** Where one shift tells the next what it leaves behind. */
export function ShiftLogbookPage() {
  const { t } = useTranslation('hseRegisters')
  const { profile } = useAuth()
  // Needed for the form and for acknowledging. Whoever handed over cannot acknowledge it too: an
  // entry with their own id as the outgoing user does not offer it.
  const canWrite = canWriteRecords(profile?.roleKey)
  const { value: logbook, failure, hasAnswered, reload } = useLoaded(() => liveSiteService.readLogbook())
  // Each handover holds the whole site, and never changes.
  const live = useLoaded(() => liveSiteService.readSiteNow())
  useInSight(live.refresh)
  // An empty text means that no day is chosen. Whether the field is shown depends on the newest
  // list and not on the chosen one, so it stays when the chosen day has a single handover.
  const [day, setDay] = useState('')
  // Answers null without asking the backend while no day is chosen. The day is a dependency, so a
  // new choice is read at once.
  const chosen = useLoaded(async () => (day ? liveSiteService.readLogbook(day) : ok(null)), [day])
  // Undefined means not read, an empty list means read and nothing found; only the second shows
  // the message for an empty logbook.
  const entries = (day ? chosen.value : logbook)?.entries
  const { projects } = useOrgLists()
  // Shared by the form and the entries, so an error from either appears at the top, ahead of a
  // failed reading.
  const action = useAction()

  return (
    <PageLayout wide title={t('logbook.title')} subtitle={t('logbook.subtitle')}>
      <ErrorMessage>{action.error || failure || chosen.failure || live.failure}</ErrorMessage>
      <Note>{t('logbook.basis')}</Note>
      <Card title={t('logbook.liveNow')}>
        {!live.hasAnswered && <LoadingState size="sm" />}
        <SnapshotView snapshot={live.value ?? undefined} />
      </Card>
      {canWrite && hasAnswered && <HandoverForm projects={projects} action={action} onSaved={reload} />}
      {logbook && logbook.entries.length >= MOST_HANDOVERS && (
        <TextField
          name="logbook-day"
          type="date"
          label={t('logbook.date')}
          value={day}
          onChange={({ target }) => setDay(target.value)}
        />
      )}
      {day && !chosen.hasAnswered && <LoadingState size="sm" />}
      {entries?.length === 0 && <EmptyState message={t('logbook.empty')} />}
      {entries && entries.length > 0 && (
        <RecordList>
          {entries.map((handover, place) => (
            <HandoverEntry
              key={handover.id}
              handover={handover}
              projectName={projects.find(({ id }) => id === handover.projectId)?.name}
              isMine={handover.outgoingUserId === profile?.id}
              mayAcknowledge={canWrite && handover.outgoingUserId !== profile?.id}
              startsOpen={place === 0}
              action={action}
              onSaved={async () => void (await Promise.all([reload(), chosen.reload()]))}
            />
          ))}
        </RecordList>
      )}
    </PageLayout>
  )
}
