import { useId, type ReactNode } from 'react'
import { createPortal } from 'react-dom'
import { useTranslation } from 'react-i18next'
import { IconButton } from './IconButton'
import styles from './Modal.module.css'
import { moveFocusTo } from './moveFocusTo'
import { usePressBeside } from './usePressBeside'

export interface ModalProps {
  isOpen: boolean
  onClose: () => void
  title: ReactNode
  children: ReactNode
  footer?: ReactNode
  size?: 'sm' | 'md' | 'lg'
  /** Without it only the footer's own buttons end the dialog. */
  closable?: boolean
}

let openModals = 0

/** Nothing behind a dialog can be reached, by no key and by no voice. Alerts and alarms stand outside the page. */
function holdPage(change: 1 | -1) {
  openModals += change
  document.getElementById('root')?.toggleAttribute('inert', openModals > 0)
}

/** Left behind, the focus would press the button that opened the dialog once more. */
function takeOver(panel: HTMLElement | null) {
  const returnFocus = moveFocusTo(panel)
  holdPage(1)
  return () => {
    holdPage(-1)
    returnFocus()
  }
}

export function Modal({ isOpen, ...dialog }: ModalProps) {
  return isOpen && createPortal(<OpenModal {...dialog} />, document.body)
}

function OpenModal({
  onClose,
  title,
  children,
  footer,
  size = 'sm',
  closable = true,
}: Omit<ModalProps, 'isOpen'>) {
  const { t } = useTranslation('common')
  const titleId = useId()
  const handlePress = usePressBeside(onClose)
  return (
    <div role="presentation" className={styles.backdrop} onMouseDown={closable ? handlePress : undefined}>
      <div
        ref={takeOver}
        role="dialog"
        aria-modal="true"
        aria-labelledby={titleId}
        tabIndex={-1}
        className={`${styles.panel} ${styles[size]}`}
      >
        <header className={styles.header}>
          <h2 id={titleId} className={styles.title}>
            {title}
          </h2>
          {closable && (
            <IconButton small label={t('actions.close')} onClick={onClose}>
              ×
            </IconButton>
          )}
        </header>
        <div className={styles.body}>{children}</div>
        {footer && <footer className={styles.footer}>{footer}</footer>}
      </div>
    </div>
  )
}
