import type { ReactNode } from 'react'
import styles from './ErrorMessage.module.css'
import { FailureText } from './FailureText'
import { FailureAlert } from './messages/FailureAlert'

/**
 * Shows why something failed, in the user's language: as a line and as an alert to close. Place it always, with the
 * failure text or ''. The alert opens again for another text, or when the text was '' in between.
 */
export function ErrorMessage({ children }: { children?: ReactNode }) {
  const failure = typeof children === 'string' ? children : ''
  if (!children) return null
  const content = failure ? <FailureText>{failure}</FailureText> : children
  return (
    <>
      <p role="status" className={styles.line}>
        {content}
      </p>
      <FailureAlert key={failure}>{content}</FailureAlert>
    </>
  )
}
