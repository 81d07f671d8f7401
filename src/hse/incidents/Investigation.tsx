import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { RefusalAhead } from '@/core/RefusalAhead'
import { isOwnerOrAdmin } from '@/core/roles'
import { useEdits } from '@/core/useEdits'
import { Button } from '@/ui/Button'
import { ButtonRow } from '@/ui/ButtonRow'
import { Emphasis } from '@/ui/Emphasis'
import { Fold } from '@/ui/Fold'
import { FormGrid } from '@/ui/FormGrid'
import { NotLoaded } from '@/ui/NotLoaded'
import { SaveButton } from '@/ui/SaveButton'
import { SelectField } from '@/ui/SelectField'
import { Textarea } from '@/ui/Textarea'
import { TextField } from '@/ui/TextField'
import { hseRepository } from '../hseRepository'
import { isRcaRequired } from '../incidentRecords'
import type { Assignee, IncidentPart } from './incidentPart'
import styles from './incidents.module.css'

const WHYS = [0, 1, 2, 3, 4] as const

interface InvestigationProps extends IncidentPart {
  people: Assignee[]
  canWrite: boolean
  mayAct: boolean
}

/** Who looks for the cause of an incident, and what they found. */
export function Investigation(props: InvestigationProps) {
  const { incident, action, onChanged, people, canWrite } = props
  const { id, status, investigation, investigatorId } = incident
  const { t } = useTranslation('hsePages')
  const { profile } = useAuth()
  const [chosen, choose] = useState(profile?.id ?? '')
  const rootCause = investigation?.rootCause
  const isMissing = isRcaRequired(incident) && !rootCause

  const handleStart = () =>
    action.run(
      `start ${id}`,
      () => hseRepository.setStatus(id, 'UNDER_INVESTIGATION', { investigatorId: chosen }),
      { failed: t('saveError'), done: onChanged },
    )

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
              options={people.map((person) => ({ value: person.id, label: person.name }))}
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

function Findings({ incident, action, onChanged, mayAct }: InvestigationProps) {
  const { id, investigation, investigatorId, status } = incident
  const { t } = useTranslation('hsePages')
  const { profile } = useAuth()
  const stored = {
    problemStatement: investigation?.problemStatement ?? '',
    whys: WHYS.map((place) => investigation?.whys[place] ?? ''),
    rootCause: investigation?.rootCause ?? '',
    contributingFactors: investigation?.contributingFactors ?? '',
    lostDays: String(incident.lostDays ?? ''),
  }
  const { values, hasEdits, edit, settle } = useEdits(
    `investigation ${id}`,
    stored,
    investigation?.updatedAt ?? '',
  )
  const isOpen = mayAct && status !== 'CLOSED'
  // Whoever reported it may do all else.
  const isEditable = isOpen && (isOwnerOrAdmin(profile) || investigatorId === profile?.id)
  const text = (name: Exclude<keyof typeof stored, 'whys'>) => ({
    name: `${name}-${id}`,
    value: values[name],
    disabled: !isEditable,
    onChange: ({ target }: { target: { value: string } }) => edit({ [name]: target.value }),
  })
  /** Without what a colleague may have written since. */
  const changes = () => {
    const { whys, lostDays, ...texts } = values
    const changed = Object.entries(texts).filter(
      ([name, value]) => value !== stored[name as keyof typeof texts],
    )
    const isAsked = whys.some((why, place) => why !== stored.whys[place])
    return {
      ...Object.fromEntries(changed),
      ...(isAsked && { whys: whys.map((why) => why.trim()).filter(Boolean) }),
      ...(lostDays !== stored.lostDays && { lostDays: lostDays === '' ? null : Number(lostDays) }),
    }
  }
  const handleSave = () =>
    action.run(`investigate ${id}`, () => hseRepository.saveInvestigation(id, changes()), {
      failed: t('saveError'),
      done: async () => {
        settle()
        await onChanged()
      },
    })

  return (
    <>
      {isOpen && !isEditable && (
        <RefusalAhead>ONLY THE INVESTIGATOR, THE OWNER OR AN ADMIN MAY RECORD THE INVESTIGATION</RefusalAhead>
      )}
      <Textarea {...text('problemStatement')} label={t('rca.problem')} rows={2} />
      {WHYS.map((place) => (
        <TextField
          key={place}
          name={`why-${place}-${id}`}
          label={t('rca.why', { n: place + 1 })}
          value={values.whys[place]!}
          disabled={!isEditable}
          onChange={({ target }) => edit({ whys: values.whys.with(place, target.value) })}
        />
      ))}
      <FormGrid columns={2}>
        <Textarea {...text('rootCause')} label={t('rca.rootCause')} rows={2} />
        <Textarea {...text('contributingFactors')} label={t('rca.factors')} rows={2} />
        <TextField {...text('lostDays')} type="number" label={t('incidents.lostDays')} />
      </FormGrid>
      {isEditable && (
        <ButtonRow>
          <SaveButton isChanged={hasEdits} loading={action.busy === `investigate ${id}`} onClick={handleSave}>
            {t('rca.save')}
          </SaveButton>
        </ButtonRow>
      )}
    </>
  )
}
