/*
 * Shows either the recorded notification or a form to record it, depending on authorityNotifiedAt.
 * What is typed is kept under the incident's id and goes through action.run to the repository. A
 * late time or a blank reference does not disable the button but is handed to it as something to
 * ask about first.
 */
import { useTranslation } from 'react-i18next'
import { now } from '@/core/clock'
import { formatMoment } from '@/core/formatMoment'
import { toDateTimeLocalValue, toMoment } from '@/core/localMoment'
import { useTyped } from '@/core/useTyped'
import { AskingButton } from '@/ui/AskingButton'
import { ButtonRow } from '@/ui/ButtonRow'
import { FormGrid } from '@/ui/FormGrid'
import { Note } from '@/ui/Note'
import { Notice } from '@/ui/Notice'
import { TextField } from '@/ui/TextField'
import { hseRepository } from '../hseRepository'
import { notificationDeadline } from '../incidentRecords'
import type { IncidentPart } from './incidentPart'
import styles from './incidents.module.css'

/** That the authority was told of a serious incident, or the form to say so, once. */
export function AuthorityNotification(props: IncidentPart & { mayRecord: boolean }) {
  const { incident, action, onChanged, mayRecord } = props
  const { id, occurredAt, authorityNotifiedAt, authorityReference } = incident
  const { t, i18n } = useTranslation('hsePages')
  const [typed, change] = useTyped<{ at?: string; reference?: string }>(`authority notification ${id}`)
  // Until a time is typed, the present is filled in. A field that was emptied holds '', which ??
  // lets through, so the button is disabled instead of the present being put back.
  const at = typed?.at ?? toDateTimeLocalValue(new Date(now()))
  // Takes the recorded text as well as the deadline in milliseconds. toISOString throws on an
  // invalid date, so neither may be unreadable.
  const moment = (time: string | number) => formatMoment(new Date(time).toISOString(), i18n.language, 'short')

  if (authorityNotifiedAt)
    return (
      <section className={styles.part}>
        <strong>{t('art260.title')}</strong>
        <Note>
          {t('art260.recorded', { at: moment(authorityNotifiedAt), ref: authorityReference || '—' })}
        </Note>
      </section>
    )

  // Once recorded, neither can be changed.
  const asks = [
    Date.parse(at) > notificationDeadline(occurredAt) && t('art260.isLate'),
    !typed?.reference?.trim() && t('art260.noReference'),
  ]
  // The ! after toMoment leans on the button being disabled while no time is entered. The key has
  // to stay the same as the one compared with action.busy below, or the button shows no loading.
  const handleSave = () =>
    action.run(
      `notify ${id}`,
      () => hseRepository.recordAuthorityNotification(id, toMoment(at)!, typed?.reference ?? ''),
      {
        failed: t('saveError'),
        // The draft is dropped here and not right after the call, so that it is still there until
        // the save is done.
        done: () => {
          change(() => null)
          return onChanged()
        },
      },
    )

  return (
    <Notice tone="danger" title={t('art260.title')}>
      <p>{t('art260.hint', { due: moment(notificationDeadline(occurredAt)) })}</p>
      {mayRecord && (
        <>
          <FormGrid columns={2}>
            <TextField
              name={`notified-at-${id}`}
              type="datetime-local"
              label={t('art260.at')}
              value={at}
              onChange={({ target }) => change((before) => ({ ...before, at: target.value }))}
            />
            <TextField
              name={`notified-reference-${id}`}
              label={t('art260.reference')}
              value={typed?.reference ?? ''}
              onChange={({ target }) => change((before) => ({ ...before, reference: target.value }))}
            />
          </FormGrid>
          <ButtonRow>
            <AskingButton
              sends
              asks={asks.filter(Boolean).join(' · ')}
              disabled={!at}
              loading={action.busy === `notify ${id}`}
              onClick={handleSave}
            >
              {t('art260.save')}
            </AskingButton>
          </ButtonRow>
        </>
      )}
    </Notice>
  )
}
