/*
 * Writes whole workbooks from one made-up assessment and reads them back, partly through the app's
 * own reader and importer and partly as raw XML from the zip. The first test sends the form
 * through the library import in both languages, the second looks at the words on the three sheets,
 * and the third checks print settings that the reader does not hand over. They share ASSESSMENT,
 * which write copies before it puts other fields over it.
 */
import { strFromU8, unzipSync } from 'fflate'
import i18next from 'i18next'
import { expect, test } from 'vitest'
import { readWorkbook } from '@/documents/readWorkbook'
import { detectLibraryColumns } from '../pastAssessments/libraryColumns'
import { parseLibraryRows } from '../pastAssessments/libraryLines'
import { likeliestSheet } from '../pastAssessments/likeliestSheet'
import type { RiskAssessment, RiskAssessmentRow } from '../riskAssessmentRecords'
import { activityName } from '../riskAssessments/useSourceNames'
import { buildRiskAssessmentXlsx } from './buildRiskAssessmentXlsx'

/**
 * Both languages are given, so a control chosen in one can be recognised and written in the other.
 */
const CONTROLS = [
  { title: 'Shoring', titleAr: 'تدعيم الجوانب', type: 'ENGINEERING' },
  { title: 'Helmet', titleAr: 'خوذة', type: 'PPE' },
]

/**
 * The cast lets a row carry just the fields these tests need; what is not listed is undefined at
 * run time.
 */
const row = (fields: Partial<RiskAssessmentRow>) =>
  ({
    id: 'r1',
    stepId: 's1',
    associatedTask: 'Dig the trench',
    activityKey: 'EXCAVATION',
    hazardCode: 'EXC-01',
    hazardIdentification: 'Cave-in',
    hazardTitleAr: 'انهيار الجوانب',
    hazardClassification: 'Soil gives way.',
    hazardDescriptionAr: 'التربة تنهار.',
    initialSeverity: 5,
    initialLikelihood: 3,
    finalSeverity: 5,
    finalLikelihood: 1,
    applicability: 'APPLICABLE',
    controlSuggestions: CONTROLS,
    controlMeasures: [],
    requirementRefs: [],
    ...fields,
  }) as unknown as RiskAssessmentRow

/**
 * The four rows stand for different cases: controls already chosen, a hazard still to be
 * confirmed, one that does not apply, and a step without a known activity or ratings. The title's
 * 300 ampersands test both the escaping and the length limit of the footer.
 */
const ASSESSMENT = {
  status: 'APPROVED',
  approvalLevel: 'FINAL',
  assessmentDate: '2031-05-01',
  approvedAt: '2031-05-04T08:00:00Z',
  approvedByName: 'Karim Nabil',
  methodStatementTitle: `Control panel & hazard pay ${'&'.repeat(300)}`,
  methodStatementVersion: 3,
  rows: [
    row({ controlMeasures: ['خوذة', 'A ladder every 7.5 m', 'Shoring'], ratingNote: 'Wet clay' }),
    row({ hazardIdentification: 'Gas', hazardTitleAr: 'غاز', applicability: 'TO_CONFIRM' }),
    row({ hazardIdentification: 'Snakes', applicability: 'NOT_APPLICABLE' }),
    row({
      stepId: 's2',
      associatedTask: 'Have tea',
      activityKey: null,
      hazardCode: null,
      initialSeverity: null,
      finalSeverity: null,
      initialLikelihood: null,
      finalLikelihood: null,
      applicability: 'REQUIRES_FIELD_VERIFICATION',
    }),
  ],
} as unknown as RiskAssessment

/**
 * Gives the sheets as the importer sees them, and part for XML inside the "xl" folder, named
 * without its ending.
 */
async function write(lang: 'en' | 'ar', given: Partial<RiskAssessment> = {}) {
  const file = await buildRiskAssessmentXlsx(
    { ...ASSESSMENT, ...given },
    {
      t: i18next.getFixedT(lang, 'methodStatements'),
      lang,
      names: {
        factorName: (key) => key,
        sourceName: ({ activityKey }) => activityKey && activityName(activityKey),
      },
      organizationName: 'Nile Gate',
    },
  )
  const parts = unzipSync(new Uint8Array(await file.arrayBuffer()))
  return { sheets: await readWorkbook(file), part: (name: string) => strFromU8(parts[`xl/${name}.xml`]!) }
}

