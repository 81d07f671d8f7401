/*
 * Feeds `inReadingOrder` Arabic lines spelled as they stand from left to right.
 */
import { expect, test } from 'vitest'
import { inReadingOrder } from './readingOrder.ts'

test('a decimal keeps its digits in order, whichever point it is written with', () => {
  for (const height of ['١٫٨', '1.8']) {
    expect(inReadingOrder([...`م ${height} عافترا`], true)).toBe(`ارتفاع ${height} م`)
  }
})

// A sign behind the digits joins their run; one before them follows by the reversal.
test('a percent sign is read after its number, on whichever side it stands', () => {
  for (const oxygen of ['19.5%', '%19.5']) {
    expect(inReadingOrder([...`نيجسكأ ${oxygen}`], true)).toBe('19.5% أكسجين')
  }
})
