/*
 * Tells how somebody who works alone is, and lets them call for help or report that they are well.
 * Both buttons send the same typed note, but by different ways: a call for help goes through
 * callsForHelp, whose waiting list is watched here, and a check-in goes through page.act. The
 * check-ins are read apart from the permit, so the buttons do not wait for them.
 */
import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { typedText } from '@/core/typedText'
import { useLoaded } from '@/core/useLoaded'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { DotLine } from '@/ui/DotLine'
import { Line, Lines } from '@/ui/Lines'
import { Notice } from '@/ui/Notice'
import { StatusBadge } from '@/ui/StatusBadge'
import { TextField } from '@/ui/TextField'
import { permitExtrasService } from '../permitExtrasService'
import { awaitsHandback, isWorking } from '../permitRecords'
import { callsForHelp } from '../urgentCalls'
import type { PermitPart } from './PermitCard'

const LATEST = 5

/** How often somebody has to be heard of where the permit does not say it. */
const STRICT_MINUTES = 30

/** How somebody who works alone is. The buttons need no answer from the backend to be there. */
export function LoneWorker({ permit, page }: PermitPart) {
  const { t } = useTranslation(['permits', 'shell'])
  const { id, details, status } = permit
  const [note, setNote] = useState('')
  const extras = useLoaded(() => permitExtrasService.read(id), [id])
  // Zero is treated like a missing interval: the line says that there is none and, while the work
  // goes on, names 30 minutes. With 15 on the permit it names 15 and nothing else.
  const minutes = details.checkInIntervalMinutes
  // Handed to page.act along with the check-in. Emptying the note keeps the same words from going
  // out again with the next call.
  const reloadWithoutNote = () => {
    setNote('')
    return extras.reload()
  }
  /** They may still be there when their work is stopped, or its time is over. */
  const isThere = isWorking(status) || status === 'SUSPENDED' || awaitsHandback(permit)
  // The first entry is taken for the latest, so this and the cut to five both rely on the
  // check-ins coming newest first. Before they are read this is undefined, and the notice has just
  // its title.
  const [latest] = extras.value?.checkins ?? []
  // Calls for other permits may be waiting too, and must not lock this one's button.
  const calls = callsForHelp.useCalls().waiting.filter(({ content }) => content.permitId === id)
  const isCalling = calls.length > 0
  const { reload } = extras
  // The effect below depends on the two functions and not on the objects that hold them, which
  // would run it again whenever they were built anew. While a call waits it only returns a
  // cleanup; React runs that when isCalling turns false, and both reloads happen then. They also
  // happen if the component is removed while a call still waits.
  const reloadPermit = page.reload
  // A call that has arrived stands in the list, whoever made it and when.
  useEffect(
    () => (isCalling ? () => void Promise.all([reload(), reloadPermit()]) : undefined),
    [isCalling, reload, reloadPermit],
  )
  // After a call for help the note is emptied only if the call resolves to something truthy;
  // otherwise the words stay in the field for another try.
  return (
    <>
      {permit.dangerAlone === 'MISSED' && <Notice tone="danger" title={t('extras.missed')} />}
      {permit.dangerAlone === 'HELP' && (
        <Notice tone="danger" title={t('extras.checkin.HELP')}>
          {latest && (
            <DotLine>
              {page.when(latest.at)}
              {latest.by}
              {typedText(latest.note)}
            </DotLine>
          )}
        </Notice>
      )}
      {(isThere || permit.dangerAlone) && page.canWrite && (
        <>
          {isCalling && <Notice tone="danger" title={t('shell:offline.helpWaits')} />}
          <ButtonRow areApart>
            <Button
              variant="danger"
              // Once a try has stayed without an answer, they may have more to say.
              loading={calls.some(({ isLate }) => !isLate)}
              onClick={async () => (await callsForHelp.call({ permitId: id, note })) && setNote('')}
            >
              {t('extras.help')}
            </Button>
            <Button
              loading={page.busy === `ok-${id}`}
              onClick={() =>
                page.act(`ok-${id}`, () => permitExtrasService.checkIn(id, note), reloadWithoutNote)
              }
            >
              {t('extras.checkOk')}
            </Button>
          </ButtonRow>
          <TextField
            name={`checkin-${id}`}
            label={t('extras.note')}
            value={note}
            onChange={({ target }) => setNote(target.value)}
          />
        </>
      )}
      <div>
        <strong>{t('extras.checkins')}</strong>{' '}
        <DotLine>
          {!minutes && t('extras.noInterval')}
          {(minutes || isWorking(status)) && t('extras.every', { minutes: minutes || STRICT_MINUTES })}
        </DotLine>
      </div>
      <Lines>
        {(extras.value?.checkins ?? []).slice(0, LATEST).map((checkin) => (
          <Line
            key={checkin.at}
            end={
              <StatusBadge status={checkin.status === 'HELP' ? 'REJECTED' : 'VALID'}>
                {t(`extras.checkin.${checkin.status}`)}
              </StatusBadge>
            }
          >
            <DotLine>
              {page.when(checkin.at)}
              <bdi>{checkin.by}</bdi>
              {typedText(checkin.note)}
            </DotLine>
          </Line>
        ))}
      </Lines>
    </>
  )
}
