/*
 * Shows one talk's notes, attendance, files and timeline, and the tools for recording attendees
 * while it is open. The chosen way decides which one of three forms is mounted, so what the other
 * two hold themselves is lost on a switch. All of them share one action and onSaved with the table
 * and the close button, and changes come back through the talk prop.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { TranslatedText } from '@/core/TranslatedText'
import { AttachmentsCard, RecordTimelineCard } from '@/organisation/endingCards'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Choice } from '@/ui/Choice'
import { Fold } from '@/ui/Fold'
import type { Acting } from '../acting'
import type { ToolboxTalk } from '../toolboxRecords'
import type { Worker } from '../workerRecords'
import { workforceRepository } from '../workforceRepository'
import { AttendanceByCard } from './AttendanceByCard'
import { AttendanceByNames } from './AttendanceByNames'
import { AttendanceBySignature } from './AttendanceBySignature'
import { AttendanceTable } from './AttendanceTable'

export interface TalkDetailsProps extends Acting {
  talk: ToolboxTalk
  /** Who may be there. */
  workers: Worker[]
  /**
   * Not enough alone: the talk must be open as well before anything about attendance can be
   * changed.
   */
  canWrite: boolean
  /** Attendees that somebody is typing. */
  typedNames: string
  /**
   * Typed names are held by the parent, so they survive both a change of way and the closing of
   * these details.
   */
  onTypeNames: (text: string) => void
}

/**
 * The values equal the methods stored with an attendee, so the choice and the table use the same
 * translation keys. Their order here is the order of the options.
 */
const WAYS = ['QR', 'SIGNATURE', 'NAME'] as const

/** A talk with those who hear it. While it is open, they are recorded by card, signature or name. */
export function TalkDetails({
  talk,
  workers,
  canWrite,
  typedNames,
  onTypeNames,
  ...acting
}: TalkDetailsProps) {
  const { t } = useTranslation('workforce')
  // The three are picked out for closing the talk, while acting stays whole to be spread into the
  // children.
  const { action, onSaved, failed } = acting
  const [way, setWay] = useState<(typeof WAYS)[number]>('QR')
  // One flag governs the recording forms, the removal of names and the close button, so all of
  // them vanish together when the talk is closed.
  const isTaking = canWrite && talk.status === 'OPEN'
  // The button stays disabled while nobody is recorded, so an empty talk cannot be closed from
  // here. The status is not changed locally; it arrives with the talk that onSaved brings.
  const handleClose = () =>
    action.run('close', () => workforceRepository.closeTalk(talk.id), { failed, done: onSaved })

  // The attendance starts folded while names are taken, which leaves room for the forms, and open
  // otherwise. The timeline's reloadKey is the whole talk as JSON, so it changes with every new
  // attendee or status and not with a mere render.
  return (
    <>
      <TranslatedText as="p" text={talk.notes} />
      <Fold title={t('toolbox.attendance')} summary={talk.attendance.length} startsOpen={!isTaking}>
        <AttendanceTable {...acting} talk={talk} isTaking={isTaking} />
      </Fold>
      {isTaking && (
        <>
          <Choice
            label={t('toolbox.recordedBy')}
            options={WAYS.map((value) => ({ value, label: t(`toolbox.methods.${value}`), tone: 'neutral' }))}
            value={way}
            onChange={setWay}
          />
          {way === 'QR' && <AttendanceByCard {...acting} talk={talk} workers={workers} />}
          {way === 'SIGNATURE' && <AttendanceBySignature {...acting} talk={talk} workers={workers} />}
          {way === 'NAME' && (
            <AttendanceByNames {...acting} talk={talk} names={typedNames} onType={onTypeNames} />
          )}
        </>
      )}
      <AttachmentsCard
        folds
        entity="TOOLBOX_TALK"
        entityId={talk.id}
        title={t('toolbox.files')}
        prefix={talk.topic}
      />
      {isTaking && (
        <ButtonRow>
          <Button
            variant="ghost"
            disabled={talk.attendance.length === 0}
            loading={action.busy === 'close'}
            onClick={handleClose}
          >
            {t('toolbox.close')}
          </Button>
        </ButtonRow>
      )}
      <RecordTimelineCard type="TOOLBOX_TALK" id={talk.id} reloadKey={JSON.stringify(talk)} />
    </>
  )
}
