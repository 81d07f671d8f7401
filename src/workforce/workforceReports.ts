/*
 * Defines three tabular reports: workers with their credentials, toolbox talks with their
 * attendance, and contractors with their documents. Each reads its records, flattens them into one
 * row per part, and names a function for each column. A record without parts keeps one row, so the
 * columns must cope with a missing part.
 */
import i18next from 'i18next'
import { registersRepository } from '@/registers/registersRepository'
import { workforceRepository } from './workforceRepository'
import { day, joined, moment, report, requireData } from '@/organisation/reportTable'

/** A row for each of a record's parts, or one for a record that has none. */
const withParts = <Whole, Part>(records: Whole[], partsOf: (record: Whole) => Part[]) =>
  records.flatMap((whole): { whole: Whole; part?: Part }[] => {
    const parts = partsOf(whole)
    // Records with two, none and one part give 2 + 1 + 1 = 4 rows; without the fallback the second
    // would vanish from the report.
    return parts.length ? parts.map((part) => ({ whole, part })) : [{ whole }]
  })

export const workers = report({
  // Credentials that are no longer active are dropped before the rows are made. A worker who has
  // only withdrawn ones therefore still gets a single row, which reads as having no credentials.
  read: async () =>
    withParts(await requireData(workforceRepository.listWorkers()), ({ credentials }) =>
      credentials.filter(({ status }) => status === 'ACTIVE'),
    ),
  project: ({ whole }) => whole.projectId,
  columns: {
    worker: ({ whole }) => whole.fullName,
    code: ({ whole }) => whole.workerCode,
    nationalId: ({ whole }) => whole.nationalId,
    jobTitle: ({ whole }) => whole.jobTitle,
    // The type stands in only when the name is null, as in the register.
    employer: ({ whole }) => whole.employerName ?? i18next.t(`workforce:workers.${whole.employerType}`),
    project: ({ whole }, { project }) => project(whole.projectId),
    credential: ({ part }) => part?.name,
    kind: ({ part }) => part && i18next.t(`workforce:cred.kinds.${part.kind}`),
    expires: ({ part }) => day(part?.expiresAt),
    // The first match wins, and what concerns the worker comes before the credential: an inactive
    // worker with two valid credentials reads as inactive on both rows. The register's badges
    // would show several obstacles side by side, but a cell has room for one.
    state: ({ whole, part }) => {
      if (whole.status === 'INACTIVE') return i18next.t('workforce:workers.inactive')
      if (whole.lastMedicalExam?.result === 'UNFIT') return i18next.t('hseRegisters:workers.unfit')
      if (whole.contractorStatus !== null && whole.contractorStatus !== 'ACTIVE')
        return i18next.t('hseRegisters:workers.contractorSuspended')
      return part ? i18next.t(`workforce:cred.states.${part.state}`) : i18next.t('reports:noCredentials')
    },
  },
})

export const toolbox = report({
  // Reads the full list of talks, not the capped one that listTalks gives.
  read: async () =>
    withParts(await requireData(workforceRepository.listAllTalks()), ({ attendance }) => attendance),
  date: ({ whole }) => whole.conductedAt,
  project: ({ whole }) => whole.projectId,
  columns: {
    date: ({ whole }) => moment(whole.conductedAt),
    topic: ({ whole }) => whole.topic,
    project: ({ whole }, { project }) => project(whole.projectId),
    conductedBy: ({ whole }, { person }) => person(whole.conductedBy),
    attendee: ({ part }) => part?.attendeeName,
    employer: ({ part }) => part?.employerName,
    method: ({ part }) => part && i18next.t(`workforce:toolbox.methods.${part.method}`),
  },
})

export const contractors = report({
  read: async () =>
    withParts(await requireData(registersRepository.listContractors()), ({ documents }) => documents),
  columns: {
    contractor: ({ whole }) => whole.name,
    trade: ({ whole }) => whole.trade,
    status: ({ whole }) => i18next.t(`registers:contractors.statuses.${whole.status}`),
    // Repeated on each of the contractor's rows, as are the incidents: with three documents the
    // same number appears three times, so the column must not be added up.
    workers: ({ whole }) => whole.workers,
    incidents: ({ whole }) => whole.incidents,
    document: ({ part }) =>
      part && joined([i18next.t(`registers:contractors.docs.kinds.${part.kind}`), part.name], ' - '),
    number: ({ part }) => part?.referenceNumber,
    expires: ({ part }) => day(part?.expiresAt),
    state: ({ part }) =>
      part ? i18next.t(`registers:contractors.docs.states.${part.state}`) : i18next.t('reports:noDocuments'),
  },
})
