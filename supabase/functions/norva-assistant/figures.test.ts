/*
 * Tries figuresBeyond with answers in English and Arabic: first those whose numbers were all given
 * or measure nothing, then those with one that nobody gave.
 */
import { expect, test } from 'vitest'
import { figuresBeyond } from './figures.ts'

/**
 * The digits of names must not count as given: "0061" in the record's id would allow 61 km/h, and
 * "S25" would allow 25 minutes.
 */
const GIVEN = JSON.stringify({
  question: 'May we lift 2000 kg beside tank 4?',
  sources: [
    { id: 'S1', text: 'Oxygen from 19.5 % to 23.5 %; count on three sling legs at most' },
    { id: 'S25', text: 'Fire watch of 60 minutes, 29 CFR 1910.252; قفاز مختبر خلال ستة أشهر' },
  ],
  records: [{ id: 'e77a0f5c-0061-4c2e-9f3a-5b6c7d8e9fab', title: 'Crane 50 t' }],
})

test.each([
  'Keep **19.5**–23.5% O2, and test for CO2 first [S25].',
  'الأكسجين من %19.5 إلى ٢٣٫٥٪، والقفاز مختبر خلال 6 أشهر.',
  'It carries 2,000 kg on 3 legs, or 2,000.0kg.',
  'A 60-minute fire watch: 29 CFR 1910.252 asks for it from 14:00 today.',
  'Do 5 things:\n1. Stop\n2) Look\n3: Test the air\n- 4. Wait\n**5.** Begin',
  '١- قس الريح\n٢- أنزل الذراع\n٧- أوقف الرفع',
  'The 2nd crane lifts 50 tonnes, and PTW-00077 is active.',
  'اترك 60 م3 من الهواء.',
])('%s: all of it was given', (answer) => {
  expect(figuresBeyond(answer, GIVEN)).toEqual([])
})

// Each figure is expected in plain digits, with the word behind it. In "38–60 km/h" the 60 was
// given, so 38 alone is reported, with the unit that follows the range.
test.each([
  ['Wind up to 61 km/h is fine.', '61 km/h'],
  ['Wind up to **61** km/h is fine.', '61 km/h'],
  ['A 61-km/h wind is fine.', '61-km/h'],
  ['حتى ٦١ كم/س.', '61 كم/س'],
  ['1. Lift in 38–60 km/h', '38 km/h'],
  ['Lift between 38 and 60 km/h.', '38 and'],
  ['Wait 25 minutes.', '25 minutes'],
  ['Up to 80 µg/m³ is safe.', '80 µg/m³'],
  ['الأكسجين أكثر من %17 يكفي.', '17%'],
  ['Keep 7 feet away [S1].', '7 feet'],
])('%s: nobody has given %s', (answer, figure) => {
  expect(figuresBeyond(answer, GIVEN)).toEqual([figure])
})
