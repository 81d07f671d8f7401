/*
 * Records attendance from a card that a camera reads or from a number that somebody types. Both
 * ways end in record, which finds out whose card it is and sends it through the shared action. The
 * camera reports the same card over and over, so handleRead keeps the last one in a ref and sends
 * it again only when it was not recorded and has been out of sight. Typed text needs no such hold,
 * but returns to its field after a failure.
 */
import { Camera } from 'lucide-react'
import { type FormEvent, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { QrCamera } from '@/core/QrCamera'
import { hasCamera } from '@/core/readQrCodes'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Note } from '@/ui/Note'
import { Notice } from '@/ui/Notice'
import { TextField } from '@/ui/TextField'
import type { Acting } from '../acting'
import type { ToolboxTalk } from '../toolboxRecords'
import type { Worker } from '../workerRecords'
import { workforceRepository } from '../workforceRepository'
import { matchCardCode } from './matchCardCode'

/** Out of the camera's sight for so long, a card has been taken away. */
const AWAY_MS = 1500

interface AttendanceByCardProps extends Acting {
  talk: ToolboxTalk
  workers: Worker[]
}

/** Records whoever shows their card. */
export function AttendanceByCard({ talk, workers, action, onSaved, failed }: AttendanceByCardProps) {
  const { t } = useTranslation('workforce')
  const organizationId = useAuth().profile?.organizationId ?? ''
  const [isCameraOn, setCamera] = useState(false)
  const [hasFailed, setFailed] = useState(false)
  // A ref and not state, because the next read may come before a render and must see the latest
  // hold. The time is in milliseconds, as Date.now gives it.
  const held = useRef({ card: '', until: 0 })
  const [typed, setTyped] = useState('')
  const [present, setPresent] = useState('')

  async function record(text: string) {
    // The last name goes first, so that it does not stand beside the error of the next card.
    setPresent('')
    // The match holds either a qrToken or a workerId and is spread into the request as it is.
    // Without a match nothing is sent, and the false result lets both callers treat the card as
    // not recorded.
    const whose = matchCardCode(text, workers)
    if (whose) {
      return action.run(
        'card',
        () => workforceRepository.addAttendance({ organizationId, talkId: talk.id, ...whose }),
        {
          failed,
          done: ({ workerName }) => {
            // The name comes from the answer, since a card's token alone does not tell it here.
            setPresent(workerName)
            return onSaved()
          },
        },
      )
    }
    action.setError(t('toolbox.unknownCard'))
    return false
  }

  function handleCamera() {
    setFailed(false)
    setCamera(!isCameraOn)
  }

  // A card stays before the camera for longer than it takes to read it. Whoever was not recorded takes theirs away and shows it
  // again. The camera goes on for the next one.
  function handleRead(card: string) {
    const last = held.current
    // Each read within the hold prolongs it: a card read at 10 000 is held until 11 500, and a
    // read at 11 000 moves that to 12 500. Math.max keeps the Infinity of a recorded card, which
    // would otherwise shrink back to 1500 ms.
    if (card === last.card && Date.now() < last.until) last.until = Math.max(last.until, Date.now() + AWAY_MS)
    else if (!action.busy) {
      // Each accepted read gets its own object, so a late answer marks the card it belongs to even
      // if another is held by then. Only the last card is remembered: once another was read, an
      // earlier one is sent again.
      const shown = { card, until: Date.now() + AWAY_MS }
      held.current = shown
      void record(card).then((isRecorded) => isRecorded && (shown.until = Infinity))
    }
    return false
  }

  async function handleTyped(event: FormEvent) {
    event.preventDefault()
    // The field is emptied before the request, so the next number can be typed while this one is
    // on its way.
    setTyped('')
    // The next number may stand there already.
    if (!(await record(typed.trim()))) setTyped((next) => next || typed)
  }

  return (
    <>
      {hasCamera() ? (
        <ButtonRow>
          <Button onClick={handleCamera}>
            <Camera size={18} aria-hidden />
            {t(isCameraOn ? 'toolbox.stopCamera' : 'toolbox.openCamera')}
          </Button>
        </ButtonRow>
      ) : (
        <Note>{t('toolbox.noCamera')}</Note>
      )}
      {hasFailed && <Notice tone="warning">{t('toolbox.cameraError')}</Notice>}
      {present && (
        <div role="status">
          <Notice tone="success">{t('toolbox.present', { name: present })}</Notice>
        </div>
      )}
      {isCameraOn && (
        <QrCamera
          onRead={handleRead}
          onFailure={() => {
            // Taking the camera off the page brings back the button that opens it, and the next
            // press clears the warning.
            setCamera(false)
            setFailed(true)
          }}
        />
      )}
      <form noValidate onSubmit={handleTyped}>
        <TextField
          name={`card-${talk.id}`}
          label={t('toolbox.cardText')}
          value={typed}
          onChange={({ target }) => setTyped(target.value)}
        />
        <Button type="submit" variant="ghost" disabled={!typed.trim()} loading={action.busy === 'card'}>
          {t('toolbox.add')}
        </Button>
      </form>
    </>
  )
}
