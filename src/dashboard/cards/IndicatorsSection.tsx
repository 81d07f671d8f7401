import { useTranslation } from 'react-i18next'
import { formatIndicator, LEADING_INDICATORS, type LeadingIndicatorValues } from './leadingIndicators'
import { OpenLink } from './OpenLink'
import styles from './sections.module.css'

export function IndicatorsSection({ values }: { values?: LeadingIndicatorValues | null }) {
  const { t } = useTranslation('hse')
  return (
    <>
      {values && (
        <dl className={styles.indicators}>
          {LEADING_INDICATORS.map(({ key, unit }) => (
            <div key={key}>
              <dt>{t(`leading.k.${key}`)}</dt>
              <dd>{formatIndicator(values[key], unit)}</dd>
            </div>
          ))}
        </dl>
      )}
      <OpenLink page="/hse" />
    </>
  )
}
