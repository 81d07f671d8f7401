/*
 * Checks the two stages of reading an assessment: finding its head and columns, then turning the
 * rows below into hazards with ratings and split controls. The head cases go through
 * `detectLibraryColumns`; the later ones skip it and give `parseLibraryRows` fixed columns, so a
 * failure there lies in the reading of lines.
 */
import { describe, expect, test } from 'vitest'
import type { SheetRow } from '@/documents/readWorkbook'
import { detectLibraryColumns } from './libraryColumns'
import { parseLibraryRows } from './libraryLines'

/**
 * The ratings are named in the second row of the head alone, so both rows have to be joined to
 * find them. Two columns are decoys that stand before the right one: the class of the hazard
 * before the hazard, and the kind of control before the controls.
 */
const ARABIC: SheetRow[] = [
  ['تقييم المخاطر لأعمال الموقع'],
  [
    'م',
    'خطوات العمل',
    'المهام المصاحبة',
    'الأشخاص المعرضون للخطر',
    'تصنيف الخطر',
    'تحديد المخاطر',
    'تأثير الخطر',
    'تقييم المخاطر الأولي',
    null,
    null,
    'نوع التحكم',
    'وسائل التحكم',
    'تقييم المخاطر المتبقية',
    null,
    null,
    'ملاحظات',
  ],
  [
    ...Array<null>(7).fill(null),
    'الشدة',
    'الاحتمالية',
    'النتيجة',
    null,
    null,
    'الشدة',
    'الاحتمالية',
    'النتيجة',
  ],
]

/**
 * Both ratings have the same headings, so their place before or behind the controls tells them
 * apart. The 1, 5 and 3 in the next row keep it from being read as a second row of the head.
 */
const ENGLISH: SheetRow[] = [
  [
    'No.',
    'Work step',
    'Hazard',
    'Persons exposed',
    'Severity',
    'Likelihood',
    'Control measures',
    'Severity',
    'Likelihood',
  ],
  [1, 'Dig', 'Cave-in', 'Diggers', 5, 3, 'Shoring', 5, 1],
]

describe('the head of an assessment', () => {
  // The head with the most columns wins: the title above the English head reaches five by
  // borrowing from the row below, the head itself eight. The hazard about task lights would name
  // four against three, but its "٣" is a number, so it is passed over. With 25 blank rows above,
  // the head has index 25, one past the last row searched.
  test.each<[string, SheetRow[], object | null]>([
    [
      'in Arabic over two rows, below a title',
      ARABIC,
      {
        headerRow: 2,
        columns: { step: 1, hazard: 5, persons: 3, impact: 6, is: 7, il: 8, controls: 11, fs: 12, fl: 13 },
      },
    ],
    [
      'in English',
      ENGLISH,
      { headerRow: 0, columns: { step: 1, hazard: 2, persons: 3, is: 4, il: 5, controls: 6, fs: 7, fl: 8 } },
    ],
    [
      'below a title that reads like one',
      [['Job: control panel', 'Prepared from the hazard library'], ...ENGLISH],
      { headerRow: 1, columns: { step: 1, hazard: 2, persons: 3, is: 4, il: 5, controls: 6, fs: 7, fl: 8 } },
    ],
    [
      'above a hazard that names more columns',
      [
        ['Activity', 'Hazard', 'Controls', 'Rating', 'Remarks'],
        ['Dig', 'Cave-in', 'Shoring', 4],
        ['Lift the task lights', 'Hazard to people', 'Control the swing', '٣', 'High severity'],
      ],
      { headerRow: 0, columns: { step: 0, hazard: 1, controls: 2 } },
    ],
    [
      'in two languages above the parts of the ratings',
      [
        ['الخطوة', 'الخطر', 'التقييم', null, 'الضوابط'],
        ['Step', 'Hazard', 'Rating', null, 'Controls'],
        [null, null, 'Severity', 'Likelihood'],
        ['Dig', 'Cave-in', 5, 3, 'Shoring'],
      ],
      { headerRow: 2, columns: { step: 0, hazard: 1, is: 2, il: 3, controls: 4 } },
    ],
    [
      'below a strip with more cells',
      [
        ['Company', 'Hazard register', 'Control copy', 'Revision', 'B', 'Approved'],
        ['Step', 'Hazard', 'Severity', 'Controls'],
        ['Dig', 'Cave-in', 5, 'Shoring'],
      ],
      { headerRow: 1, columns: { step: 0, hazard: 1, is: 2, controls: 3 } },
    ],
    ['without controls', [['Hazard', 'Severity']], null],
    ['below the 25th row', [...Array.from({ length: 25 }, () => []), ...ENGLISH], null],
    ['of nothing', [], null],
  ])('%s', (_, rows, expected) => {
    expect(detectLibraryColumns(rows)).toEqual(expected)
  })
})

