/*
 * Defines four tables for export: incidents, observations, corrective actions and hours worked.
 * Each hands `report` a function that reads the records, one that gives a record's date, one that
 * gives its project, and a function per column for the cell. Some columns also use the lookups
 * passed as a second argument to turn ids of projects and persons into text. Translations are
 * fetched inside these functions, so they follow the language in use when a cell is made, not when
 * the module loads.
 */
import i18next from 'i18next'
import { correctiveActionService, isOverdue, outcomeOf } from '@/registers/correctiveActionService'
import { hseRepository } from './hseRepository'
import type { IncidentRecord } from './incidentRecords'
import { todayIsoDate } from '@/organisation/useOrgLists'
import { hseRegistersService } from '@/registers/hseRegistersService'
import { day, joined, moment, report, requireData, yes } from '@/organisation/reportTable'

async function readIncidents() {
  // `listAllIncidents` still succeeds when only the investigations could not be read, and then
  // leaves the field undefined. An incident that has none carries null and passes, as does an
  // empty list.
  const incidents = await requireData(hseRepository.listAllIncidents())
  // Without their investigations they would seem to have no cause.
  if (incidents.some(({ investigation }) => investigation === undefined))
    throw new Error('Service unavailable.')
  return incidents
}

/**
 * A notice gives its moment and reference. Without one, a serious incident says that it is still
 * to come, and any other stays blank because nothing is marked as awaited.
 */
function authorityNotice({ authorityNotifiedAt, authorityReference, isSerious }: IncidentRecord) {
  if (authorityNotifiedAt) return joined([moment(authorityNotifiedAt), authorityReference])
  return isSerious ? i18next.t('reports:notYet') : ''
}

export const incidents = report({
  read: readIncidents,
  // The raw value goes to `report`, while the column of the same name below gives formatted text;
  // the two are not interchangeable.
  date: ({ occurredAt }) => occurredAt,
  project: ({ projectId }) => projectId,
  columns: {
    date: ({ occurredAt }) => moment(occurredAt),
    classification: ({ classification }) => i18next.t(`hse:class.${classification}`),
    description: ({ description }) => description,
    project: ({ projectId }, { project }) => project(projectId),
    location: ({ location }) => location,
    contractor: ({ contractorName }) => contractorName,
    lostDays: ({ lostDays }) => lostDays,
    hipo: ({ isHipo }) => yes(isHipo),
    authority: authorityNotice,
    // Null here means that nobody has begun an investigation; the failed read was already stopped
    // in `readIncidents`.
    rootCause: ({ investigation }) => investigation?.rootCause,
    status: ({ status }) => i18next.t(`hse:status.${status}`),
    reportedBy: ({ reportedBy }, { person }) => person(reportedBy),
  },
})

export const observations = report({
  read: () => requireData(hseRegistersService.listObservations()),
  date: ({ createdAt }) => createdAt,
  // The project is given by id here, though the column below prints the name that the record
  // itself carries, without a lookup.
  project: ({ projectId }) => projectId,
  columns: {
    date: ({ createdAt }) => moment(createdAt),
    type: ({ observationType }) => i18next.t(`hseRegisters:observations.types.${observationType}`),
    obsCategory: ({ category }) => i18next.t(`hseRegisters:observations.categories.${category}`),
    severity: ({ severity }) => i18next.t(`hseRegisters:severity.${severity}`),
    description: ({ description }) => description,
    location: ({ location }) => location,
    project: ({ projectName }) => projectName,
    contractor: ({ contractorName }) => contractorName,
    permit: ({ permitNumber }) => permitNumber,
    stopWork: ({ stopWork }) => yes(stopWork),
    status: ({ status }) => i18next.t(`hseRegisters:observations.status.${status}`),
    reportedBy: ({ reportedByName }) => reportedByName,
    // An observation without a closing date yields that empty value, so a closure note is never
    // printed alone.
    closedAt: ({ closedAt, closureNote }) => closedAt && joined([day(closedAt), closureNote]),
  },
})

export const capa = report({
  read: () => requireData(correctiveActionService.listCorrectiveActions()),
  date: ({ createdAt }) => createdAt,
  project: ({ projectId }) => projectId,
  columns: {
    created: ({ createdAt }) => day(createdAt),
    title: ({ title }) => title,
    type: ({ actionType }) => i18next.t(`assetPages:capa.type.${actionType}`),
    source: ({ sourceType }) => i18next.t(`assetPages:capa.source.${sourceType}`),
    priority: ({ priority }) => i18next.t(`assets:severity.${priority}`),
    assignee: ({ assignedUserId }, { person }) => person(assignedUserId),
    due: ({ dueDate }) => day(dueDate),
    // `outcomeOf` gets the whole action, not just its status, and its answer picks the
    // translation.
    status: (action) => i18next.t(`assets:capaStatus.${outcomeOf(action)}`),
    // Today is asked for as each cell is made, so a page left open past midnight does not judge by
    // yesterday.
    overdue: (action) => yes(isOverdue(action, todayIsoDate())),
    done: ({ completionNote }) => completionNote,
    // Person and day appear together or not at all, depending on `verifiedAt`.
    verifiedBy: ({ verifiedAt, verifiedBy }, { person }) =>
      verifiedAt && joined([person(verifiedBy), day(verifiedAt)]),
  },
})

export const manHours = report({
  read: () => requireData(hseRepository.listAllManHours()),
  date: ({ workDate }) => workDate,
  project: ({ projectId }) => projectId,
  columns: {
    date: ({ workDate }) => day(workDate),
    periodEnd: ({ periodEnd }) => day(periodEnd),
    project: ({ projectId }, { project }) => project(projectId),
    workforce: ({ workforce }) => i18next.t(`hsePages:manHours.${workforce}`),
    contractor: ({ contractorName }) => contractorName,
    headcount: ({ headcount }) => headcount,
    hours: ({ hours }) => hours,
    // Only this one source has a name of its own, which is not translated; every other value is
    // shown as manual.
    source: ({ source }) => (source === 'NORVA_TIME' ? 'NORVA Time' : i18next.t('reports:manual')),
    status: ({ status }) => i18next.t(`hsePages:manHours.st.${status}`),
  },
})
