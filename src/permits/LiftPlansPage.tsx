/*
 * Lists lift plans as a register, with an editor for one plan and the details of each under its
 * entry. useRegister holds the shared state, and its form, entries, action and reload are handed
 * on to the parts that need them. Actions on a plan start in LiftPlanDetails, which reports back
 * through onChanged: with the id of a revision the page goes on to that one, and without an id it
 * reloads the list.
 */
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { useAuth } from '@/core/auth'
import { RegisterPage } from '@/core/RegisterPage'
import { canWriteRecords } from '@/core/roles'
import { useRegister } from '@/core/useRegister'
import { TranslatedText } from '@/core/TranslatedText'
import { DotLine } from '@/ui/DotLine'
import { Emphasis } from '@/ui/Emphasis'
import { Note } from '@/ui/Note'
import { RecordEntry } from '@/ui/RecordEntry'
import { StatusBadge } from '@/ui/StatusBadge'
import { type LiftPlan, liftPlanService } from './liftPlanService'
import { describeRefusal } from './liftPlans/describeLiftPlanGap'
import { LiftPlanDetails } from './liftPlans/LiftPlanDetails'
import { LiftPlanEditor } from './liftPlans/LiftPlanEditor'

/**
 * Any status not named here is shown as PENDING. Only the badge's look is shared, for its text
 * still comes from the plan's own status.
 */
const BADGES: Partial<Record<LiftPlan['status'], string>> = {
  APPROVED: 'VALID',
  REJECTED: 'REJECTED',
  SUPERSEDED: 'CLOSED',
}

/** How each lift will be made, with the numbers behind it. */
export function LiftPlansPage() {
  const { t } = useTranslation(['engineering', 'common', 'registers'])
  const { profile } = useAuth()
  const plans = useRegister(
    () => liftPlanService.list(),
    ({ planNumber, title, permitNumber }) => [planNumber, title, permitNumber],
  )
  // The refusal is put into words in a copy made for RegisterPage, while the details get the
  // action as it is. The editor is keyed by the plan's id, so that going from one plan to another
  // starts it afresh and carries no entries over.
  return (
    <RegisterPage
      register={{ ...plans, action: { ...plans.action, error: describeRefusal(plans.action.error) } }}
      texts={{
        title: t('plan.title'),
        subtitle: t('plan.subtitle'),
        search: t('common:search'),
        add: t('plan.new'),
        none: t('plan.empty'),
        notLoaded: t('registers:loadError'),
      }}
      totals={
        <Note>
          {t('plan.basis')} <Link to="/calculators">{t('title')}</Link>
        </Note>
      }
      canAdd={canWriteRecords(profile?.roleKey)}
      renderForm={(plan) => <LiftPlanEditor key={plan.id} plan={plan} {...plans.form} />}
    >
      {(plan) => (
        <RecordEntry
          {...plans.entry(plan)}
          title={<TranslatedText text={plan.title} />}
          state={
            <StatusBadge status={BADGES[plan.status] ?? 'PENDING'}>{t(`plan.st.${plan.status}`)}</StatusBadge>
          }
          details={
            <DotLine>
              {`${plan.planNumber} r${plan.revision}`}
              {plan.permitNumber}
              {plan.liftCategory && t(`plan.cat.${plan.liftCategory}`)}
              {plan.gaps.length > 0 && (
                <Emphasis tone="danger">{t('plan.gapsCount', { count: plan.gaps.length })}</Emphasis>
              )}
            </DotLine>
          }
        >
          <LiftPlanDetails
            plan={plan}
            action={plans.action}
            onChanged={(revisionId) => (revisionId ? plans.form.onSaved(revisionId) : plans.reload())}
            onEdit={() => plans.edit(plan)}
          />
        </RecordEntry>
      )}
    </RegisterPage>
  )
}
