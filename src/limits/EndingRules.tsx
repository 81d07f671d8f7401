/*
 * Warns which rules end when one document takes another's place, and what governs afterwards.
 * `EndingRules` loads rules and documents through `readRules`, picks the rules that end, and hands
 * each to `EndingRule` with those that remain. Each ending limit is then evaluated again over the
 * remaining rules, so the answer may be another document's value or the baseline of the law.
 */
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { ok } from '@/core/serviceResult'
import { useLoaded } from '@/core/useLoaded'
import { NotLoaded } from '@/ui/NotLoaded'
import { Notice } from '@/ui/Notice'
import { evaluateLimits } from './limitEvaluation'
import { formatLimitValue, limitName } from './limitTexts'
import { policyService } from './policyService'
import { toLimitRule, type PolicyRule } from './policyRule'

interface EndingRulesProps {
  /** The document that is about to be replaced. */
  referenceId: string
  /** What takes its place. */
  replacementId: string
}

/** The rules that apply now, and the organisation's own documents: only these take rules over. */
async function readRules() {
  const [rules, documents] = await Promise.all([
    policyService.listRules(undefined, true),
    policyService.listPolicyDocuments(),
  ])
  // When both requests fail, the failure of the rules is the one returned.
  if (!rules.success) return rules
  return documents.success ? ok({ rules: rules.data, documents: documents.data }) : documents
}

/**
 * Clauses have no parameter key, so without the null check any two in the same scope would count
 * as the same. Project and site must match exactly: a rule for one project is not replaced by one
 * for the whole organisation.
 */
const setsTheSame = (one: PolicyRule, other: PolicyRule) =>
  one.parameterKey !== null &&
  one.parameterKey === other.parameterKey &&
  one.projectId === other.projectId &&
  one.siteId === other.siteId

/** What stops applying when a document is replaced, and what governs then. Nothing where all of it goes on. */
export function EndingRules({ referenceId, replacementId }: EndingRulesProps) {
  const { t } = useTranslation('policies')
  const { value, failure, reload } = useLoaded(readRules)
  if (failure && !value) return <NotLoaded onTryAgain={reload}>{t('ending.notLoaded')}</NotLoaded>
  // Until the data arrives both lists are empty, so nothing ends and nothing is drawn.
  const { rules = [], documents = [] } = value ?? {}
  const isCarried = documents.some(({ id }) => id === replacementId)
  const replacing = rules.filter((rule) => rule.referenceId === replacementId)
  // A replacement outside the listed documents carries nothing over, so every rule of the old one
  // ends. Otherwise a rule ends only where the replacement sets the same parameter in the same
  // scope; the others go on.
  const ending = rules.filter(
    (rule) =>
      rule.referenceId === referenceId && (!isCarried || replacing.some((other) => setsTheSame(rule, other))),
  )
  if (ending.length === 0) return null

  // Rules of the old document that go on stay in here too, so they can still govern.
  const remaining = rules.filter((rule) => !ending.includes(rule)).map(toLimitRule)
  return (
    <Notice tone="warning" title={t('ending.title')}>
      <ul>
        {ending.map((rule) => (
          <li key={rule.id}>
            <EndingRule rule={rule} remaining={remaining} />
          </li>
        ))}
      </ul>
      {!isCarried && <span>{t('ending.dropped')}</span>}
    </Notice>
  )
}

interface EndingRuleProps {
  rule: PolicyRule
  remaining: ReturnType<typeof toLimitRule>[]
}

function EndingRule({ rule, remaining }: EndingRuleProps) {
  const { t, i18n } = useTranslation(['policies', 'limits'])
  const scope = { projectId: rule.projectId, siteId: rule.siteId }
  // No activity is given, so every parameter is evaluated, in the scope of the ending rule itself.
  const after = evaluateLimits(remaining, undefined, scope).find(
    ({ parameter }) => parameter.key === rule.parameterKey,
  )
  // A clause has no parameter to find, so it is shown in its own words.
  if (!after) {
    return (
      <>
        {codeText('policies', 'activity', rule.activityKey ?? '')}: <bdi>{rule.requirementText}</bdi>
      </>
    )
  }
  const { parameter, effective, governingRule } = after
  const withUnit = (value: number) => formatLimitValue(value, parameter.unit, t)
  return (
    <>
      {limitName(parameter, i18n.language)}:{' '}
      {t('ending.change', {
        before: withUnit(rule.value ?? 0),
        after: withUnit(effective),
        source: governingRule?.referenceTitle ?? t('limits:panel.lawGoverns'),
      })}
    </>
  )
}
