/*
 * Shows one committee meeting as an entry that folds: closed, it gives the date, the start of the
 * minutes and the attendees; open, it adds the full texts and the attachments filed under the
 * meeting's id. It changes nothing in the meeting itself.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { formatShortDate } from '@/core/formatShortDate'
import { AttachmentsCard } from '@/organisation/endingCards'
import { DotLine } from '@/ui/DotLine'
import { Facts } from '@/ui/Facts'
import { RecordEntry } from '@/ui/RecordEntry'
import type { CommitteeMeeting } from '@/registers/fieldRecords'
import { typedText } from '@/core/typedText'

/**
 * Counted in characters and cut before typedText sees the text: minutes of 300 characters show
 * their first 120, and shorter ones show whole.
 */
const GLANCE = 120

export function MeetingEntry({ meeting }: { meeting: CommitteeMeeting }) {
  const { t, i18n } = useTranslation('hseRegisters')
  // Each entry keeps its own state, so several meetings can stand open at once.
  const [isOpen, setOpen] = useState(false)
  const { id, heldAt, attendees, agenda, minutes, decisions, nextMeetingAt } = meeting
  return (
    <RecordEntry
      isOpen={isOpen}
      onToggle={() => setOpen(!isOpen)}
      title={formatShortDate(heldAt, i18n.language)}
      about={typedText(minutes.slice(0, GLANCE))}
      details={<DotLine>{attendees}</DotLine>}
    >
      <Facts
        facts={[
          [t('committee.agenda'), typedText(agenda), true],
          [t('committee.minutes'), typedText(minutes), true],
          [t('committee.decisions'), typedText(decisions), true],
          [t('committee.nextMeetingAt'), nextMeetingAt && formatShortDate(nextMeetingAt, i18n.language)],
        ]}
      />
      <AttachmentsCard folds entity="COMMITTEE_MEETING" entityId={id} />
    </RecordEntry>
  )
}
