/** What stays free between a panel and the edges of the window. */
const MARGIN = 8
const GAP = { above: 8, below: 10 }

interface Size {
  width: number
  height: number
}

export interface PopupPosition {
  /** The side of its trigger on which the panel opens. */
  side: 'above' | 'below'
  /** Below a trigger, a panel is at least this high, however short the window. */
  minHeight?: number
}

/** Where a panel opens: in line with the start edge of its trigger, and inside the window. */
export function placePopup(
  trigger: Pick<DOMRect, 'top' | 'bottom' | 'left' | 'right'>,
  panel: Size,
  view: Size & { rightToLeft: boolean },
  { side, minHeight = 0 }: PopupPosition,
) {
  const start = view.rightToLeft ? trigger.right - panel.width : trigger.left
  const left = Math.max(MARGIN, Math.min(start, view.width - panel.width - MARGIN))
  if (side === 'above') {
    const top = Math.max(MARGIN, trigger.top - GAP.above - panel.height)
    return { top, left, maxHeight: view.height - 2 * MARGIN }
  }
  const top = trigger.bottom + GAP.below
  return { top, left, maxHeight: Math.max(minHeight, view.height - top - MARGIN) }
}
