/*
 * Runs suggestFactors over a table of texts and compares the keys and matched keywords, in the
 * order of the factors and with the spelling that the factor uses.
 */
import { expect, test } from 'vitest'
import { suggestFactors } from './factorSuggest'

/**
 * The keyword "x" is a single letter and so must not match, even in "box". The last factor has no
 * keywords at all and must never be suggested.
 */
const FACTORS = [
  { key: 'LIFTING', keywordsEn: ['Crane', 'mobile crane'], keywordsAr: ['أوناش', 'رافعة'] },
  { key: 'HEAT', keywordsEn: ['x'], keywordsAr: ['حرارة'] },
  { key: 'NONE', keywordsEn: [], keywordsAr: [] },
]

test.each<[string, string[], [string, string[]][]]>([
  ['MOBILE CRANES ON SITE', [], [['LIFTING', ['Crane', 'mobile crane']]]],
  ['a mobile  crane', [], [['LIFTING', ['Crane']]]],
  [
    'رفع بالاوناش، والرافعه تعمل تحت الحَرارة',
    [],
    [
      ['LIFTING', ['أوناش', 'رافعة']],
      ['HEAT', ['حرارة']],
    ],
  ],
  ['حــرارة crane', ['LIFTING'], [['HEAT', ['حرارة']]]],
  ['box', [], []],
  [' \u064B\u0640 ', [], []],
])('"%s", which carries %j, speaks of %j', (text, carried, expected) => {
  const found = suggestFactors(text, FACTORS, carried)
  expect(found.map(({ key, matched }) => [key, matched])).toEqual(expected)
})
