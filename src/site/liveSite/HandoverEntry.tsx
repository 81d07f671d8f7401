/*
 * Shows one handover as an entry that folds: day, shift and project in the title, the state and
 * the outgoing notes, and inside it what was live on the site at the time. While it is PREPARED, a
 * reader who may take it over gets a field for a note and a button. The press runs through the
 * action handed in by the owner, and onSaved follows once it is done; the new status then arrives
 * with the handover from outside.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { formatMoment } from '@/core/formatMoment'
import { formatShortDate } from '@/core/formatShortDate'
import { TranslatedText } from '@/core/TranslatedText'
import type { useAction } from '@/core/useAction'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { DotLine } from '@/ui/DotLine'
import { Note } from '@/ui/Note'
import { RecordEntry } from '@/ui/RecordEntry'
import { StatusBadge } from '@/ui/StatusBadge'
import { TextField } from '@/ui/TextField'
import { liveSiteService, type ShiftHandover } from './liveSiteService'
import { SnapshotView } from './SnapshotView'

interface HandoverEntryProps {
  handover: ShiftHandover
  /**
   * Undefined is shown as all projects.
   */
  projectName: string | undefined
  /** Whether the reader may take the shift over. */
  mayAcknowledge: boolean
  /**
   * Only adds the line about waiting for the incoming shift, and only while the handover is
   * PREPARED. It does not decide on the button; mayAcknowledge does.
   */
  isMine: boolean
  /**
   * Read on the first render alone. After that the reader's own folding counts, even if this
   * changes.
   */
  startsOpen: boolean
  /**
   * Comes from outside and tells by its key what is running, so the button here turns to loading
   * only when that key is this handover's id.
   */
  action: ReturnType<typeof useAction>
  onSaved: () => Promise<void>
}

/** What one shift left to the next, and who took it over. */
export function HandoverEntry(props: HandoverEntryProps) {
  const { handover, projectName, mayAcknowledge, isMine, startsOpen, action, onSaved } = props
  const { t, i18n } = useTranslation('hseRegisters')
  const [isOpen, setOpen] = useState(startsOpen)
  const [note, setNote] = useState('')
  const { id, status, outgoingNotes, acknowledgementNote, incomingName } = handover
  // Decides the badge, the waiting line and the form for taking over. With any other status the
  // entry is for reading only.
  const isWaiting = status === 'PREPARED'
  // One wording for both sides of the handover. The name is isolated in bdi, so that a name
  // written in the other direction does not disturb the label and the time around it. The incoming
  // side is left out until there is a name.
  const took = (part: 'outgoing' | 'incoming', name: string, at: string | null) => (
    <>
      {t(`logbook.${part}`)}: <bdi>{name}</bdi> <time>{formatMoment(at, i18n.language, 'short')}</time>
    </>
  )
  // Sends the note as it stands, which is an empty string if nothing was typed. The id serves as
  // the key of the action, matching the comparison at the button.
  const handleAcknowledge = () =>
    action.run(id, () => liveSiteService.acknowledgeHandover(id, note), {
      failed: t('saveError'),
      done: onSaved,
    })

  return (
    <RecordEntry
      isOpen={isOpen}
      onToggle={() => setOpen(!isOpen)}
      title={
        <DotLine>
          {formatShortDate(handover.shiftDate, i18n.language)}
          {t(`logbook.shifts.${handover.shift}`)}
          {projectName ?? t('logbook.allProjects')}
        </DotLine>
      }
      state={
        <StatusBadge status={isWaiting ? 'PENDING' : 'VALID'} isCall={isWaiting && mayAcknowledge}>
          {t(`logbook.st.${status}`)}
        </StatusBadge>
      }
      about={outgoingNotes && <TranslatedText text={outgoingNotes} />}
      details={
        <DotLine>
          {took('outgoing', handover.outgoingName, handover.preparedAt)}
          {incomingName && took('incoming', incomingName, handover.acknowledgedAt)}
        </DotLine>
      }
    >
      <SnapshotView snapshot={handover.snapshot} />
      {acknowledgementNote && (
        <Note>
          <TranslatedText text={acknowledgementNote} />
        </Note>
      )}
      {isWaiting && isMine && <Note>{t('logbook.awaitingIncoming')}</Note>}
      {isWaiting && mayAcknowledge && (
        <>
          <TextField
            name={`note-${id}`}
            label={t('logbook.ackNote')}
            value={note}
            onChange={({ target }) => setNote(target.value)}
          />
          <ButtonRow>
            <Button loading={action.busy === id} onClick={handleAcknowledge}>
              {t('logbook.acknowledge')}
            </Button>
          </ButtonRow>
        </>
      )}
    </RecordEntry>
  )
}
