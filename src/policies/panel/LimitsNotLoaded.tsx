import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '@/ui/Button'
import styles from './LimitsNotLoaded.module.css'

/** A line and no alert: whoever plans without a network would otherwise have to close one on every form. */
export function LimitsNotLoaded({ onTryAgain }: { onTryAgain: () => Promise<void> }) {
  const { t } = useTranslation('policies')
  const [isTrying, setTrying] = useState(false)
  const handleClick = async () => {
    setTrying(true)
    await onTryAgain()
    setTrying(false)
  }
  return (
    <div role="status" className={styles.notice}>
      <span>{t('panel.notLoaded')}</span>
      <Button variant="ghost" size="sm" loading={isTrying} onClick={handleClick}>
        {t('panel.tryAgain')}
      </Button>
    </div>
  )
}