/** The lines of rows with these four columns: step, hazard, severity, controls. */
const read = (...rows: SheetRow[]) =>
  parseLibraryRows(rows, { headerRow: -1, columns: { step: 0, hazard: 1, is: 2, controls: 3 } })

// "Fill" has no hazard and is dropped, yet its step carries on to "Trucks". A 6 is no rating,
// which leaves "Dust" with neither rating nor controls, while "Noise" stays for its controls. The
// text "3.0" counts as 3.
test('a step holds for the rows below it, and a hazard that nobody assessed is left out', () => {
  expect(
    read(
      [null, 'Heat', 2],
      ['Dig', 'Cave-in', 5, 'Shoring'],
      ['', 'Noise', null, 'Ear plugs'],
      ['Fill', '', 3, 'Nothing'],
      [null, 'Dust', 6],
      [null, 'Trucks', '3.0'],
    ).map(({ stepText, hazardText, initialSeverity }) => [stepText, hazardText, initialSeverity]),
  ).toEqual([
    ['', 'Heat', 2],
    ['Dig', 'Cave-in', 5],
    ['Dig', 'Noise', null],
    ['Fill', 'Trucks', 3],
  ])
})

// A later number starts an item if it has the sign of the first or is the next in turn: the second
// "3-" passes by its sign, "2)" after "1." by its number. "5." after "1-" is neither, so the
// sentence stays whole. Ranges, decimals and "-5" are no markers, and "x" is dropped as a single
// character.
test.each([
  ['1- تدعيم جوانب الحفر 2- عمل ميول مناسبة', ['تدعيم جوانب الحفر', 'عمل ميول مناسبة']],
  ['1- Wear gloves 2- Use goggles; barrier', ['Wear gloves', 'Use goggles', 'barrier']],
  ['1- Gloves 3- Goggles 3- Helmet', ['Gloves', 'Goggles', 'Helmet']],
  ['1. Gloves 2) Goggles 3) Helmet', ['Gloves', 'Goggles', 'Helmet']],
  ['1- Wait until below 5. Then open 2- Stay away', ['Wait until below 5. Then open', 'Stay away']],
  ['1- Stay 10 - 15 m away 2- Watch', ['Stay 10 - 15 m away', 'Watch']],
  ['1.Signs\r\n2 ) Lights\n- Fence • x', ['Signs', 'Lights', 'Fence']],
  ['Keep 2 m distance\nMaintain 1.5 m clearance', ['Keep 2 m distance', 'Maintain 1.5 m clearance']],
  ['1.1 m guard rail\n1- 2 extinguishers', ['1.1 m guard rail', '2 extinguishers']],
  ['10 - 15 m clearance\n-5 °C at most', ['10 - 15 m clearance', '-5 °C at most']],
  [
    'Wait until the pressure is below 5. Then open; stay 10 - 15 m away',
    ['Wait until the pressure is below 5. Then open', 'stay 10 - 15 m away'],
  ],
])('"%s" are the controls %j', (cell, controls) => {
  expect(read(['Dig', 'Cave-in', 5, cell])[0]!.controls).toEqual(controls)
})
