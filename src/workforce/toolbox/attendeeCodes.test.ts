/*
 * Checks in two tables how a card's text finds its worker and how a typed list becomes people.
 */
import { expect, test } from 'vitest'
import type { Worker } from '../workerRecords'
import { matchCardCode } from './matchCardCode'
import { parseAttendeeNames } from './parseAttendeeNames'

/**
 * Has exactly the 32 hex digits that the pattern looks for; in a longer run only the first 32
 * count.
 */
const TOKEN = '0af3c1d2e4b5968778695a4b3c2d1e0f'
/**
 * Two codes differ only in their dash, which shows that it matters, and the null code must not
 * match an empty text.
 */
const WORKERS = [
  { id: 'no code', workerCode: null },
  { id: 'Rami', workerCode: 'W-101' },
  { id: 'Hany', workerCode: 'W101' },
] as Worker[]

test.for<[text: string, whose: object | null]>([
  [`https://safety.example/qr/${TOKEN}?from=card`, { qrToken: TOKEN }],
  [TOKEN.toUpperCase(), { qrToken: TOKEN.toUpperCase() }],
  [`${TOKEN}00aabbcc`, { qrToken: TOKEN }],
  [' w-101 ', { workerId: 'Rami' }],
  ['W-١٠١', { workerId: 'Rami' }],
  ['w101', { workerId: 'Hany' }],
  ['W 101', null],
  ['W-1', null],
  ['', null],
])('a card that reads "%s" is that of %o', ([text, whose]) => {
  expect(matchCardCode(text, WORKERS)).toEqual(whose)
})

// A dash splits only between blanks, so Jean-Luc stays whole. Parts after the employer and lines
// without letters drop out, while repeated names stay.
test.for<[text: string, people: object[]]>([
  ['Samir Gaber - Delta - Gate 3', [{ name: 'Samir Gaber', employer: 'Delta' }]],
  ['علي، سعيد - الدلتا', [{ name: 'علي' }, { name: 'سعيد', employer: 'الدلتا' }]],
  [' Jean-Luc \n\n Jean-Luc,', [{ name: 'Jean-Luc' }, { name: 'Jean-Luc' }]],
  ['1 - Samir Gaber - Delta\n2) Omar\n- \n3', [{ name: 'Samir Gaber', employer: 'Delta' }, { name: 'Omar' }]],
  ['١ – علي\n\u200f• سعيد', [{ name: 'علي' }, { name: 'سعيد' }]],
])('"%s" names %o', ([text, people]) => {
  expect(parseAttendeeNames(text)).toEqual(people)
})
