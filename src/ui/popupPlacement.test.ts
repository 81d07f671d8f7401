import { expect, test } from 'vitest'
import { placePopup, type PopupPosition } from './popupPlacement'

const PHONE = { width: 360, height: 640 }
const PANEL = { width: 260, height: 300 }

/** A button of 100 by 40. */
const buttonAt = (left: number, top: number) => ({ left, top, right: left + 100, bottom: top + 40 })

test.each<[string, ReturnType<typeof buttonAt>, PopupPosition, 'ltr' | 'rtl', object]>([
  [
    'above, in line with the left edge',
    buttonAt(20, 500),
    { side: 'above' },
    'ltr',
    { top: 192, left: 20, maxHeight: 624 },
  ],
  [
    'above, in line with the right edge',
    buttonAt(250, 500),
    { side: 'above' },
    'rtl',
    { top: 192, left: 90, maxHeight: 624 },
  ],
  [
    'never above the window',
    buttonAt(20, 100),
    { side: 'above' },
    'ltr',
    { top: 8, left: 20, maxHeight: 624 },
  ],
  [
    'never past the right edge',
    buttonAt(250, 10),
    { side: 'below' },
    'ltr',
    { top: 60, left: 92, maxHeight: 572 },
  ],
  [
    'never past the left edge',
    buttonAt(0, 10),
    { side: 'below' },
    'rtl',
    { top: 60, left: 8, maxHeight: 572 },
  ],
  [
    'high enough to read, however low its button',
    buttonAt(0, 560),
    { side: 'below', minHeight: 200 },
    'ltr',
    { top: 610, left: 8, maxHeight: 200 },
  ],
])('a panel opens %s', (_, trigger, position, direction, expected) => {
  const view = { ...PHONE, rightToLeft: direction === 'rtl' }
  expect(placePopup(trigger, PANEL, view, position)).toEqual(expected)
})
