import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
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
  /** What takes its place, once that is chosen. */
  replacementId: string
}

/** What stops applying when a document is replaced, and what governs then. Nothing for a document without rules. */
export function EndingRules({ referenceId, replacementId }: EndingRulesProps) {
  const { t } = useTranslation('policies')
  const { value, failure, reload } = useLoaded(() => policyService.listRules(undefined, true), [referenceId])
  const documents = useLoaded(() => policyService.listPolicyDocuments()).value
  if (failure && !value) return <NotLoaded onTryAgain={reload}>{t('ending.notLoaded')}</NotLoaded>
  const ending = value?.filter((rule) => rule.referenceId === referenceId) ?? []
  if (ending.length === 0) return null

  const remaining = value!.filter((rule) => !ending.includes(rule)).map(toLimitRule)
  const isCarried = documents?.some(({ id }) => id === replacementId)
  return (
    <Notice tone="warning" title={t('ending.title')}>
      <ul>
        {ending.map((rule) => (
          <li key={rule.id}>
            <EndingRule rule={rule} remaining={remaining} />
          </li>
        ))}
      </ul>
      {replacementId && <span>{t(isCarried ? 'ending.carried' : 'ending.dropped')}</span>}
    </Notice>
  )
}

interface EndingRuleProps {
  rule: PolicyRule
  remaining: ReturnType<typeof toLimitRule>[]
}

function EndingRule({ rule, remaining }: EndingRuleProps) {
  const { t, i18n } = useTranslation('policies')
  const scope = { projectId: rule.projectId, siteId: rule.siteId }
  const after = evaluateLimits(remaining, undefined, scope).find(
    ({ parameter }) => parameter.key === rule.parameterKey,
  )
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
        source: governingRule?.referenceTitle ?? t('panel.lawGoverns'),
      })}
    </>
  )
}
