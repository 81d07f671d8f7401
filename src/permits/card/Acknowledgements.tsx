/*
 * Shows which workers have signed that they know the permit, and opens a panel for signing below
 * one worker at a time. The panel takes the drawing from the pad, has it stored and records the
 * acknowledgement with the path of the stored drawing. All changes go through page.act, under keys
 * that also tell each button when to show that it is busy. What a worker's line offers follows
 * from the permit's status, the reader's right to write and whether that worker has already
 * signed.
 */
import { Fragment, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { fail, OVERTAKEN } from '@/core/serviceResult'
import { SignaturePad, type SignaturePadHandle } from '@/core/SignaturePad'
import { useSensitiveOpener } from '@/organisation/useSensitiveOpener'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Card } from '@/ui/Card'
import { Fold } from '@/ui/Fold'
import { Line, Lines } from '@/ui/Lines'
import { Note } from '@/ui/Note'
import { showWhole } from '@/ui/showWhole'
import { StatusBadge } from '@/ui/StatusBadge'
import { isWorking, type PermitWorker } from '../permitRecords'
import { permitRepository } from '../permitRepository'
import { storeSignature } from '@/core/storeSignature'
import { Conditions } from '../steps/Conditions'
import styles from '../steps/StepForm.module.css'
import { useSeen } from '../steps/useSeen'
import { Dangers } from './Checks'
import type { PermitPart } from './PermitCard'

interface WorkerSignsProps extends PermitPart {
  worker: PermitWorker
  onClose: () => void
}

/** What a worker reads, and signs on somebody's device. */
function WorkerSigns({ permit, page, worker, onClose }: WorkerSignsProps) {
  const { t } = useTranslation(['permits', 'common', 'hseRegisters'])
  const pad = useRef<SignaturePadHandle>(null)
  const seen = useSeen({ permit, page })
  const { id, permitNumber, revision } = permit

  // The order matters: the drawing is read first, then stored, and only the path that
  // storeSignature passes on lets acknowledge record it for this worker.
  const handleSave = () =>
    page.act<unknown>(
      `ack-${worker.id}`,
      async () => {
        // The pad is mounted together with the button that leads here, so the ref is set by the
        // time somebody can save.
        const drawing = await pad.current!.toBlob()
        // An empty pad ends here as a failed result, before anything is stored or recorded.
        if (!drawing) return fail(t('hseRegisters:signatureRequired'))
        const sent = await storeSignature(page.me?.organizationId ?? '', 'PERMIT_ACK', id, drawing, (path) =>
          permitRepository.acknowledge({ id, seen }, worker.id, path),
        )
        // The permit has to be read again.
        if (sent.code === OVERTAKEN) onClose()
        // Handed back in any case, so that page.act gets the failure too. Failures other than
        // OVERTAKEN do not close the panel at this point.
        return sent
      },
      onClose,
    )

  // Conditions and dangers stand above the statement and the pad, so the worker comes to them
  // before signing. The statement names the revision that the signature is for.
  return (
    <Card>
      <div data-read>
        <div className={styles.ahead}>
          <Conditions permit={permit} />
          <Dangers permit={permit} />
        </div>
        <p>{t('ack.statement', { name: worker.fullName, number: permitNumber, revision })}</p>
      </div>
      <SignaturePad ref={pad} label={t('ack.workerSigns')} clearLabel={t('hseRegisters:clearSignature')} />
      <ButtonRow areApart>
        <Button loading={page.busy === `ack-${worker.id}`} onClick={handleSave}>
          {t('ack.save')}
        </Button>
        <Button variant="ghost" onClick={onClose}>
          {t('common:cancel')}
        </Button>
      </ButtonRow>
    </Card>
  )
}

/** Each worker reads the permit, or has it explained, and signs on somebody's device. */
export function Acknowledgements({ permit, page }: PermitPart) {
  const { t } = useTranslation('permits')
  // Holds the id of a single worker, so opening the panel for one closes it for another.
  const [signing, setSigning] = useState<string | null>(null)
  const { open, modal } = useSensitiveOpener(page.setError)
  const { id, status, workers, ackRequired, revision } = permit
  const isDraft = status === 'DRAFT'
  const done = workers.filter(({ acknowledgedAt }) => acknowledgedAt).length
  // Signing needs both the right to write and a permit that is past its approval: at work,
  // approved, ready or suspended. A draft or a permit under review does not qualify.
  const mayRecord =
    page.canWrite && (isWorking(status) || ['APPROVED', 'READY', 'SUSPENDED'].includes(status))
  // Hidden when signatures are not required and nobody has signed. A draft is the exception for
  // whoever may write, because the switch that requires signatures is in this fold. One signature
  // is enough to keep it visible after the requirement was turned off. The return has to stay
  // below the hooks, which must run on every render.
  if (!ackRequired && done === 0 && !(isDraft && page.canWrite)) return null

  // Asks first whether the worker has signed, so a signature stays visible in any status and is
  // not offered a second time.
  const stateOf = (worker: PermitWorker) => {
    if (worker.acknowledgedAt) {
      return (
        <>
          <StatusBadge status="VALID">
            {t('ack.done', {
              date: page.when(worker.acknowledgedAt),
              by: worker.acknowledgementRecordedBy ?? '',
            })}
          </StatusBadge>
          {worker.acknowledgementSignature && (
            <Button
              size="sm"
              variant="ghost"
              onClick={() => open('SIGNATURE', worker.acknowledgementSignature!)}
            >
              {t('ack.viewSignature')}
            </Button>
          )}
        </>
      )
    }
    if (mayRecord) {
      return (
        <Button size="sm" onClick={() => setSigning(worker.id)}>
          {t('ack.record')}
        </Button>
      )
    }
    // Reached when this reader cannot record a signature now. Before the approval the text says
    // that signing comes later. On an approved permit, somebody without the right to write reads
    // that it is pending.
    return t(['DRAFT', 'SUBMITTED', 'UNDER_REVIEW'].includes(status) ? 'ack.afterIssue' : 'ack.pending')
  }

  // Starts open only while there is something to do: with 3 of 5 signed, signatures required and
  // the right to record them. At 5/5 it starts folded, and so it does at 0/0, since 0 is not less
  // than 0.
  return (
    <Fold
      id={`ack-${id}`}
      title={t('ack.title', { revision })}
      summary={`${done}/${workers.length}`}
      startsOpen={mayRecord && ackRequired && done < workers.length}
    >
      {modal}
      <Note>{t(ackRequired ? 'ack.required' : 'ack.notRequired')}</Note>
      {isDraft && page.canWrite && (
        <ButtonRow>
          <Button
            size="sm"
            variant="ghost"
            loading={page.busy === `ackreq-${id}`}
            onClick={() => page.act(`ackreq-${id}`, () => permitRepository.setAckRequired(id, !ackRequired))}
          >
            {t(ackRequired ? 'ack.turnOff' : 'ack.turnOn')}
          </Button>
        </ButtonRow>
      )}
      {workers.length === 0 && <Note>{t('ack.noWorkers')}</Note>}
      <Lines>
        {workers.map((worker) => (
          <Fragment key={worker.id}>
            <Line end={stateOf(worker)}>
              <bdi>{worker.fullName}</bdi>
            </Line>
            {/* The next one's button then stands where this one has signed. */}
            {signing === worker.id && (
              <Line>
                <div ref={showWhole}>
                  <WorkerSigns permit={permit} page={page} worker={worker} onClose={() => setSigning(null)} />
                </div>
              </Line>
            )}
          </Fragment>
        ))}
      </Lines>
    </Fold>
  )
}
