/*
 * Draws one evaluated limit as a table row: its name, the baseline with its source, the value in
 * force and what governs it. Nothing is decided here; the evaluation comes in finished and only
 * the wording is added.
 */
import { useTranslation } from 'react-i18next'
import { GovernedByBadge } from '@/limits/GovernedByBadge'
import type { LimitEvaluation } from '@/limits/limitEvaluation'
import tableStyles from '@/ui/Table.module.css'
import { clauseMark } from '@/limits/limitTexts'
import { useLimitTexts } from '@/limits/useLimitTexts'
import styles from './LimitRow.module.css'

export function LimitRow({ limit }: { limit: LimitEvaluation }) {
  const { t } = useTranslation('policies')
  // Without a governingRule the badge stands alone, with no document named below it. Looser rules
  // appear only as a number, and not at all when there are none.
  const { parameter, baseline, effective, governingRule, looserRules } = limit
  // The same withUnit writes the baseline and the effective value, so the two can be compared at a
  // glance.
  const { name, source, withUnit } = useLimitTexts(parameter)
  return (
    <tr className={tableStyles.row}>
      <td>{name}</td>
      <td data-on-phone="field" data-heading={t('limits.baseline')}>
        <div>
          {withUnit(baseline)}
          <div className={styles.detail}>{source}</div>
        </div>
      </td>
      <td data-on-phone="state" className={styles.value}>
        <strong>{withUnit(effective)}</strong>
      </td>
      <td data-on-phone="field" data-heading={t('limits.governedBy')}>
        <div>
          <GovernedByBadge rule={governingRule} />
          {governingRule && (
            <div className={styles.detail}>
              <bdi>{`${governingRule.referenceTitle}${clauseMark(governingRule.clause)}`}</bdi>
            </div>
          )}
          {looserRules.length > 0 && (
            <div className={styles.looser}>{t('limits.looserNote', { count: looserRules.length })}</div>
          )}
        </div>
      </td>
    </tr>
  )
}
