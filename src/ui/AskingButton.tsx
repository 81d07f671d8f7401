import { type ReactNode, useState } from 'react'
import { useTranslation } from 'react-i18next'
import styles from './AskingButton.module.css'
import { Button, type ButtonProps } from './Button'
import { Notice } from './Notice'

interface AskingButtonProps extends ButtonProps {
  /** What somebody has to know before they go on. Without it the first press counts. */
  asks: string | null | undefined | false
  /** What can be done about that instead, beside the sentence. */
  instead?: ReactNode
}

/** A button that first shows a sentence in red, and acts at the second press. Another sentence is shown again. */
export function AskingButton({ asks, instead, onClick, ...button }: AskingButtonProps) {
  const { t } = useTranslation('common')
  const [read, setRead] = useState('')
  const [isSure, setSure] = useState(false)
  // Where the same button does and undoes something, it asks each time.
  if (read && !asks) setRead('')
  const isAsking = Boolean(asks) && read === asks
  return (
    <>
      {isAsking && (
        <div role="alert" className={styles.sentence}>
          <Notice tone="danger" title={asks}>
            {instead}
            {/* From the second press on it may be done. The line keeps its place: nothing moves under a double tap. */}
            <span className={isSure ? styles.past : undefined}>{t('pressAgain')}</span>
          </Notice>
        </div>
      )}
      <Button
        {...button}
        onClick={(event) => {
          const goesOn = !asks || (isAsking && event.detail < 2)
          setSure(goesOn)
          if (goesOn) return onClick?.(event)
          // Two quick taps are one press, and a form is not sent by it.
          event.preventDefault()
          setRead(asks)
        }}
      />
    </>
  )
}
