import { useTranslation } from 'react-i18next'
import styles from '../entries.module.css'
import type { GovernedParameter } from '../governedParameters'
import { useLimitTexts } from '../useLimitTexts'

/** What the law or standard asks for, to compare with. */
export function BaselineLine({ parameter }: { parameter: GovernedParameter }) {
  const { t } = useTranslation('policies')
  const { source, withUnit } = useLimitTexts(parameter)
  return (
    <p className={styles.detail}>
      {t('document.baselineIs', { value: withUnit(parameter.baseline), source })}
    </p>
  )
}
