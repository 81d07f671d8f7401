import { useRef, type ReactNode } from 'react'
import { createPortal } from 'react-dom'
import styles from './Overlay.module.css'
import { useFocusTrap } from './useFocusTrap'
import { usePressBeside } from './usePressBeside'

interface OverlayProps {
  /** What it is called by screen readers. */
  label: string
  /** On phones it takes the whole screen, wherever it stands. */
  place: 'top' | 'side'
  onClose: () => void
  children: ReactNode
}

/** A tool over the whole page. Rendered only while it is open; Escape and a press beside it close it. */
export function Overlay({ label, place, onClose, children }: OverlayProps) {
  const panel = useRef<HTMLDivElement>(null)
  useFocusTrap(panel, true, onClose)
  const handlePress = usePressBeside(onClose)
  return createPortal(
    <div role="presentation" className={`${styles.backdrop} ${styles[place]}`} onMouseDown={handlePress}>
      <div
        ref={panel}
        role="dialog"
        aria-modal="true"
        aria-label={label}
        tabIndex={-1}
        className={styles.panel}
      >
        {children}
      </div>
    </div>,
    document.body,
  )
}
