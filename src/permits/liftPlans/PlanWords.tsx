/*
 * Shows a plan's permit, details, people and checks on screen as one foldable list of facts.
 * Unlike the printed document it passes on a row for each detail field, filled in or not, and
 * sends the text through `TranslatedText`. A third entry of true in a row marks long content.
 */
import { useTranslation } from 'react-i18next'
import { Link } from 'react-router'
import { codeText } from '@/core/codeText'
import { TranslatedText } from '@/core/TranslatedText'
import { DotLine } from '@/ui/DotLine'
import { Facts } from '@/ui/Facts'
import { Fold } from '@/ui/Fold'
import type { LiftPlan } from '../liftPlanService'
import { LIFT_PLAN_DETAIL_FIELDS } from './liftPlanFields'

/** What a plan says of its lift, open for whoever has to judge it. */
export function PlanWords({ plan }: { plan: LiftPlan }) {
  const { t } = useTranslation('engineering')
  const { status, permitId, permitNumber, machines, details, personnel, prestartChecks } = plan
  // The key makes React build a new `Fold` when the machines change, so `startsOpen` is applied
  // afresh even if the reader had closed it. The two statuses are those in which `offeredActions`
  // has a review or an approval to offer.
  return (
    // Another crane is read before it is approved.
    <Fold
      key={String(machines)}
      title={t('plan.printTitle')}
      startsOpen={status === 'SUBMITTED' || status === 'REVIEWED'}
    >
      <Facts
        facts={[
          [
            t('plan.permit'),
            permitId && (
              <DotLine>
                <Link to={`/permits?focus=${permitId}`}>{permitNumber}</Link>
                {machines}
              </DotLine>
            ),
          ],
          ...LIFT_PLAN_DETAIL_FIELDS.map(
            ({ key, isLong }) =>
              [
                codeText('engineering', 'field', key),
                details[key] && <TranslatedText text={details[key]} />,
                isLong,
              ] as const,
          ),
          [
            t('plan.personnel'),
            personnel
              .map(({ role, name }) => `${codeText('engineering', 'role', role)}: ${name}`)
              .join(' · '),
            true,
          ],
          [
            t('plan.checks'),
            prestartChecks.map(({ item, done }) => `${done ? '✓' : '—'} ${item}`).join(' · '),
            true,
          ],
        ]}
      />
    </Fold>
  )
}
