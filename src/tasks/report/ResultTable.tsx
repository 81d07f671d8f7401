import { useTranslation } from 'react-i18next'
import { DocumentTable } from '@/documents/DocumentTable'
import { describeResult } from '../results/describeResult'
import type { CalculationRecord } from '../taskRepository'
import styles from './report.module.css'

/** Every result in a sentence, and below them what qualifies those sentences. */
export function ResultTable({ calculations }: { calculations: CalculationRecord[] }) {
  const { t, i18n } = useTranslation(['tasks', 'policies'])
  const results = calculations.map((calculation) => ({
    id: calculation.id,
    name: `${calculation.calculatorKey} v${calculation.calculatorVersion}`,
    kind: calculation.outputs?.kind,
    ...describeResult(calculation, t, i18n.language),
  }))
  const caveats = results.flatMap(({ kind, caveat }) =>
    caveat && kind ? `${t(`check.${kind}`)}: ${caveat}` : caveat || [],
  )
  // Every result of a task names the same limits.
  const notes = new Set([...caveats, ...results.flatMap(({ companyLimits }) => companyLimits || [])])
  return (
    <>
      <DocumentTable
        rows={results.map(({ report, ...row }) => ({ ...row, content: report }))}
        none={t('report.noCalculations')}
      />
      {[...notes].map((note) => (
        <p key={note} className={styles.small}>
          {note}
        </p>
      ))}
    </>
  )
}
