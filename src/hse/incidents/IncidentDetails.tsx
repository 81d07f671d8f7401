/*
 * Puts together the full view of one incident and settles who is offered which step. The role and
 * the people named in the incident give canWrite and the narrower mayAct, which are handed down to
 * the parts. The incident, the action and onChanged travel together as part, so that the parts
 * share one action and its busy state. Whether the investigation is unsaved is kept here, between
 * the part that reports it and the part that must not close over it.
 */
import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { useAuth } from '@/core/auth'
import { formatMoment } from '@/core/formatMoment'
import { RefusalAhead } from '@/core/RefusalAhead'
import { canWriteRecords, isOwnerOrAdmin } from '@/core/roles'
import { TranslatedText } from '@/core/TranslatedText'
import type { useLoaded } from '@/core/useLoaded'
import { AttachmentsCard, RecordTimelineCard, ScopeCard } from '@/organisation/endingCards'
import { DotLine } from '@/ui/DotLine'
import { Facts } from '@/ui/Facts'
import { Line, Lines } from '@/ui/Lines'
import { type IncidentAction, isAwaitingNotification } from '../incidentRecords'
import { SifPanel } from '../SifPanel'
import { AuthorityNotification } from './AuthorityNotification'
import { CloseIncident } from './CloseIncident'
import { IncidentActions } from './IncidentActions'
import type { Assignee, IncidentPart } from './incidentPart'
import { Investigation } from './Investigation'
import styles from './incidents.module.css'

export interface IncidentDetailsProps extends IncidentPart {
  actions: ReturnType<typeof useLoaded<IncidentAction[]>>
  /** Everybody's, by their ids. */
  names: Record<string, string>
  /** Who may investigate, or do something about it. */
  people: Assignee[]
  /**
   * Undefined when it is not known; an incident that names a project then shows a dash for it.
   */
  project: { name: string } | undefined
}

/** All that is known of an incident, with the next steps for those who may take them. */
export function IncidentDetails({ actions, names, people, project, ...part }: IncidentDetailsProps) {
  const { t, i18n } = useTranslation('hsePages')
  const { profile } = useAuth()
  const { incident } = part
  const { id, status, reportedBy, investigatorId, closedBy, closedAt, injuredPersons } = incident
  // Investigation sets it through onUnsaved and CloseIncident reads it; they are siblings, so it
  // has to live in their parent.
  const [isUnsaved, setUnsaved] = useState(false)
  // Enough to add an action or to be shown the closing form; recording the notification and
  // editing the scope take mayAct.
  const canWrite = canWriteRecords(profile?.roleKey)
  // Being the reporter or the investigator does not help without a role that can write. Without a
  // profile '' is looked up, which a null investigatorId does not equal.
  const mayAct =
    canWrite && (isOwnerOrAdmin(profile) || [investigatorId, reportedBy].includes(profile?.id ?? ''))
  // Somebody who is not in names shows as a dash; the time is left out where none is given, as for
  // the investigator.
  const who = (person: string, at?: string | null) => (
    <DotLine>
      {names[person] ?? '—'}
      {at && formatMoment(at, i18n.language, 'short')}
    </DotLine>
  )
  // False for an incident that is not serious, which React renders as nothing in either of its
  // places.
  const notification = incident.isSerious && <AuthorityNotification {...part} mayRecord={mayAct} />
  // What cannot wait comes first.
  const isAwaited = isAwaitingNotification(incident)

  // The notification stands at the top while it is awaited and below the injured once recorded;
  // the two conditions exclude each other, so it never shows twice. The prefix for files is the
  // day of the incident, '2030-05-06' from '2030-05-06T07:00:00Z'. The timeline's reloadKey is the
  // incident as JSON, so a changed field gives a new key.
  return (
    <>
      {isAwaited && notification}
      <TranslatedText as="p" text={incident.description} isRepeated />
      <Facts
        facts={[
          [t('incidents.project'), incident.projectId && (project?.name ?? '—')],
          [t('incidents.location'), incident.location && <TranslatedText text={incident.location} />],
          [t('incidents.contractor'), incident.contractorName],
          [t('incidents.lostDays'), incident.lostDays],
          [t('people.reportedBy'), who(reportedBy, incident.createdAt)],
          [t('people.investigator'), investigatorId && who(investigatorId)],
          [t('people.closedBy'), closedBy && who(closedBy, closedAt)],
        ]}
      />
      <Told name={t('incidents.immediateActions')} text={incident.immediateActions} />
      <Told name={t('people.closureNote')} text={incident.closureNote} />
      {injuredPersons.length > 0 && (
        <section className={styles.part}>
          <strong>{t('incidents.injuredTitle')}</strong>
          <Lines>
            {injuredPersons.map((person, place) => (
              // Nothing but its place tells one who has no name from another.
              <Line key={place}>
                <DotLine>
                  {person.name && <b>{person.name}</b>}
                  {person.jobTitle}
                  {person.company}
                  {person.injury}
                </DotLine>
              </Line>
            ))}
          </Lines>
        </section>
      )}
      {!isAwaited && notification}
      {canWrite && !mayAct && status !== 'CLOSED' && (
        <RefusalAhead>
          ONLY THE REPORTER, THE INVESTIGATOR, THE OWNER OR AN ADMIN MAY CHANGE THIS INCIDENT
        </RefusalAhead>
      )}
      <ScopeCard
        type="INCIDENT"
        id={id}
        canEdit={mayAct && status !== 'CLOSED'}
        compact
        onChanged={part.onChanged}
      />
      <Investigation {...part} people={people} canWrite={canWrite} mayAct={mayAct} onUnsaved={setUnsaved} />
      <IncidentActions {...part} actions={actions} names={names} people={people} canWrite={canWrite} />
      <SifPanel sourceType="INCIDENT" sourceId={id} onDecided={part.onChanged} />
      <AttachmentsCard
        folds
        entity="INCIDENT"
        entityId={id}
        title={t('incidents.files')}
        prefix={incident.occurredAt.slice(0, 10)}
      />
      {canWrite && status !== 'CLOSED' && <CloseIncident {...part} isUnsaved={isUnsaved} />}
      <RecordTimelineCard type="INCIDENT" id={id} reloadKey={JSON.stringify(incident)} />
    </>
  )
}

/**
 * Leaves out the heading along with the text when the text is null or empty, so that no heading
 * stands alone.
 */
function Told({ name, text }: { name: string; text: string | null }) {
  if (!text) return null
  return (
    <section>
      <strong>{name}</strong>
      <TranslatedText as="p" text={text} />
    </section>
  )
}
