/*
 * Records one attendee with a signature, either a worker from the list or somebody whose name is
 * typed. The fields live in useFields and the drawing in the pad, which is read only when record
 * runs inside the shared action. After success both are emptied for the next person, unless
 * another worker was chosen in the meantime.
 */
import { useRef } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { fail } from '@/core/serviceResult'
import { SignaturePad, type SignaturePadHandle } from '@/core/SignaturePad'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { FormGrid } from '@/ui/FormGrid'
import { namesOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { TextField } from '@/ui/TextField'
import { useFields } from '@/ui/useFields'
import type { Acting } from '../acting'
import type { ToolboxTalk } from '../toolboxRecords'
import { withCode } from '../useWorkerOptions'
import type { Worker } from '../workerRecords'
import { workforceRepository } from '../workforceRepository'

interface AttendanceBySignatureProps extends Acting {
  talk: ToolboxTalk
  workers: Worker[]
}

/**
 * An empty workerId means somebody who is not on the list; only then do the fields for name and
 * employer show.
 */
const NOBODY = { workerId: '', attendeeName: '', employerName: '' }

/** Records whoever signs on the device, registered or not. */
export function AttendanceBySignature(props: AttendanceBySignatureProps) {
  const { talk, workers, action, onSaved, failed } = props
  const { t } = useTranslation(['workforce', 'hseRegisters'])
  const organizationId = useAuth().profile?.organizationId ?? ''
  const pad = useRef<SignaturePadHandle>(null)
  const { values, change, field } = useFields(NOBODY, 'signing-')
  const { workerId, attendeeName, employerName } = values
  // Attendees who are not registered add null to the set, which equals no worker's id.
  const present = new Set(talk.attendance.map((attendee) => attendee.workerId))
  // Whoever is recorded already leaves the choice, as soon as the talk comes back with the new
  // attendee.
  const absent = workers.filter(({ id }) => !present.has(id))

  async function record() {
    // Without a signature nothing is sent, and the action receives a failed result with its own
    // message.
    const signature = await pad.current!.toBlob()
    if (!signature) return fail(t('hseRegisters:signatureRequired'))
    // A chosen worker wins over typed text. The name fields are then hidden but keep their values,
    // so sending them too would mix two people.
    const who = workerId
      ? { workerId }
      : { attendeeName: attendeeName.trim(), employerName: employerName.trim() }
    return workforceRepository.addAttendance({ organizationId, talkId: talk.id, signature, ...who })
  }

  const handleRecord = () => {
    // The pad that was signed is remembered before the request, because choosing another worker
    // mounts a new pad through its key.
    const signed = pad.current
    return action.run<unknown>('signature', record, {
      failed,
      done: () => {
        // The next one may be signing already.
        if (pad.current === signed) {
          // Emptying the fields is not enough: for somebody not on the list the key is '' before
          // and after, so the same pad stays with its drawing.
          signed?.clear()
          change(NOBODY)
        }
        return onSaved()
      },
    })
  }

  return (
    <>
      <FormGrid columns={3}>
        <SelectField
          {...field('workerId')}
          label={t('toolbox.worker')}
          options={[{ value: '', label: t('toolbox.someoneElse') }, ...namesOf(absent.map(withCode))]}
        />
        {!workerId && (
          <>
            <TextField {...field('attendeeName')} label={t('toolbox.attendee')} required />
            <TextField {...field('employerName')} label={t('toolbox.employer')} />
          </>
        )}
      </FormGrid>
      <SignaturePad
        // One worker's signature is not another's.
        key={workerId}
        ref={pad}
        label={t('toolbox.signature')}
        clearLabel={t('hseRegisters:clearSignature')}
      />
      <ButtonRow>
        <Button
          disabled={!workerId && !attendeeName.trim()}
          loading={action.busy === 'signature'}
          onClick={handleRecord}
        >
          {t('toolbox.record')}
        </Button>
      </ButtonRow>
    </>
  )
}
