/*
 * Renders one stored calculation. The wording is worked out by describeResult, and this component
 * decides just which of its parts appear: a missing sentence, verdict, caveat or company limit
 * leaves no empty element behind.
 */
import { useTranslation } from 'react-i18next'
import { placeOfResult } from '../assessment/assessTask'
import { describeResult } from '../results/describeResult'
import type { CalculationRecord } from '../taskRepository'
import styles from './detail.module.css'
import { VerdictBadge } from './VerdictBadge'

/** One result in a sentence: what it means, what it could not judge, and which of the company's limits governed it. */
export function CalculationResultCard({ calculation }: { calculation: CalculationRecord }) {
  const { t, i18n } = useTranslation(['tasks', 'taskResults', 'limits'])
  // The language is handed over beside the translator, so the description is computed again when
  // the interface language changes.
  const { card, verdict, unjudged, caveat, companyLimits } = describeResult(calculation, t, i18n.language)
  // The id comes from the helper of the assessment module, so a link built with the same helper
  // lands here; an id written by hand would break it.
  return (
    <div id={placeOfResult(calculation.id)} className={styles.result}>
      <div className={styles.small}>
        <bdi>{`${calculation.calculatorKey} v${calculation.calculatorVersion}`}</bdi>
      </div>
      <div className={styles.judgement}>
        {card && <div className={styles.sentence}>{card}</div>}
        {verdict && <VerdictBadge verdict={verdict} />}
      </div>
      {unjudged.map(({ text }) => (
        <div key={text} className={styles.unjudged}>
          {text}
        </div>
      ))}
      {caveat && <div className={styles.small}>{caveat}</div>}
      {companyLimits && <div className={styles.small}>{companyLimits}</div>}
    </div>
  )
}
