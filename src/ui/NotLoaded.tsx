import { useState, type ReactNode } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from './Button'
import styles from './NotLoaded.module.css'

interface NotLoadedProps {
  /** What is missing on the page. */
  children: ReactNode
  onTryAgain: () => Promise<unknown>
}

/** Stands where a part of a page is missing: a line and no alert, which somebody without a network would have to close on every page. */
export function NotLoaded({ children, onTryAgain }: NotLoadedProps) {
  const { t } = useTranslation('common')
  const [isTrying, setTrying] = useState(false)
  const handleClick = async () => {
    setTrying(true)
    await onTryAgain()
    setTrying(false)
  }
  return (
    <div role="status" className={styles.notice}>
      <span>{children}</span>
      <Button variant="ghost" size="sm" loading={isTrying} onClick={handleClick}>
        {t('pageLoad.retry')}
      </Button>
    </div>
  )
}
