/*
 * Hands a reported incident to an investigator and then records what was found. Investigation
 * draws the fold and the start form, and mounts Findings once there is something to record and the
 * investigation could be read. Findings keeps what is typed in an editor and sends the changes.
 * Both write through the shared action and pass onChanged on, so that the incident is asked for
 * again after a success.
 */
import { useEffect, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { toDateTimeLocalValue, toMoment } from '@/core/localMoment'
import { RefusalAhead } from '@/core/RefusalAhead'
import { isOwnerOrAdmin } from '@/core/roles'
import { useEditor } from '@/core/useEditor'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Emphasis } from '@/ui/Emphasis'
import { Fold } from '@/ui/Fold'
import { FormGrid } from '@/ui/FormGrid'
import { textsOf } from '@/ui/formTexts'
import { NotLoaded } from '@/ui/NotLoaded'
import { SaveButton } from '@/ui/SaveButton'
import { namesOf } from '@/ui/optionsOf'
import { SelectField } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { TickField } from '@/ui/TickField'
import { ContractorField } from '../ContractorField'
import { hseRepository } from '../hseRepository'
import { isAlwaysSerious, isRcaRequired } from '../incidentRecords'
import { ClassificationField } from './ClassificationField'
import type { Assignee, IncidentPart } from './incidentPart'
import { InjuredPersons } from './InjuredPersons'
import styles from './incidents.module.css'

/**
 * These names are editor fields and keys of the saved change alike, so a name has to be the same
 * in both. One that is added here also needs its own field in Findings.
 */
const TEXTS = ['problemStatement', 'rootCause', 'contributingFactors'] as const
/**
 * The order counts: why1 shows the first entry of the stored list, why5 the fifth.
 */
const WHYS = ['why1', 'why2', 'why3', 'why4', 'why5'] as const

interface InvestigationProps extends IncidentPart {
  people: Assignee[]
  /**
   * Decides about the start form, and whether a missing root cause opens the fold. Recording
   * findings hangs on mayAct instead.
   */
  canWrite: boolean
  mayAct: boolean
  /** Hears whether something that was typed here is still to be saved. */
  onUnsaved: (isUnsaved: boolean) => void
}

/** Who looks for the cause of an incident, and what they found. */
export function Investigation(props: InvestigationProps) {
  const { incident, action, onChanged, people, canWrite } = props
  // An undefined investigation is one that was not read and gives NotLoaded. A null one was read
  // and is empty: past REPORTED it still opens Findings with blank fields.
  const { id, status, investigation, investigatorId } = incident
  const { t } = useTranslation('hsePages')
  const { profile } = useAuth()
  // The signed-in user is proposed, so taking on an investigation oneself needs no choice. This is
  // read at the first render only; a profile that comes later does not change it.
  const [chosen, choose] = useState(profile?.id ?? '')
  const rootCause = investigation?.rootCause
  const isMissing = isRcaRequired(incident) && !rootCause

  // The button compares action.busy with this same key. The id in it keeps the buttons of other
  // incidents from showing that they are loading.
  const handleStart = () =>
    action.run(
      `start ${id}`,
      () => hseRepository.setStatus(id, 'UNDER_INVESTIGATION', { investigatorId: chosen }),
      { failed: t('saveError'), done: onChanged },
    )

  // A closed incident starts folded for everybody. Any other starts open for its investigator, and
  // for those who can write while a required root cause is missing.
  return (
    <Fold
      title={t('rca.title')}
      summary={isMissing && status !== 'CLOSED' && <Emphasis tone="danger">{t('rca.required')}</Emphasis>}
      startsOpen={status !== 'CLOSED' && (investigatorId === profile?.id || (isMissing && canWrite))}
    >
      <div className={styles.part}>
        {status === 'REPORTED' && canWrite && (
          <FormGrid columns={2} alignItems="end">
            <SelectField
              name={`investigator-${id}`}
              label={t('people.investigator')}
              value={chosen}
              options={namesOf(people)}
              onChange={({ target }) => choose(target.value)}
            />
            <div>
              <Button loading={action.busy === `start ${id}`} onClick={handleStart}>
                {t('rca.start')}
              </Button>
            </div>
          </FormGrid>
        )}
        {/* Over what could not be read, a save would write nothing. */}
        {investigation === undefined && <NotLoaded onTryAgain={onChanged}>{t('loadError')}</NotLoaded>}
        {investigation !== undefined && (status !== 'REPORTED' || investigation) && <Findings {...props} />}
      </div>
    </Fold>
  )
}

/**
 * The form for the findings. Those who may not edit see the same text fields disabled, without the
 * tick, the injured persons and the save button.
 */
