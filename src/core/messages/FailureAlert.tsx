/*
 * Shows a failure in a modal box drawn into the document body. FailureAlert holds the one piece of
 * state, whether the box was closed, and hands its setter down to OpenAlert. The button, the keys,
 * the focus trap and a press on the backdrop share that one callback. Once it has run, nothing is
 * rendered.
 */
import { useCallback, useEffect, useRef, useState, type ReactNode, type RefObject } from 'react'
import { createPortal } from 'react-dom'
import { useTranslation } from 'react-i18next'
import { TriangleAlert } from 'lucide-react'
import { Button } from '@/ui/Button'
import { holdsKeys, useFocusTrap } from '@/ui/useFocusTrap'
import { usePressBeside } from '@/ui/usePressBeside'
import styles from './FailureAlert.module.css'

/** Enter and Escape belong to the alert alone: the form or panel beneath must not take them too. */
function useClosingKeys(box: RefObject<Element | null>, close: () => void) {
  useEffect(() => {
    const handleKey = (event: KeyboardEvent) => {
      if (event.key !== 'Enter' && event.key !== 'Escape') return
      // Keys pass through untouched unless the box holds them.
      if (!holdsKeys(box.current)) return
      // A held key is swallowed too, though it does not close the box. Enter on the focused button
      // closes through this handler and not through a click.
      event.preventDefault()
      event.stopPropagation()
      // Ignore a key that is still held down from the action that failed.
      if (!event.repeat) close()
    }
    // Listening in the capture phase lets this run before handlers deeper in the page, so stopping
    // the event keeps it from them. Removal needs the same flag.
    document.addEventListener('keydown', handleKey, true)
    return () => document.removeEventListener('keydown', handleKey, true)
  }, [box, close])
}

function OpenAlert({ onClose, children }: { onClose: () => void; children: ReactNode }) {
  const { t } = useTranslation('common')
  const box = useRef<HTMLDivElement>(null)
  const button = useRef<HTMLButtonElement>(null)
  useClosingKeys(box, onClose)
  useFocusTrap(box, true, onClose)
  const handlePress = usePressBeside(onClose)
  useEffect(() => button.current?.focus(), [])
  return (
    <div role="presentation" className={styles.backdrop} onMouseDown={handlePress}>
      <div
        ref={box}
        role="alertdialog"
        aria-modal="true"
        aria-labelledby="norva-error-title"
        aria-describedby="norva-error-body"
        tabIndex={-1}
        className={styles.box}
      >
        <span className={styles.badge}>
          <TriangleAlert size={28} aria-hidden />
        </span>
        <h2 id="norva-error-title" className={styles.title}>
          {t('errorDialog.title')}
        </h2>
        <div id="norva-error-body" className={styles.body}>
          {children}
        </div>
        <div className={styles.footer}>
          <Button ref={button} onClick={onClose}>
            {t('errorDialog.ok')}
          </Button>
        </div>
      </div>
    </div>
  )
}

/** Stands over everything until the user has closed it. Mount it anew for another failure. */
export function FailureAlert({ children }: { children: ReactNode }) {
  const [isClosed, setClosed] = useState(false)
  // A stable callback keeps the key listener from being removed and added again at each render.
  const close = useCallback(() => setClosed(true), [])
  if (isClosed) return null
  return createPortal(<OpenAlert onClose={close}>{children}</OpenAlert>, document.body)
}
