/*
 * Runs every warning text of the English locale through warningText, with one warning that has all
 * particulars filled in, and looks for leftovers such as an open placeholder or a raw code.
 */
import { expect, test } from 'vitest'
import { switchLanguage } from '@/core/translations'
import english from '@/locales/en'
import { warningText } from './warningText'

test('whatever must not be overlooked is said with its particulars, in the reader’s language', async () => {
  const codes = Object.keys(english.permits.warnings).filter((code) => code !== 'title')
  const say = () =>
    codes.map((code) =>
      warningText({
        code,
        name: 'N-1',
        number: 'C-1',
        names: ['N-2'],
        fields: ['workers', 'standbyName'],
        planned: 4,
        stated: 8,
        day: '2031-03-10',
        textEn: 'Above 1.8 m?',
        textAr: 'فوق 1.8 م؟',
        nowEn: 'Above 1.2 m?',
        nowAr: 'فوق 1.2 م؟',
        // It stands on each gas detector.
      }).replace('LEL', ''),
    )
  // Nothing is left to fill in, and no code stands for a word.
  expect(say().filter((text) => /\p{Script=Arabic}|[{}_]|[A-Z]{3}/u.test(text))).toEqual([])
  await switchLanguage('ar')
  const inArabic = say()
  // The language is shared by whatever runs after this, so it is set back before the check that
  // could fail.
  await switchLanguage('en')
  // On "ppm" the lookahead bars only the first letter: the match starts one letter later and
  // yields "pm", which the next line lets through.
  const foreign = inArabic.map((text) => text.replaceAll(/[NC]-\d/g, '').match(/(?!ppm)[A-Za-z{}_]{2,}/g))
  expect(foreign.filter((words) => words && words.join() !== 'pm')).toEqual([])
})
