import i18next from 'i18next'
import { ok } from '@/core/serviceResult'
import { printWhenReady } from '@/documents/printWhenReady'
import { organizationService } from '@/organisation/organizationService'
import type { LiftPlan } from '../liftPlanService'

/** Prints a plan as it is stored. Call it in the press itself, or phones refuse the window. */
export const printLiftPlan = (plan: LiftPlan) =>
  printWhenReady(async () => {
    const [{ LiftPlanDocument }, { data }] = await Promise.all([
      import('./LiftPlanDocument'),
      organizationService.getCurrentOrganization(),
    ])
    return ok({
      title: `${plan.planNumber} r${plan.revision}`,
      content: <LiftPlanDocument plan={plan} organization={data?.name ?? ''} />,
    })
  }, i18next.t('engineering:plan.windowRefused'))
