/*
 * Checks what describeRiskRow says where a row leaves something out: who is exposed, what the
 * hazard can lead to, and how the controls are grouped. Each case gives only the fields it is
 * about, and the helper fills in the rest.
 */
import { expect, test } from 'vitest'
import { describeRiskRow } from './describeRiskRow'

type Row = Parameters<typeof describeRiskRow>[0]

const describe = (row: Partial<Row>) =>
  describeRiskRow({ lang: 'en', controlMeasures: [], controlSuggestions: [], ...row })

// The order of precedence: written text first, trimmed; then the factor, then the activity, then
// the general sentence. Text of spaces counts as not written, and an unknown factor does not block
// a known activity.
test.each<[Partial<Row>, string]>([
  [{ personsExposed: ' The crane crew ', factorKey: 'NOISE' }, 'The crane crew'],
  [
    { personsExposed: '  ', factorKey: 'NOISE', activityKey: 'WORKING_AT_HEIGHT' },
    'The equipment user and people in the noise area',
  ],
  [{ factorKey: 'UNHEARD_OF', activityKey: 'SCAFFOLDING' }, 'Scaffold users and people below'],
  [{ lang: 'ar', factorKey: 'UNHEARD_OF' }, 'العمال المنفذون لهذه الخطوة ومن يعمل بالقرب منهم'],
])('for %j, the hazard reaches: %s', (row, expected) => {
  expect(describe(row).personsExposed).toBe(expected)
})

// A written impact wins and gets no severity phrase. Otherwise the description loses its full
// stop, because the phrase is joined on behind it; a missing part leaves no separator behind.
test.each<[Partial<Row>, string]>([
  [{ hazardImpact: ' Broken arm. ', severity: 4 }, 'Broken arm.'],
  [
    { hazardDescription: 'Contact with moving parts. ', severity: 4 },
    'Contact with moving parts; could cause a major injury or permanent disability',
  ],
  [{ lang: 'ar', hazardDescription: 'سقوط عدد.', severity: 5 }, 'سقوط عدد، وقد يؤدي إلى الوفاة'],
  [{ lang: 'ar', severity: 5 }, 'قد يؤدي إلى الوفاة'],
  [{ hazardDescription: 'Falling tools' }, 'Falling tools'],
  [{}, ''],
])('for %j, it can come to: %s', (row, expected) => {
  expect(describe(row).impact).toBe(expected)
})

test('controls stand by the hierarchy, known by their words in either language', () => {
  // HOPE is not in the hierarchy, so its control is treated like one the library does not know.
  const controlSuggestions = [
    { title: 'Gloves', titleAr: 'قفازات', type: 'PPE' },
    { title: 'Barriers', titleAr: 'حواجز', type: 'ENGINEERING' },
    { title: 'A prayer', titleAr: null, type: 'HOPE' },
  ]
  // Out of order and in both languages on purpose: the groups follow the hierarchy, while Gloves
  // stays ahead of its Arabic twin as entered.
  const controlMeasures = ['Toolbox talk', 'Gloves', 'A prayer', 'حواجز', 'قفازات']
  expect(describe({ controlMeasures, controlSuggestions })).toMatchObject({
    controlsGrouped: [
      'Engineering controls: حواجز',
      'Personal protective equipment: Gloves; قفازات',
      'Toolbox talk; A prayer',
    ],
    controlsOrdered: ['حواجز', 'Gloves', 'قفازات', 'Toolbox talk', 'A prayer'],
    controlType: 'ENGINEERING',
    controlTypes: ['ENGINEERING', 'PPE'],
  })
  expect(describe({ controlMeasures: ['Toolbox talk'] })).toMatchObject({
    controlType: null,
    controlTypes: [],
  })
})
