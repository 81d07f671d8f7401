/*
 * Sets out one evaluated limit in up to three lines: the value in force, where it comes from, and
 * the values passed over. If a rule governs, the second line names its document and still gives
 * the baseline; otherwise it gives the baseline's source alone.
 */
import { useTranslation } from 'react-i18next'
import { GovernedByBadge } from '../GovernedByBadge'
import type { LimitEvaluation } from '../limitEvaluation'
import { baselineSourceText, clauseMark, formatLimitValue, limitName } from '../limitTexts'
import styles from './LimitLine.module.css'

/** One limit with its value, who set it, and which values were left aside as too lax. */
export function LimitLine({ limit }: { limit: LimitEvaluation }) {
  const { t, i18n } = useTranslation('policies')
  // Each looser rule is listed with its document and its own value; an empty list leaves the third
  // line out.
  const { parameter, baseline, effective, governingRule, looserRules } = limit
  // Writes the effective, baseline and looser values alike, all in the parameter's unit.
  const show = (value: number) => formatLimitValue(value, parameter.unit, t)
  const source = baselineSourceText(parameter, i18n.language)
  return (
    <div className={styles.limit}>
      <div className={styles.value}>
        <span>{limitName(parameter, i18n.language)}:</span>
        <strong>{show(effective)}</strong>
        <GovernedByBadge rule={governingRule} />
      </div>
      <div className={styles.source}>
        {governingRule
          ? t('panel.policySource', {
              document: governingRule.referenceTitle,
              clause: clauseMark(governingRule.clause),
              baseline: show(baseline),
              source,
            })
          : source}
      </div>
      {looserRules.length > 0 && (
        <div className={styles.looser}>
          {t('panel.looserIgnored', {
            documents: looserRules.map((rule) => `${rule.referenceTitle} (${show(rule.value)})`).join('، '),
          })}
        </div>
      )}
    </div>
  )
}
