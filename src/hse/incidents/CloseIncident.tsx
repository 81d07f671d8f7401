/*
 * Takes a closure note and sets the incident to CLOSED through the repository. A blank note or an
 * unsaved investigation disables the button; an unknown root cause, a notification still due and
 * lost days that hardly fit the class are only pointed out above it.
 */
import { useTranslation } from 'react-i18next'
import { RefusalAhead } from '@/core/RefusalAhead'
import { useTyped } from '@/core/useTyped'
import { Button } from '@/ui/Button'
import { Emphasis } from '@/ui/Emphasis'
import { TextField } from '@/ui/TextField'
import { hseRepository } from '../hseRepository'
import { GRAVE_CLASSES, isAwaitingNotification, isRcaRequired } from '../incidentRecords'
import type { IncidentPart } from './incidentPart'
import styles from './incidents.module.css'

interface CloseIncidentProps extends IncidentPart {
  /** Of the investigation, which nobody can save once the incident is closed. */
  isUnsaved: boolean
}

/** The last step: what came of it, for those who read it later. */
export function CloseIncident({ incident, action, onChanged, isUnsaved }: CloseIncidentProps) {
  // An investigation that is null and one that is missing look alike here: either way the root
  // cause counts as unknown and the hint shows where one is required.
  const { id, investigation } = incident
  const { t } = useTranslation('hsePages')
  const [note, change] = useTyped<string>(`incident closure ${id}`)
  const handleClose = () =>
    action.run(`close ${id}`, () => hseRepository.setStatus(id, 'CLOSED', { note }), {
      failed: t('saveError'),
      // Returning what onChanged gives lets action.run wait for it.
      done: () => {
        change(() => null)
        return onChanged()
      },
    })
  // For LOST_TIME, null days bring a warning but an entered 0 does not. MEDICAL_TREATMENT with 9
  // days is told that it counts as no lost time; OCCUPATIONAL_ILLNESS with 9 is in GRAVE_CLASSES
  // and is not. Number(null) is 0, so missing days never bring the second warning.
  return (
    <section className={styles.part}>
      <TextField
        name={`closure-${id}`}
        label={t('people.closureNote')}
        required
        value={note ?? ''}
        onChange={({ target }) => change(() => target.value)}
      />
      {isAwaitingNotification(incident) && (
        <RefusalAhead>
          RECORD THE NOTIFICATION TO THE AUTHORITY (ART. 260) BEFORE CLOSING THIS SERIOUS INCIDENT
        </RefusalAhead>
      )}
      {isRcaRequired(incident) && !investigation?.rootCause && (
        <Emphasis tone="warning">{t('rca.closeHint')}</Emphasis>
      )}
      {incident.classification === 'LOST_TIME' && incident.lostDays === null && (
        <Emphasis tone="warning">{t('rca.noLostDays')}</Emphasis>
      )}
      {Number(incident.lostDays) > 0 && !GRAVE_CLASSES.includes(incident.classification) && (
        <Emphasis tone="warning">{t('rca.noLostTime')}</Emphasis>
      )}
      {isUnsaved && <Emphasis tone="warning">{t('rca.saveFirst')}</Emphasis>}
      <div>
        <Button
          variant="ghost"
          disabled={!note?.trim() || isUnsaved}
          loading={action.busy === `close ${id}`}
          onClick={handleClose}
        >
          {t('incidents.close')}
        </Button>
      </div>
    </section>
  )
}
