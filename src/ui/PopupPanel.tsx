import { useCallback, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import type { ReactNode, RefObject } from 'react'
import { createPortal } from 'react-dom'
import { isTyping } from './moveFocusTo'
import styles from './PopupPanel.module.css'
import { placePopup, type PopupPosition } from './popupPlacement'
import { useFocusTrap } from './useFocusTrap'

interface PopupPanelProps extends PopupPosition {
  /** The button that opened the panel. */
  trigger: RefObject<HTMLElement | null>
  label: string
  width: number
  onClose: () => void
  children: ReactNode
}

function place(panel: HTMLElement, trigger: HTMLElement, position: PopupPosition) {
  const size = { width: panel.offsetWidth, height: panel.offsetHeight }
  const view = {
    width: window.innerWidth,
    height: window.innerHeight,
    rightToLeft: document.documentElement.dir === 'rtl',
  }
  const { top, left, maxHeight } = placePopup(trigger.getBoundingClientRect(), size, view, position)
  Object.assign(panel.style, { top: `${top}px`, left: `${left}px`, maxHeight: `${maxHeight}px` })
}

/** Keeps the panel beside its trigger while the page scrolls, the window changes or the panel grows. */
function usePlacement(
  panel: RefObject<HTMLElement | null>,
  trigger: RefObject<HTMLElement | null>,
  position: PopupPosition,
) {
  useLayoutEffect(() => {
    const placeAgain = () => {
      if (panel.current && trigger.current) place(panel.current, trigger.current, position)
    }
    placeAgain()
    const growth = new ResizeObserver(placeAgain)
    if (panel.current) growth.observe(panel.current)
    window.addEventListener('resize', placeAgain)
    document.addEventListener('scroll', placeAgain, true)
    return () => {
      growth.disconnect()
      window.removeEventListener('resize', placeAgain)
      document.removeEventListener('scroll', placeAgain, true)
    }
    // After every render: a change of language moves the trigger to the other side.
  })
}

/** Calls back on a press elsewhere; a dialog that the panel itself has opened counts as inside. */
function useOutsidePress(trigger: RefObject<HTMLElement | null>, onPress: () => void) {
  const pressedInside = useRef(false)
  const handlePress = useEffectEvent((event: MouseEvent) => {
    if (!pressedInside.current && !trigger.current?.contains(event.target as Node)) onPress()
    pressedInside.current = false
  })
  useEffect(() => {
    const listener = (event: MouseEvent) => handlePress(event)
    document.addEventListener('mousedown', listener)
    return () => document.removeEventListener('mousedown', listener)
  }, [])
  return () => {
    pressedInside.current = true
  }
}

/** A panel over the page, beside the button that opened it. Rendered only while it is open. */
export function PopupPanel({ trigger, label, width, onClose, children, side, minHeight }: PopupPanelProps) {
  const panel = useRef<HTMLDialogElement>(null)
  // An alert among the children must open after the panel, or it would lose its keys to it.
  const [isOpen, setOpen] = useState(false)
  const handleOpen = useCallback((element: HTMLDialogElement | null) => {
    panel.current = element
    setOpen(element !== null)
  }, [])
  usePlacement(panel, trigger, { side, minHeight })
  // A mouse that comes to rest on a trigger must not take the field from whoever is typing.
  const [wasTyping] = useState(isTyping)
  useFocusTrap(panel, !wasTyping, onClose)
  const handleInsidePress = useOutsidePress(trigger, onClose)
  return createPortal(
    <div role="presentation" onMouseDown={handleInsidePress}>
      <dialog
        open
        ref={handleOpen}
        className={styles.panel}
        style={{ width }}
        aria-modal="true"
        aria-label={label}
        tabIndex={-1}
      >
        {isOpen && children}
      </dialog>
    </div>,
    document.body,
  )
}
