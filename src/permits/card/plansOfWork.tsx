/*
 * Sorts a permit's plans into the kinds of KINDS and pairs each heading key with a line of titles
 * and versions.
 */
import type { ReactNode } from 'react'
import { Link } from 'react-router'
import { recordPage } from '@/core/recordPages'
import { TranslatedText } from '@/core/TranslatedText'
import { DotLine } from '@/ui/DotLine'
import type { Permit } from '../permitRecords'

const KINDS = [
  ['route.pdf.methodStatement', 'METHOD_STATEMENT'],
  ['field.riskAssessment', 'RISK_ASSESSMENT'],
  ['field.liftPlan', 'LIFT_PLAN'],
] as const

/** The plans by which the work is done, each kind under its text. */
export const plansOfWork = ({ plans }: Permit) =>
  KINDS.map(([heading, kind]): [typeof heading, ReactNode] => {
    // A kind without plans keeps its heading and gets false as content, so the result has the
    // length and order of KINDS.
    const named = plans.filter((plan) => plan.kind === kind)
    return [
      heading,
      named.length > 0 && (
        <DotLine>
          {named.map(({ id, title, version, isPrivate }) => {
            const name = (
              <>
                <TranslatedText text={title} /> ({version})
              </>
            )
            // A private plan is named but not linked. Both branches carry the key, because either
            // can be the outer element of the list.
            return isPrivate ? (
              <span key={id}>{name}</span>
            ) : (
              <Link key={id} to={recordPage(kind, id)!}>
                {name}
              </Link>
            )
          })}
        </DotLine>
      ),
    ]
  })
