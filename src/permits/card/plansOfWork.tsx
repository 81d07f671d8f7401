import type { ReactNode } from 'react'
import { Link } from 'react-router'
import { isPermitsOnlyRole } from '@/core/roles'
import { TranslatedText } from '@/core/TranslatedText'
import { DotLine } from '@/ui/DotLine'
import type { PermitPart } from './PermitCard'

const KINDS = [
  ['ms', 'METHOD_STATEMENT', '/method-statements/'],
  ['ra', 'RISK_ASSESSMENT', '/risk-assessments/'],
  ['liftPlan', 'LIFT_PLAN', '/lift-plans?focus='],
] as const

/** The plans by which the work is done, by the names of their fields. Whoever works on permits only cannot open them. */
export const plansOfWork = ({ plans }: PermitPart['permit'], { me }: PermitPart['page']) =>
  KINDS.map(([field, kind, path]): [typeof field, ReactNode] => {
    const named = plans.filter((plan) => plan.kind === kind)
    return [
      field,
      named.length > 0 && (
        <DotLine>
          {named.map(({ id, title, version }) => {
            const name = (
              <>
                <TranslatedText text={title} /> ({version})
              </>
            )
            return isPermitsOnlyRole(me?.roleKey, me?.isOwner) ? (
              <span key={id}>{name}</span>
            ) : (
              <Link key={id} to={path + id}>
                {name}
              </Link>
            )
          })}
        </DotLine>
      ),
    ]
  })
