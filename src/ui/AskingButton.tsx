import { type ReactNode, useState } from 'react'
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
  const [read, setRead] = useState('')
  const isAsking = Boolean(asks) && read === asks
  return (
    <>
      {isAsking && (
        <div role="alert" className={styles.sentence}>
          <Notice tone="danger" title={asks}>
            {instead}
          </Notice>
        </div>
      )}
      <Button
        {...button}
        onClick={(event) => {
          if (!asks || (isAsking && event.detail < 2)) return onClick?.(event)
          // Two quick taps are one press, and a form is not sent by it.
          event.preventDefault()
          setRead(asks)
        }}
      />
    </>
  )
}
