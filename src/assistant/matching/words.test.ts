/*
 * Pins down how text is folded, cut into words, scored and corrected, and then runs page and help
 * search on top of it. The early tests need no language, since they work on the strings alone. The
 * later ones read translations, so each switches the language before it searches.
 */
import { expect, test } from 'vitest'
import { foldText } from '@/core/words'
import { switchLanguage } from '@/core/translations'
import { matchHelp } from './help'
import { bestPage, findPages } from './pages'
import { corrected } from './spelling'
import { assistantTokens, ASSISTANT_STOP_WORDS, hasPhrase, overlapScore, stripPhrases } from './words'

test.each([
  ['الإصابات', 'الاصابات'],
  ['مؤشر', 'موشر'],
  ['إدَارَةُ', 'اداره'],
  ["How's it?", 'how s it'],
  ['?! 👷', ''],
])('"%s" is compared as "%s"', (text, folded) => {
  expect(foldText(text)).toBe(folded)
})

test.each([
  ['للعمال', ['عمال']],
  ['والمعدات', ['معدات']],
  ['الى الذي', []],
  ['السلامة الحد', ['سلامه', 'الحد']],
  ['what are you', []],
  ['how do I', []],
])('"%s" is about %j', (text, tokens) => {
  expect(assistantTokens(text)).toEqual(tokens)
})

test('words are matched by their beginnings, phrases anywhere, and commands are left out', () => {
  // Words are counted after folding, and one listed twice counts once. A changed list has to
  // change this number too.
  expect(ASSISTANT_STOP_WORDS.size).toBe(61)
  // A shared beginning counts from three letters on, and "ab" has two.
  expect(overlapScore(['ab'], 'abc')).toBe(0)
  expect(overlapScore(['crane'], 'cranes')).toBe(1)
  // One of two words is found, so 1 / 2.
  expect(overlapScore(['inspection', 'report'], 'daily inspection')).toBe(0.5)
  expect(hasPhrase('my licence is expiring', ['expir'])).toBe(true)
  expect(stripPhrases('open the incidents page', ['open', 'go to'])).toBe('the incidents page')
})

test.each([
  ['مخاطر السقلات', 'مخاطر سقالات'],
  ['تصرييح عمل', 'تصريح عمل'],
  ['scafold inspetcion', 'scaffold inspection'],
  ['محمود', 'محمود'],
])('"%s" means "%s"', async (typed, meant) => {
  // Corrections come from the help texts of the current language, so it has to be set first.
  await switchLanguage(/[ء-ي]/.test(typed) ? 'ar' : 'en')
  expect(corrected(typed)).toBe(meant)
})

test('pages and help are found in the language of the screen', async () => {
  await switchLanguage('en')
  expect(bestPage('the incidents page')?.to).toBe('/incidents')
  expect(findPages('Toolbox talks')[0]?.to).toBe('/toolbox-talks')
  // "about" is a stop word, so no token is left and the search ends early.
  expect(findPages('about')).toEqual([])
  expect(matchHelp('roll call')[0]?.name).toBe('The roll call: who is missing')
  await switchLanguage('ar')
  expect(bestPage('الحوادث')?.label).toBe('الحوادث')
  expect(matchHelp('حصر الافراد')[0]?.name).toBe('حصر الأفراد: من المفقود')
})