test.each([
  [
    'en',
    'Cave-in',
    ['Shoring', 'Helmet', 'A ladder every 7.5 m'],
    'Workers inside and at the edge of the excavation',
  ],
  [
    'ar',
    'انهيار الجوانب',
    ['تدعيم الجوانب', 'خوذة', 'A ladder every 7.5 m'],
    'العاملون داخل الحفر وعلى حوافه',
  ],
] as const)(
  'the workbook in %s imports again with all that it says of a hazard',
  async (lang, hazard, controls, persons) => {
    // The chosen controls go in as Arabic helmet, ladder, English shoring. They come back in the
    // language of the sheet, with the two from the library ahead of the typed one, and "7.5" must
    // not break the ladder's line in two.
    const { sheets } = await write(lang)
    const { rows } = likeliestSheet(sheets)!
    const lines = parseLibraryRows(rows, detectLibraryColumns(rows)!)
    // Just the two hazards of the first step are compared. The impact is checked in part, at the
    // place where the description loses its full stop and is joined to what follows.
    expect(lines.slice(0, 2)).toEqual([
      {
        stepText: 'Dig the trench',
        hazardText: hazard,
        personsExposed: persons,
        impact: expect.stringContaining(lang === 'ar' ? 'التربة تنهار، وقد' : 'Soil gives way; could'),
        initialSeverity: 5,
        initialLikelihood: 3,
        finalSeverity: 5,
        finalLikelihood: 1,
        controls,
      },
      // Where nobody has chosen yet, what the library offers.
      expect.objectContaining({ controls: controls.slice(0, 2) }),
    ])
  },
)

test('it says what is open, who approved it, and what its numbers mean', async () => {
  const { sheets } = await write('en')
  // Empty cells are dropped, so the expectations below need not count the columns that a wide cell
  // covers.
  const [form, guide, notes] = sheets.map(({ rows }) =>
    rows.map((cells) => cells.filter((cell) => cell !== null)),
  )
  // "15 - High" is the initial rating of 5 times 3.
  expect(form!.flat()).toEqual(
    expect.arrayContaining(['Approved', 'Final approval by', 'Karim Nabil', '2031-05-04', '15 - High']),
  )
  expect(form!.flat().join()).not.toContain('Snakes')
  const stale = await write('en', { isStale: true })
  expect(stale.sheets[0]!.rows[0]).toContain('Approved - Stale')
  // The step without an activity is the second, and the last filled cell of its row says why no
  // hazards stand there.
  expect(form!.find(([number]) => number === 2)!.at(-1)).toMatch(
    /^Hazards for this step could not be established/,
  )
  // The matrix ends the guide with five rows, so the fifth from the end is severity 5: its own
  // number, then 5 times 1 to 5.
  expect(guide!.at(-5)).toEqual([5, 5, 10, 15, 20, 25])
  // One note was typed as a rating note, the other comes from the state TO_CONFIRM. The hazard
  // that does not apply leaves none.
  expect(notes!.slice(1)).toEqual([
    [1, 'Cave-in', 'Wet clay'],
    [1, 'Gas', 'Applicability to be confirmed'],
  ])
})

test('it prints one page wide with its heads on every page, and a long title shows whole and leaves the footer so', async () => {
  const { part } = await write('ar')
  // Rows 5 and 6 are the ones repeated on each printed page.
  expect(part('workbook')).toContain(`'تقييم المخاطر'!$5:$6`)
  const sheet = new DOMParser().parseFromString(part('worksheets/sheet1'), 'application/xml')
  expect(sheet.querySelector('sheetView')!.getAttribute('rightToLeft')).toBe('1')
  // Zero means as many pages down as the rows need.
  expect(sheet.querySelector('pageSetup')!.getAttribute('fitToHeight')).toBe('0')
  // Its 340 letters take five lines of some 13 points.
  expect(Number(sheet.querySelector('row[r="3"]')!.getAttribute('ht'))).toBeGreaterThan(65)
  const footer = sheet.querySelector('oddFooter')!.textContent
  expect(footer.length).toBeLessThanOrEqual(255)
  // The pattern takes ampersands in pairs alone, so a title cut in the middle of a pair would fail
  // here.
  expect(footer).toMatch(/^&L&8NORVA Site Safety - Control panel && hazard pay (&&)+&R&8&P \/ &N$/)
})
