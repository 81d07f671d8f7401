/*
 * Shows one evaluated limit: its value and badge, then where the value comes from, then the rules
 * that were too lax. All values pass through `withUnit`, so they are written alike.
 */
import { useTranslation } from 'react-i18next'
import { GovernedByBadge } from '../GovernedByBadge'
import type { LimitEvaluation } from '../limitEvaluation'
import { clauseMark } from '../limitTexts'
import { useLimitTexts } from '../useLimitTexts'
import styles from './LimitLine.module.css'

/** One limit with its value, who set it, and which values were left aside as too lax. */
export function LimitLine({ limit }: { limit: LimitEvaluation }) {
  const { t } = useTranslation('limits')
  // `governingRule` is null when the law governs, and `effective` then equals `baseline`. The
  // baseline is therefore written out only beside a governing rule, while looser rules can be
  // listed in either case.
  const { parameter, baseline, effective, governingRule, looserRules } = limit
  const { name, source, withUnit } = useLimitTexts(parameter)
  return (
    <div className={styles.limit}>
      <div className={styles.value}>
        <span>{name}:</span>
        <strong>{withUnit(effective)}</strong>
        <GovernedByBadge rule={governingRule} />
      </div>
      <div className={styles.source}>
        {governingRule
          ? t('panel.policySource', {
              document: governingRule.referenceTitle,
              clause: clauseMark(governingRule.clause),
              baseline: withUnit(baseline),
              source,
            })
          : source}
      </div>
      {looserRules.length > 0 && (
        <div className={styles.looser}>
          {t('panel.looserIgnored', {
            documents: looserRules
              .map((rule) => `${rule.referenceTitle} (${withUnit(rule.value)})`)
              .join('، '),
          })}
        </div>
      )}
    </div>
  )
}
