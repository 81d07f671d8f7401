import { useTranslation } from 'react-i18next'
import { ErrorMessage } from '@/core/ErrorMessage'
import { useLoaded } from '@/core/useLoaded'
import { Card } from '@/ui/Card'
import { LoadingState } from '@/ui/LoadingState'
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
  const actions = usePolicyActions(() => Promise.all([documents.reload(), rules.reload()]))
  if (!documents.hasAnswered || !rules.hasAnswered) return <LoadingState fullHeight />

  const listed = rules.value ?? []
  return (
    <PolicyActionsContext value={actions}>
      <PageLayout title={t('title')} subtitle={t('subtitle')}>
        <ErrorMessage>{actions.error || rules.failure || documents.failure}</ErrorMessage>
        <Card title={t('principle.title')} folds="closed">
          {t('principle.body')}
        </Card>
        <WaitingRulesCard rules={listed} />
        <DocumentsCard documents={documents.value ?? []} rules={listed} />
        <GoverningLimitsCard rules={listed} />
      </PageLayout>
    </PolicyActionsContext>
  )
}
