import { useRef } from 'react'
import { drawLine, startLine, type PenEvent } from './canvas'

/** What a surface needs to be drawn on. `onDraw` is called with every line. */
export function usePen(onDraw: () => void) {
  /** The finger that draws; a palm beside it does not. */
  const pen = useRef<number | null>(null)
  return {
    onPointerDown: (event: PenEvent) => {
      if (pen.current !== null) return
      pen.current = event.pointerId
      event.currentTarget.setPointerCapture(event.pointerId)
      startLine(event)
    },
    onPointerMove: (event: PenEvent) => {
      if (event.pointerId !== pen.current) return
      drawLine(event)
      onDraw()
    },
    onLostPointerCapture: (event: PenEvent) => {
      if (event.pointerId === pen.current) pen.current = null
    },
  }
}
