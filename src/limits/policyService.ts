/*
 * Lists policy documents, carries policy rules through proposal, decision and retirement, and
 * works out what governs an activity. The class holds no state of its own: its methods go through
 * `backend`, and the rules that `listRules` gives have passed `normalizePolicyRule`.
 * `getGoverning` builds on `listRules`: it takes the applied rules, drops those outside the scope,
 * then parts the rest by kind into evaluated limits and written clauses.
 */
import { backendService, listOf } from '@/core/backendService'
import { fail, ok, type ServiceResult } from '@/core/serviceResult'
import type { SafetyActivityKey } from '@/work/activities'
import { evaluateLimits, ruleAppliesToScope, type LimitEvaluation, type LimitScope } from './limitEvaluation'
import { normalizePolicyRule, toLimitRule, type PolicyRule, type PolicyRuleRow } from './policyRule'

/** The types of reference from which rules can be taken. */
export const POLICY_DOCUMENT_TYPES = [
  'COMPANY_POLICY',
  'COMPANY_PROCEDURE',
  'CLIENT_REQUIREMENT',
  'PROJECT_REQUIREMENT',
] as const

export interface PolicyDocument {
  id: string
  title: string
  referenceType: string
  status: string
  version: string | null
  createdAt: string
}

export interface PolicyRuleProposal {
  referenceId: string
  kind: PolicyRule['kind']
  /** Of a limit. */
  parameterKey?: string
  value?: number
  /** Of a clause. */
  activityKey?: SafetyActivityKey
  requirementText?: string
  clauseRef?: string
  quote?: string
  /** Whether the value was found in the text or typed. */
  origin: 'RULE_FINDER' | 'MANUAL'
  projectId?: string
  siteId?: string
}

export interface GoverningLimits {
  limits: LimitEvaluation[]
  clauses: PolicyRule[]
}

/**
 * Each `name:column` pair renames a column in the answer, so that rows arrive in the shape of
 * `PolicyDocument`; a field added there has to be selected here too.
 */
const DOCUMENT_COLUMNS = 'id, title, referenceType:reference_type, status, version, createdAt:created_at'

const backend = backendService({
  unavailable: 'Service unavailable.',
  refused: 'The request was not completed.',
})

class PolicyService {
  /** The organisation's own documents, newest first; never the global references. */
  listPolicyDocuments(): Promise<ServiceResult<PolicyDocument[]>> {
    return backend.list<PolicyDocument>((client) =>
      client
        .from('safety_requirements')
        .select(DOCUMENT_COLUMNS)
        .in('reference_type', POLICY_DOCUMENT_TYPES)
        .not('organization_id', 'is', null)
        .order('created_at', { ascending: false }),
    )
  }

  /** The rules of one document or of all; only those that apply now when `appliedOnly`. */
  listRules(referenceId?: string, appliedOnly = false): Promise<ServiceResult<PolicyRule[]>> {
    return backend.call(
      'list_norva_site_safety_policy_rules',
      { p_reference_id: referenceId || null, p_applied_only: appliedOnly },
      { gives: (rows: PolicyRuleRow[] | null) => listOf(rows).map(normalizePolicyRule) },
    )
  }

  /**
   * Sends the full set of parameters for either kind, with null for what belongs to the other: a
   * clause that carries a value of 5 sends `p_value` null, and a limit never sends its requirement
   * text. A limit of 0 stays 0, because the value falls back with `??` and not with `||`.
   */
  propose(rule: PolicyRuleProposal): Promise<ServiceResult<{ ruleId: string }>> {
    const isLimit = rule.kind === 'LIMIT'
    return backend.callOnce(
      'propose_norva_site_safety_policy_rule',
      {
        p_reference_id: rule.referenceId,
        p_kind: rule.kind,
        p_parameter_key: (isLimit && rule.parameterKey) || null,
        p_value: isLimit ? (rule.value ?? null) : null,
        p_activity_key: rule.activityKey || null,
        p_clause_ref: rule.clauseRef ?? null,
        p_quote: rule.quote || null,
        p_requirement_text: (!isLimit && rule.requirementText) || null,
        p_origin: rule.origin,
        p_project_id: rule.projectId || null,
        p_site_id: rule.siteId || null,
      },
      { gives: (answer: { ruleId: string } | null) => ({ ruleId: String(answer?.ruleId) }) },
    )
  }

  decide(ruleId: string, decision: 'APPROVED' | 'REJECTED', note = ''): Promise<ServiceResult> {
    return backend.act('decide_norva_site_safety_policy_rule', {
      p_rule_id: ruleId,
      p_decision: decision,
      p_note: note || null,
    })
  }

  retire(ruleId: string, reason: string): Promise<ServiceResult> {
    return backend.act('retire_norva_site_safety_policy_rule', { p_rule_id: ruleId, p_reason: reason })
  }

  /** What governs work now: the limits, and the written requirements, of an activity or of all. */
  async getGoverning(
    activityKey?: SafetyActivityKey,
    scope: LimitScope = {},
  ): Promise<ServiceResult<GoverningLimits>> {
    // No document is named, so the applied rules of all documents come.
    const listed = await this.listRules(undefined, true)
    // A failed load must not pass for an empty list: without rules `evaluateLimits` gives the
    // baselines alone, and stricter limits would go unnoticed.
    if (!listed.success) return fail(listed.message || 'Unable to load policy rules.')
    // Done before the rules are parted by kind, since clauses never pass through `evaluateLimits`
    // and would otherwise escape the scope.
    const rules = listed.data.filter((rule) => ruleAppliesToScope(rule, scope))
    const limitRules = rules.filter(({ kind }) => kind === 'LIMIT').map(toLimitRule)
    // For a given activity a clause must carry exactly its key; without one, each clause in scope
    // is returned.
    return ok({
      limits: evaluateLimits(limitRules, activityKey, scope),
      clauses: rules.filter(
        (rule) => rule.kind === 'CLAUSE' && (!activityKey || rule.activityKey === activityKey),
      ),
    })
  }
}

export const policyService = new PolicyService()
