import { useTranslation } from 'react-i18next'
import { describeResult } from '../results/describeResult'
import type { CalculationRecord } from '../taskRepository'
import styles from './detail.module.css'

/** One result in a sentence, with what its calculator adds to it and the company's limits that governed it. */
export function CalculationResultCard({ calculation }: { calculation: CalculationRecord }) {
  const { t, i18n } = useTranslation(['tasks', 'policies'])
  const { card, caveat, companyLimits } = describeResult(calculation, t, i18n.language)
  return (
    <div className={styles.result}>
      <div className={styles.small}>
        <bdi>{`${calculation.calculatorKey} v${calculation.calculatorVersion}`}</bdi>
      </div>
      {card && <div className={styles.sentence}>{card}</div>}
      {caveat && <div className={styles.small}>{caveat}</div>}
      {companyLimits && <div className={styles.small}>{companyLimits}</div>}
    </div>
  )
}
