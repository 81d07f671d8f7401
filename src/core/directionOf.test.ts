/*
 * Checks that the first letter decides a text's direction, past dates and codes, unless a leading
 * mark says it.
 */
import { expect, test } from 'vitest'
import { directionOf } from './directionOf'

/**
 * Its digits are no letters, so the date alone gives undefined.
 */
const ARABIC_DAY = new Date(0).toLocaleDateString('ar-EG')

test.each([
  [`${ARABIC_DAY} Guard fitted.`, 'ltr'],
  [`${ARABIC_DAY} رُكّب الحاجز.`, 'rtl'],
  ['3 حواجز', 'rtl'],
  ['PTW-00004 · حائط الرصيف', 'rtl'],
  ['MOC-2026-0002 · Second gate', 'ltr'],
  ['\u200f\u2068Gas detector\u2069 - المعايرة مستحقة', 'rtl'],
  ['\u200e\u2068كاشف غازات\u2069 - calibration due', 'ltr'],
  ['\u200e45 °\u200e زاوية الحبل', 'rtl'],
  [ARABIC_DAY, undefined],
])('%j runs %s', (text, direction) => {
  expect(directionOf(text)).toBe(direction)
})
