import i18next from 'i18next'
import { codeText } from '@/core/codeText'
import type { LiftPlanGap } from '../liftPlanService'
import { listInRefusal } from '../listInRefusal'

const text = (group: string, code = '') => codeText('engineering', group, code)

/** A plan may have several runs of one calculator, each with a label of its own. */
export const nameOfRun = (calculator?: string, label?: string | null) =>
  [text('calc', calculator), label].filter(Boolean).join(' · ')

/** What a plan still lacks, for a page that has fetched the texts of `engineering`. */
export function describeLiftPlanGap({ code, field, calculator, label, check, status }: LiftPlanGap): string {
  if (code === 'FIELD_MISSING') return `${i18next.t('engineering:plan.missing')}: ${text('field', field)}`
  if (code === 'CALCULATION_MISSING') {
    return `${i18next.t('engineering:plan.calcMissing')}: ${text('calc', calculator)}`
  }
  if (code === 'CALCULATION_NOT_VALID') {
    return `${i18next.t('engineering:plan.calcNotValid')}: ${nameOfRun(calculator, label)} (${check ?? status})`
  }
  return text('plan.gap', code)
}

/** A refusal that ends in what is missing, in words; any other refusal as it is. */
export function describeRefusal(refusal: string): string {
  const gaps = listInRefusal<LiftPlanGap>(refusal)
  if (!gaps) return refusal
  return `${i18next.t('engineering:plan.incomplete')}: ${gaps.map(describeLiftPlanGap).join(' · ')}`
}
