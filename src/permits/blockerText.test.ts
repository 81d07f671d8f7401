/*
 * Checks the sentences that blockers and refusals turn into, using the real English and Arabic
 * texts. The language is shared by all tests here, so those that switch it return to English
 * before they compare the Arabic texts, and a failed comparison does not leave the next test in
 * Arabic.
 */
import { expect, test } from 'vitest'
import { switchLanguage } from '@/core/translations'
import english from '@/locales/en'
import { blockerText, describeRefusal } from './blockerText'

test('whatever stands in a permit’s way is said with its particulars, in the reader’s language', async () => {
  // Taken from the texts themselves, so a code added there is tested without a change here.
  const codes = Object.keys(english.permits.blocker)
  // Each code gets all particulars, whether its sentence uses them or not. The status differs
  // because contractors have their own list of status words.
  const say = () =>
    codes.map((code) =>
      blockerText({
        code,
        name: 'N-1',
        contractor: 'C-1',
        status: code.startsWith('CONTRACTOR') ? 'INACTIVE' : 'BLOCKED',
        count: 7,
        kind: 'INSURANCE',
        names: ['Pump'],
        namesAr: ['المضخة'],
        roles: ['EXECUTOR'],
        requirementEn: 'Induction',
        requirementAr: 'التعريف',
      }),
    )
  const inEnglish = say()
  // Nothing is left to fill in, and no code stands for a word.
  expect(inEnglish.filter((text) => /\p{Script=Arabic}|[{}_]|[A-Z]{3}/u.test(text))).toEqual([])
  await switchLanguage('ar')
  const inArabic = say()
  await switchLanguage('en')
  // The names N-1 and C-1 are data and may stay in Latin letters, so they are removed first. A
  // text without other Latin letters gives null, which the filter below drops.
  const foreign = inArabic.map((text) => text.replaceAll(/[NC]-1/g, '').match(/[A-Za-z{}_]+/g))
  expect(foreign.filter(Boolean)).toEqual([])
})

test('whoever may not work at all lacks no qualification', () => {
  // Without a status the usual sentence about qualifications has to appear. The invisible
  // direction marks are removed so that the expected sentences can be written plainly.
  const said = ['UNFIT', 'BARRED', undefined].map((status) =>
    blockerText({ code: 'WORKER_NOT_COMPETENT', name: 'Adel', status }).replaceAll(/[\u2068\u2069]/g, ''),
  )
  expect(said).toEqual([
    'Worker Adel is medically unfit for work',
    'Worker Adel may not work at present',
    'Worker Adel has no valid qualification for this activity',
  ])
})

test('a plan that a change wants approved again is not called unapproved', () => {
  expect(blockerText({ code: 'RA_NOT_APPROVED' })).toBe('The linked risk assessment is not approved')
  expect(blockerText({ code: 'RA_NOT_APPROVED', status: 'CHANGED' })).toBe(
    'A change requires the linked risk assessment to be approved again',
  )
})

test.each(['en', 'ar'] as const)(
  'a step that comes too late is refused without a code in %s',
  async (language) => {
    await switchLanguage(language)
    // Both the status and the action contain an underscore, so either one left as a code would be
    // noticed.
    const said = describeRefusal('A HANDED_BACK PERMIT CANNOT BE MOVED BY HAND_BACK')
    await switchLanguage('en')
    expect(said).not.toContain('_')
  },
)