function Findings({ incident, action, onChanged, mayAct, onUnsaved }: InvestigationProps) {
  const { id, investigation, investigatorId, status } = incident
  const { t } = useTranslation('hsePages')
  const { profile } = useAuth()
  // The whys are taken out because they are stored as a list, while the form has a field for each.
  // Without an investigation both parts are empty.
  const { whys = [], ...findings } = investigation ?? {}
  // The stored record is turned into what form fields hold. Lost days of 0 become "0" and stay
  // apart from null, which becomes an empty text. The same id prefix goes to InjuredPersons below.
  const { changes, values, isUnchanged, settle, ...editor } = useEditor(
    'investigation',
    id,
    {
      ...textsOf(TEXTS, findings),
      ...textsOf(WHYS, Object.fromEntries(WHYS.map((name, place) => [name, whys[place]]))),
      lostDays: String(incident.lostDays ?? ''),
      classification: incident.classification,
      occurredLocal: toDateTimeLocalValue(incident.occurredAt),
      contractorName: incident.contractorName ?? '',
      isSerious: incident.isSerious,
      injuredPersons: incident.injuredPersons,
    },
    `${id}-`,
    { state: investigation?.updatedAt },
  )
  const isOpen = mayAct && status !== 'CLOSED'
  // Whoever reported it may do all else.
  const isEditable = isOpen && (isOwnerOrAdmin(profile) || investigatorId === profile?.id)
  // Somebody who cannot edit has nothing to save, whatever the editor says.
  const isUnsaved = isEditable && !isUnchanged
  // The cleanup takes the message back when the form goes away, or the parent would go on
  // believing in unsaved text. The parent should pass a stable onUnsaved, since a new function at
  // each render runs this effect each time.
  useEffect(() => {
    onUnsaved(isUnsaved)
    return () => onUnsaved(false)
  }, [isUnsaved, onUnsaved])
  // The two left out are not texts and have controls of their own. The disabled flag comes last so
  // that it wins over what the editor gives.
  const field = (name: Exclude<keyof typeof values, 'isSerious' | 'injuredPersons'>) => ({
    ...editor.field(name),
    disabled: !isEditable,
  })
  // Serves the tick and the question before saving. What is saved is the tick itself, from the
  // changes.
  const isSerious = values.isSerious || isAlwaysSerious(values.classification)
  // Once the authority has been notified, nobody can take the mark back here. Then, and for users
  // without that role, the tick is not shown on a serious incident.
  const mayTakeBack = isOwnerOrAdmin(profile) && !incident.authorityNotifiedAt
  // Fields that were not touched are left out or undefined. One changed why sends the whole list,
  // trimmed and without gaps: "a", "" and "c" are stored as "a" and "c", so "c" comes back as
  // why2. Emptied lost days become null, while "0" is a text that is not empty and becomes 0.
  const save = () =>
    hseRepository.saveInvestigation(id, {
      ...Object.fromEntries(TEXTS.filter((name) => name in changes).map((name) => [name, changes[name]])),
      ...(WHYS.some((name) => name in changes) && {
        whys: WHYS.map((name) => values[name].trim()).filter(Boolean),
      }),
      ...(changes.lostDays !== undefined && { lostDays: values.lostDays ? Number(values.lostDays) : null }),
      classification: changes.classification,
      ...(changes.occurredLocal && { occurredAt: toMoment(changes.occurredLocal)! }),
      contractorName: changes.contractorName,
      isSerious: changes.isSerious,
      injuredPersons: changes.injuredPersons,
      before: changes.before,
    })
  const handleSave = () =>
    action.run(`investigate ${id}`, save, {
      failed: t('saveError'),
      // The editor is settled before the incident is asked for again, and the promise of that goes
      // back to the action.
      done: () => {
        settle()
        return onChanged()
      },
    })

  // Saving asks first only if the stored incident is serious and the form no longer is: the tick
  // was removed and the chosen class does not demand it.
  return (
    <>
      {isOpen && !isEditable && (
        <RefusalAhead>ONLY THE INVESTIGATOR, THE OWNER OR AN ADMIN MAY RECORD THE INVESTIGATION</RefusalAhead>
      )}
      <Textarea {...field('problemStatement')} label={t('rca.problem')} rows={2} />
      {WHYS.map((name, place) => (
        <TextField key={name} {...field(name)} label={t('rca.why', { n: place + 1 })} />
      ))}
      <FormGrid columns={2}>
        <Textarea {...field('rootCause')} label={t('rca.rootCause')} rows={2} />
        <Textarea {...field('contributingFactors')} label={t('rca.factors')} rows={2} />
      </FormGrid>
      <FormGrid columns={4}>
        <ClassificationField {...field('classification')} />
        <TextField
          {...field('occurredLocal')}
          type="datetime-local"
          label={t('incidents.occurredAt')}
          required
        />
        <ContractorField {...field('contractorName')} label={t('incidents.contractor')} />
        <TextField {...field('lostDays')} type="number" label={t('incidents.lostDays')} />
      </FormGrid>
      {isEditable && (!incident.isSerious || mayTakeBack) && (
        <TickField
          {...editor.tick('isSerious')}
          label={t('incidents.serious')}
          isTicked={isSerious}
          disabled={isAlwaysSerious(values.classification)}
        />
      )}
      {isEditable && (
        <InjuredPersons
          form={`${id}-`}
          classification={values.classification}
          people={values.injuredPersons}
          onChange={(people) => editor.change({ injuredPersons: people })}
        />
      )}
      {isEditable && (
        <ButtonRow>
          <SaveButton
            isChanged={!isUnchanged}
            disabled={!values.occurredLocal}
            asks={mayTakeBack && incident.isSerious && !isSerious && t('art260.takenBack')}
            loading={action.busy === `investigate ${id}`}
            onClick={handleSave}
          >
            {t('rca.save')}
          </SaveButton>
        </ButtonRow>
      )}
    </>
  )
}
