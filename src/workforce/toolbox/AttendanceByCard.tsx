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
  const lastRead = useRef('')
  const [typed, setTyped] = useState('')
  const [present, setPresent] = useState('')

  function handleCode(text: string) {
    setPresent('')
    const whose = matchCardCode(text, workers)
    if (!whose) return action.setError(t('toolbox.unknownCard'))
    void action.run(
      'card',
      () => workforceRepository.addAttendance({ organizationId, talkId: talk.id, ...whose }),
      {
        failed,
        done: ({ workerName }) => {
          setPresent(workerName)
          return onSaved()
        },
      },
    )
  }

  function handleCamera() {
    setFailed(false)
    setCamera(!isCameraOn)
  }

  // A card stays before the camera for longer than it takes to read it. The camera goes on for the next one.
  function handleRead(text: string) {
    if (text !== lastRead.current && !action.busy) {
      lastRead.current = text
      handleCode(text)
    }
    return false
  }

  function handleTyped(event: FormEvent) {
    event.preventDefault()
    setTyped('')
    handleCode(typed.trim())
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
