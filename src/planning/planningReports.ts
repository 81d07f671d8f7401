/*
 * Describes two reports as data: each names a `read` that loads its records and column functions
 * that turn one record into its cells. Codes are put into words through i18next when a cell is
 * worked out, and some columns pass an id to the lookups in their second argument. The report of
 * plans first merges two kinds of record into one list of the same shape, so that one set of
 * columns serves both.
 */
import i18next from 'i18next'
import { methodStatementRepository } from './methodStatementRepository'
import { mocRepository } from './mocRepository'
import { day, joined, report, requireData } from '@/organisation/reportTable'

export const moc = report({
  read: () => requireData(mocRepository.list()),
  date: ({ createdAt }) => createdAt,
  project: ({ projectId }) => projectId,
  columns: {
    number: ({ mocNumber }) => mocNumber,
    title: ({ title }) => title,
    type: ({ changeType }) => i18next.t(`moc:type.${changeType}`),
    category: ({ category }) => i18next.t(`moc:category.${category}`),
    project: ({ projectId }, { project }) => project(projectId),
    // A risk that is not given passes through as it is, so that no text is looked up under a key
    // such as `moc:risk.null`.
    riskBefore: ({ riskBefore }) => riskBefore && i18next.t(`moc:risk.${riskBefore}`),
    riskAfter: ({ riskAfter }) => riskAfter && i18next.t(`moc:risk.${riskAfter}`),
    requestedBy: ({ createdBy }, { person }) => person(createdBy),
    approver: ({ approverId }, { person }) => person(approverId),
    status: ({ status }) => i18next.t(`moc:status.${status}`),
    openActions: ({ openActions }) => openActions,
  },
})

/** The statements, then the assessments that were made from them. */
async function readPlans() {
  // Neither list needs the other, so both load side by side. If either promise rejects, the whole
  // read rejects, and no report is made of half the plans.
  const [statements, assessments] = await Promise.all([
    requireData(methodStatementRepository.listMethodStatements()),
    requireData(methodStatementRepository.listAllRiskAssessments()),
  ])
  // Statements come first and keep their own fields; assessments are mapped to the names that the
  // columns read. A statement stored as APPROVED but superseded leaves here as SUPERSEDED.
  return [
    ...statements.map((statement) => ({
      ...statement,
      kind: 'methodStatement' as const,
      status: statement.isSuperseded ? ('SUPERSEDED' as const) : statement.status,
      isStale: false,
    })),
    ...assessments.map((assessment) => ({
      kind: 'riskAssessment' as const,
      title: assessment.methodStatementTitle,
      version: assessment.methodStatementVersion,
      projectName: assessment.project,
      status: assessment.status,
      isStale: assessment.isStale,
      createdAt: assessment.createdAt,
    })),
  ]
}

export const methodStatements = report({
  read: readPlans,
  date: ({ createdAt }) => createdAt,
  columns: {
    kind: ({ kind }) => i18next.t(`reports:${kind}`),
    title: ({ title }) => title,
    version: ({ version }) => version,
    project: ({ projectName }) => projectName,
    status: ({ status, isStale }) =>
      joined(
        [
          i18next.t(`methodStatements:status.${status}`),
          isStale ? i18next.t('methodStatements:raSection.stale') : null,
        ],
        ' - ',
      ),
    created: ({ createdAt }) => day(createdAt),
  },
})
