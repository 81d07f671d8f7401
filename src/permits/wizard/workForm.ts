/*
 * Converts between a permit and the flat form that the wizard edits. `workFormOf` fills each gap
 * with an empty string, an empty list or a proposal, and `newPermit` turns empty ids back into
 * null and local times into moments.
 */
import { inHours, toDateTimeLocalValue, toMoment } from '@/core/localMoment'
import type { Permit, PermitDetails } from '../permitRecords'
import type { PermitType } from '@/work/permitTypes'

export interface WorkForm {
  permitType: PermitType
  projectId: string
  area: string
  description: string
  contractorId: string
  performerCompany: string
  methodStatementId: string
  riskAssessmentId: string
  parentPermitId: string
  /**
   * Both times are `datetime-local` text. WorkStep compares them as strings, which works because
   * the format has a fixed width: on one day, T08:00 sorts before T16:00.
   */
  fromLocal: string
  toLocal: string
  workerIds: string[]
  assetIds: string[]
  ackRequired: boolean
}

/**
 * Without a permit it proposes GENERAL work from now until eight hours later, with `ackRequired`
 * on. The result depends on the clock, so usePermitForm keeps one proposal in state instead of
 * asking again on each render.
 */
export const workFormOf = (permit: Permit | undefined): WorkForm => ({
  permitType: permit?.permitType ?? 'GENERAL',
  projectId: permit?.projectId ?? '',
  area: permit?.area ?? '',
  description: permit?.description ?? '',
  contractorId: permit?.contractorId ?? '',
  performerCompany: permit?.performerCompany ?? '',
  methodStatementId: permit?.methodStatementId ?? '',
  riskAssessmentId: permit?.riskAssessmentId ?? '',
  parentPermitId: permit?.parentPermitId ?? '',
  fromLocal: toDateTimeLocalValue(permit?.validFrom ?? inHours(0)),
  toLocal: toDateTimeLocalValue(permit?.validTo ?? inHours(8)),
  workerIds: permit?.workers.map(({ id }) => id) ?? [],
  assetIds: permit?.assets.map(({ id }) => id) ?? [],
  ackRequired: permit?.ackRequired ?? true,
})

/** A new permit as the backend takes it. */
export const newPermit = (form: WorkForm, details: PermitDetails) => ({
  permitType: form.permitType,
  description: form.description,
  projectId: form.projectId || null,
  area: form.area,
  methodStatementId: form.methodStatementId || null,
  riskAssessmentId: form.riskAssessmentId || null,
  validFrom: toMoment(form.fromLocal),
  validTo: toMoment(form.toLocal),
  performerCompany: form.performerCompany,
  performerName: '',
  contractorId: form.contractorId || null,
  parentPermitId: (form.permitType !== 'GENERAL' && form.parentPermitId) || null,
  ackRequired: form.ackRequired,
  assetIds: form.assetIds,
  workerIds: form.workerIds,
  details,
})
