import { useRef, useState } from 'react'

const LEAVING_MS = 150

/** Opens a card while the mouse rests on it or on its trigger. Without a mouse nothing happens by itself. */
export function useHoverCard(setOpen: (isOpen: boolean) => void) {
  const [isUsed] = useState(() => window.matchMedia?.('(hover: hover) and (pointer: fine)').matches ?? false)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const handlers = isUsed
    ? {
        onMouseEnter: () => {
          clearTimeout(timer.current)
          setOpen(true)
        },
        onMouseLeave: () => {
          timer.current = setTimeout(() => setOpen(false), LEAVING_MS)
        },
      }
    : {}
  return { isUsed, handlers }
}
