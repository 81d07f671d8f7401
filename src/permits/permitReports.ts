/*
 * Lays out permits as report rows: `read` fetches the list, and each column turns one permit into
 * a cell. Ids of projects and people go through the lookups passed as the second argument. Type
 * and status are translated when their column runs, so the language of that moment counts.
 */
import i18next from 'i18next'
import { reasonText } from '@/core/reasonText'
import { joined, moment, report, requireData } from '@/organisation/reportTable'
import { permitRepository } from './permitRepository'

export const permits = report({
  read: () => requireData(permitRepository.list()),
  // A permit without a start is dated by its creation.
  date: ({ validFrom, createdAt }) => validFrom ?? createdAt,
  project: ({ projectId }) => projectId,
  columns: {
    permitNumber: ({ permitNumber }) => permitNumber,
    type: ({ permitType }) => i18next.t(`permits:type.${permitType}`),
    description: ({ description }) => description,
    project: ({ projectId }, { project }) => project(projectId),
    area: ({ area }) => area,
    performer: ({ performerCompany, performerName }) => joined([performerCompany, performerName], ' - '),
    validFrom: ({ validFrom }) => moment(validFrom),
    validTo: ({ validTo }) => moment(validTo),
    status: ({ status }) => i18next.t(`permits:status.${status}`),
    requestedBy: ({ requestedBy }, { person }) => person(requestedBy),
    // Without an approval, the time of issue stands here with no name beside it.
    approvedAt: ({ approvedAt, approvedBy, issuedAt }, { person }) =>
      approvedAt ? joined([moment(approvedAt), person(approvedBy)]) : moment(issuedAt),
    closedAt: ({ closedAt }) => moment(closedAt),
    // A suspension reason hides the closure note where a permit has both.
    notes: ({ suspendedReason, closureNote }) =>
      (suspendedReason && reasonText(suspendedReason)) || closureNote,
  },
})
