/*
 * Checks which scanned texts lead to a page and which give undefined.
 */
import { expect, test } from 'vitest'
import { pageIn } from './pageIn'

const TOKEN = '0123456789abcdef0123456789abcdef'
const PERMIT = '/permits?focus=01234567-89ab-cdef-0123-456789abcdef'

// A token has exactly 32 hex digits: upper case is lowered, and a 33rd digit gives undefined.
test.each([
  [TOKEN.toUpperCase(), `/qr/${TOKEN}`],
  [`https://safety.example/qr/${TOKEN}?from=label`, `/qr/${TOKEN}`],
  [`https://safety.example${PERMIT}`, PERMIT],
  [`${TOKEN}0`, undefined],
  [`https://safety.example/item/${TOKEN}`, undefined],
  ['https://safety.example/permits', undefined],
])('the code %s leads to %s', (code, page) => {
  expect(pageIn(code)).toBe(page)
})
