/*
 * Prints the limits that a task's results were judged by, each with its value, unit and source.
 * They are taken from the first calculation whose outputs hold a list of limits, and the other
 * calculations are not compared with it. Without any fact to show, the whole section is left out,
 * heading included.
 */
import { useTranslation } from 'react-i18next'
import { DocumentFacts } from '@/documents/DocumentFacts'
import { DocumentSection } from '@/documents/DocumentSection'
import { baselineSourceText } from '@/limits/baselineSourceText'
import { findGovernedParameter } from '@/limits/governedParameters'
import type { GoverningLimitEntry } from '@/limits/limitEvaluation'
import { clauseMark, formatLimitValue, limitName } from '@/limits/limitTexts'
import type { CalculationRecord } from '../taskRepository'
import styles from './report.module.css'

/** Every result of a task was judged by the same limits. The controls speak of them without their numbers. */
const limitsOf = (calculations: CalculationRecord[]) =>
  calculations
    .map(({ outputs }) => outputs?.governingLimits)
    .find((limits): limits is GoverningLimitEntry[] => Array.isArray(limits)) ?? []

/** The numbers that governed the work, each with who set it. */
export function LimitFacts({ calculations }: { calculations: CalculationRecord[] }) {
  const { t, i18n } = useTranslation(['tasks', 'limits'])
  const facts = limitsOf(calculations).flatMap(({ key, effective, governedBy, referenceTitle, clause }) => {
    const parameter = findGovernedParameter(key)
    // A key that is not among the governed parameters has no name or unit to print, so `flatMap`
    // drops it with the empty list.
    if (!parameter) return []
    // A limit set by policy names its document and clause, and a missing title leaves just the
    // clause mark. Any other limit cites the source of the parameter's baseline.
    const source =
      governedBy === 'POLICY'
        ? `${referenceTitle ?? ''}${clauseMark(clause)}`
        : baselineSourceText(parameter, i18n.language)
    const value = (
      <>
        {formatLimitValue(effective, parameter.unit, t)} <bdi className={styles.source}>({source})</bdi>
      </>
    )
    return { name: limitName(parameter, i18n.language), value }
  })
  if (!facts.length) return null
  return (
    <DocumentSection title={t('report.limits')}>
      <DocumentFacts facts={facts} />
    </DocumentSection>
  )
}
