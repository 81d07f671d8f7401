import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { codeText } from '@/core/codeText'
import { Card } from '@/ui/Card'
import { SelectField } from '@/ui/SelectField'
import { formatIndicator, LEADING_INDICATOR_ALERT_KEYS, LEADING_INDICATORS } from './cards/leadingIndicators'
import styles from './LeadingIndicatorsCard.module.css'
import { useLeadingIndicators } from './cards/useLeadingIndicators'

const PERIODS = [7, 30, 90, 365]

/** How well accidents are prevented before they happen, over a period to choose. */
export function LeadingIndicatorsCard() {
  const { t } = useTranslation(['hse', 'hseRegisters'])
  const [days, setDays] = useState(30)
  const values = useLeadingIndicators(days)
  const repeated = values?.repeatHazards ?? []
  return (
    <Card>
      <div className={styles.head} data-align="end">
        <b>{t('leading.title')}</b>
        <SelectField
          name="liDays"
          label={t('leading.period')}
          value={String(days)}
          options={PERIODS.map((count) => ({ value: String(count), label: t('leading.days', { count }) }))}
          onChange={({ target }) => setDays(Number(target.value))}
        />
      </div>
      <p className={styles.hint}>{t('leading.hint')}</p>
      {values !== null && (
        <dl className={styles.indicators}>
          {LEADING_INDICATORS.map(({ key, unit }) => (
            <div key={key}>
              <dt>{t(`leading.k.${key}`)}</dt>
              <dd data-alert={LEADING_INDICATOR_ALERT_KEYS.has(key) && Number(values?.[key]) > 0}>
                {formatIndicator(values?.[key], unit)}
              </dd>
            </div>
          ))}
        </dl>
      )}
      {repeated.length > 0 && (
        <p>
          {t('leading.repeat')}:{' '}
          {repeated
            .map(
              ({ category, count }) =>
                `${codeText('hseRegisters', 'observations.categories', category)} ×${count}`,
            )
            .join('، ')}
        </p>
      )}
    </Card>
  )
}
