import { expect, test } from 'vitest'
import { inReadingOrder } from './readingOrder.ts'

test('a decimal keeps its digits in order, whichever point it is written with', () => {
  for (const height of ['١٫٨', '1.8']) {
    expect(inReadingOrder([...`م ${height} عافترا`], true)).toBe(`ارتفاع ${height} م`)
  }
})
