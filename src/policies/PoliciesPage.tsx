/*
 * Loads the policy documents and the rules side by side and shows them as cards once both requests
 * have answered. The cards share one set of actions through PolicyActionsContext, so they need not
 * be handed callbacks. The rules are essential: without them the page offers another try, whereas
 * missing documents cost just their own card and a message.
 */
import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useLoaded } from '@/core/useLoaded'
import { Card } from '@/ui/Card'
import { LoadingState } from '@/ui/LoadingState'
import { NotLoaded } from '@/ui/NotLoaded'
import { PageLayout } from '@/ui/PageLayout'
import { DocumentsCard } from './overview/DocumentsCard'
import { GoverningLimitsCard } from './overview/GoverningLimitsCard'
import { WaitingRulesCard } from './overview/WaitingRulesCard'
import { policyService } from '@/limits/policyService'
import { PolicyActionsContext, usePolicyActions } from './rules/policyActions'

/** How an organisation's limits come about, and what they are now. */
export function PoliciesPage() {
  const { t } = useTranslation('policies')
  const documents = useLoaded(() => policyService.listPolicyDocuments())
  const rules = useLoaded(() => policyService.listRules())
  // A decision can change what either list shows, so both are fetched again after an action.
  const actions = usePolicyActions(() => Promise.all([documents.reload(), rules.reload()]))
  // Has to stay below the hooks, which React needs in the same order on each render. A failed
  // request counts as an answer too, so a failure does not leave the page loading for good.
  if (!documents.hasAnswered || !rules.hasAnswered) return <LoadingState fullHeight />

  return (
    <PolicyActionsContext value={actions}>
      <PageLayout title={t('title')} subtitle={t('subtitle')}>
        <ErrorMessage>{actions.error}</ErrorMessage>
        <Card title={t('principle.title')} folds="closed">
          {t('principle.body')}
        </Card>
        {rules.value ? (
          <>
            <ErrorMessage>{rules.failure || documents.failure}</ErrorMessage>
            <WaitingRulesCard rules={rules.value} />
            {documents.value && <DocumentsCard documents={documents.value} rules={rules.value} />}
            <GoverningLimitsCard rules={rules.value} />
          </>
        ) : (
          // Without the company's own rules the law's laxer limits would be said to apply.
          <NotLoaded onTryAgain={() => Promise.all([documents.reload(), rules.reload()])}>
            {t('loadError')}
          </NotLoaded>
        )}
      </PageLayout>
    </PolicyActionsContext>
  )
}
