import type { ReactNode } from 'react'
import { Link } from 'react-router'
import { isPermitsOnlyRole } from '@/core/roles'
import { TranslatedText } from '@/core/TranslatedText'
import { DotLine } from '@/ui/DotLine'
import type { PermitPart } from './PermitCard'

const KINDS = [
  ['route.pdf.methodStatement', 'METHOD_STATEMENT', '/method-statements/'],
  ['field.riskAssessment', 'RISK_ASSESSMENT', '/risk-assessments/'],
  ['field.liftPlan', 'LIFT_PLAN', '/lift-plans?focus='],
] as const

/** The plans by which the work is done, each kind under its text. Whoever works on permits only cannot open them. */
export const plansOfWork = ({ plans }: PermitPart['permit'], { me }: PermitPart['page']) =>
  KINDS.map(([heading, kind, path]): [typeof heading, ReactNode] => {
    const named = plans.filter((plan) => plan.kind === kind)
    return [
      heading,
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
