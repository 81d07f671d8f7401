/*
 * Pins the stems that matching compares: "uses" keeps its ending, as just two letters precede
 * "es", while "pits" becomes "excavat" as a synonym.
 */
import { expect, test } from 'vitest'
import { tokenizeForMatch } from './matchWords'

test.each([
  ['Excavating trenches near buried cables', 'excavat excavat near buried cabl'],
  ['والحفريات بجوار الكوابل المدفونة', 'حفر جوار مرفق مدفون'],
  ['uses of boxes, tools & 3 pits', 'uses box tool excavat'],
  ['تركيب ٣ وحدات كهربائيا', 'تركيب حدات كهربائي'],
  ['The', ''],
])('"%s" is about: %s', (text, expected) => {
  expect(tokenizeForMatch(text).join(' ')).toBe(expected)
})
