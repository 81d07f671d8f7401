/*
 * Shows the value in force for each limit, in one table body per activity. Rules are first
 * narrowed to those of active documents, then converted and evaluated together, and each result
 * goes to a LimitRow.
 */
import { useTranslation } from 'react-i18next'
import { Card } from '@/ui/Card'
import { stopWhileWide } from '@/ui/stopWhileWide'
import tableStyles from '@/ui/Table.module.css'
import { evaluateLimits } from '@/limits/limitEvaluation'
import { toLimitRule, type PolicyRule } from '@/limits/policyRule'
import styles from './GoverningLimitsCard.module.css'
import { LimitRow } from './LimitRow'

/**
 * Serves as the translation keys of the headings and, by its length, as the width of the activity
 * rows. The order has to match the cells that LimitRow draws.
 */
const COLUMNS = ['parameter', 'baseline', 'applied', 'governedBy'] as const

/** Every limit as it applies across the organisation, by activity. */
export function GoverningLimitsCard({ rules }: { rules: readonly PolicyRule[] }) {
  const { t } = useTranslation('policies')
  // Tests the status of the rule's document. This has to come before the evaluation, since
  // afterwards a rule of an inactive document could already be the governing one.
  const counting = rules.filter(({ referenceStatus }) => referenceStatus === 'APPROVED_ACTIVE')
  const limits = evaluateLimits(counting.map(toLimitRule))
  // A Set keeps the first occurrence, so activities follow the order of the limits: a, b, a gives
  // the groups a and b, with both limits of a in the first.
  const activities = [...new Set(limits.map(({ parameter }) => parameter.activityKey))]
  return (
    <Card title={t('limits.title')} note={t('limits.subtitle')}>
      <div ref={stopWhileWide} className={tableStyles.frame}>
        <table className={`${tableStyles.table} ${tableStyles.listed} ${styles.table}`}>
          <thead>
            <tr>
              {COLUMNS.map((column) => (
                <th key={column} scope="col">
                  {t(`limits.${column}`)}
                </th>
              ))}
            </tr>
          </thead>
          {activities.map((activity) => (
            <tbody key={activity}>
              <tr>
                <th colSpan={COLUMNS.length} scope="rowgroup" className={styles.activity}>
                  {t(`activity.${activity}`)}
                </th>
              </tr>
              {limits
                .filter(({ parameter }) => parameter.activityKey === activity)
                .map((limit) => (
                  <LimitRow key={limit.parameter.key} limit={limit} />
                ))}
            </tbody>
          ))}
        </table>
      </div>
    </Card>
  )
}
