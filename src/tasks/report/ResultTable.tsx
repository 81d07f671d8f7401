/*
 * Lists a task's calculations in a document table, one row for each. `describeResult` puts the
 * stored record into words, and `Result` lays them out: the sentence with its verdict, then what
 * could not be judged, then a caveat.
 */
import { useTranslation } from 'react-i18next'
import { DocumentState } from '@/documents/DocumentState'
import { DocumentTable } from '@/documents/DocumentTable'
import { describeResult } from '../results/describeResult'
import type { CalculationRecord } from '../taskRepository'
import styles from './report.module.css'

/**
 * A missing value and an open decision share a tone. The verdict's text tells them apart.
 */
const TONES = { NOT_MET: 'stop', TO_PROVIDE: 'attention', DECIDE: 'attention', MET: 'ok' } as const

/** One result in a sentence, with what it means and what it could not judge. */
function Result({ calculation }: { calculation: CalculationRecord }) {
  const { t, i18n } = useTranslation(['tasks', 'taskResults', 'limits'])
  // The verdict and the caveat may be absent and then leave no trace. The unjudged texts serve as
  // keys, so they have to differ within one result.
  const { report, verdict, unjudged, caveat } = describeResult(calculation, t, i18n.language)
  // Outputs may be missing, and then the sentence stands without the name of its check. A kind
  // without a translation is shown as it is stored.
  const kind = calculation.outputs?.kind
  return (
    <>
      <div className={styles.result}>
        <span>
          {kind && <b>{t(`check.${kind}`, { defaultValue: kind })}: </b>}
          {report}
        </span>
        {verdict && <DocumentState tone={TONES[verdict]} text={t(`taskResults:verdict.${verdict}`)} />}
      </div>
      {unjudged.map(({ text }) => (
        <div key={text} className={styles.unjudged}>
          {text}
        </div>
      ))}
      {caveat && <div className={styles.small}>{caveat}</div>}
    </>
  )
}

/**
 * The row's name joins the calculator's key and version, so key `k` in version 2 reads `k v2`.
 * Results of different versions can thus be told apart on paper.
 */
export function ResultTable({ calculations }: { calculations: CalculationRecord[] }) {
  const { t } = useTranslation('tasks')
  return (
    <DocumentTable
      rows={calculations.map((calculation) => ({
        id: calculation.id,
        name: `${calculation.calculatorKey} v${calculation.calculatorVersion}`,
        content: <Result calculation={calculation} />,
      }))}
      none={t('report.noCalculations')}
    />
  )
}
