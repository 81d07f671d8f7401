import type { LimitRule } from './limitEvaluation'

/** What an organisation's own document asks for: a value for a limit, or a requirement in words. */
export interface PolicyRule {
  id: string
  kind: 'LIMIT' | 'CLAUSE'
  parameterKey: string | null
  value: number | null
  status: 'UNDER_REVIEW' | 'APPROVED_ACTIVE' | 'REJECTED' | 'RETIRED'
  referenceId: string
  referenceTitle: string
  referenceType: string
  /** A rule applies only while its document is approved. */
  referenceStatus: string
  clauseRef: string | null
  /** The document's own words. */
  quote: string | null
  requirementText: string | null
  activityKey: string | null
  /** Neither means everywhere in the organisation. */
  projectId: string | null
  siteId: string | null
  proposedBy: string
  proposedByName: string | null
  decidedByName: string | null
  decisionNote: string | null
}

export type PolicyRuleRow = Omit<PolicyRule, 'value'> & { value?: number | string | null }

export const normalizePolicyRule = (row: PolicyRuleRow): PolicyRule => ({
  ...row,
  value: row.value === null || row.value === undefined ? null : Number(row.value),
})

export const toLimitRule = (rule: PolicyRule): LimitRule => ({
  id: rule.id,
  parameterKey: rule.parameterKey ?? '',
  value: rule.value ?? Number.NaN,
  status: rule.status,
  referenceId: rule.referenceId,
  referenceTitle: rule.referenceTitle,
  referenceType: rule.referenceType,
  clause: rule.clauseRef,
  projectId: rule.projectId,
  siteId: rule.siteId,
})
