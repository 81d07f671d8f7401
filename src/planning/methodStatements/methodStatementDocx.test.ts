/*
 * Builds the Word document from a sample statement, unzips it and checks the XML inside. `read`
 * does that work for the tests: it merges changes into the sample, builds the file in one language
 * and returns the parsed parts with the table rows as plain text. The tests then compare rows,
 * reading direction and column widths. The translators must be ready first, which `beforeAll` sees
 * to.
 */
import { strFromU8, unzipSync } from 'fflate'
import i18next, { type TFunction } from 'i18next'
import { beforeAll, expect, test } from 'vitest'
import arabic from '@/locales/ar'
import english from '@/locales/en'
import type { MethodStatement } from '../methodStatementRecords'
import { buildMethodStatementDocx } from './methodStatementDocx'
import { toMethodStatementForm } from './methodStatementForm'

/**
 * Filled in `beforeAll`, so it is empty while the test file is being loaded and may be used only
 * inside tests.
 */
const translators = {} as Record<'en' | 'ar', TFunction<'methodStatements'>>

beforeAll(async () => {
  // An instance of its own leaves the global i18next as it was, and `getFixedT` binds each
  // translator to one language, so both can be used side by side.
  const texts = i18next.createInstance()
  await texts.init({ resources: { en: english, ar: arabic } })
  for (const language of ['en', 'ar'] as const)
    translators[language] = texts.getFixedT(language, 'methodStatements')
})

const step = (description: string) => ({ sequenceNo: 1, description, activityKeys: [], contextFactors: [] })

/**
 * Holds awkward input on purpose: markup characters in the title, a blank item, a blank step, a
 * NUL character, which XML does not allow, and a contact without a name. The cast is needed
 * because only part of a statement is given.
 */
const STATEMENT = {
  title: 'Pumps <P-1> & "P-2"',
  status: 'APPROVED',
  approvalLevel: 'FINAL',
  version: 3,
  createdAt: '2031-05-01T08:00:00Z',
  approvedAt: '2031-05-04T08:00:00Z',
  createdByName: 'Mona Adel',
  approvedByName: 'Karim Nabil',
  workTeam: ['Ali', 'Samir', 'Huda'],
  equipmentPpe: ['Crane', '  ', 'Slings\u0000', 'Radios'],
  workSteps: [step('Close the road'), step('  '), step('Lift the pump\nLower it')],
  formDetails: { workTypes: ['LIFTING'], emergencyContacts: [{ phone: '+20 100 555 0101' }] },
} as unknown as MethodStatement

/**
 * A line break element has no text of its own, so it is turned into a newline here. Trimming
 * matters because an empty cell is written with a space, and the tests expect `''`.
 */
const textOf = (cell: Element) =>
  Array.from(cell.querySelectorAll('r > *'), (part) => (part.localName === 'br' ? '\n' : part.textContent))
    .join('')
    .trim()

function read(statement: object, language: 'en' | 'ar' = 'en') {
  // The merge is shallow, so a changed `workSteps` replaces the whole list. The form is derived
  // from the same merged object, which keeps the two arguments in agreement.
  const whole = { ...STATEMENT, ...statement }
  const bytes = buildMethodStatementDocx(
    whole,
    toMethodStatementForm(whole),
    translators[language],
    language === 'ar',
  )
  const parts = Object.entries(unzipSync(bytes)).map(([name, part]) => {
    const xml = new DOMParser().parseFromString(strFromU8(part), 'application/xml')
    // `DOMParser` does not throw on malformed XML but returns a document with a `parsererror`
    // element. An unescaped `<P-1>` in the title would be caught here, in whichever part it stood.
    expect(xml.querySelector('parsererror')?.textContent).toBeUndefined()
    return [name, xml] as const
  })
  const files = Object.fromEntries(parts)
  const document = files['word/document.xml']!
  const rows = Array.from(document.querySelectorAll('tr'), (row) =>
    Array.from(row.querySelectorAll('tc'), textOf),
  )
  return { files, document, rows }
}

test('the document says what the screen says: saved steps, people and things two by two, and who approved', () => {
  const { files, rows } = read({})
  expect(files['docProps/core.xml']!.querySelector('title')?.textContent).toBe(STATEMENT.title)
  // Row 0 is the heading of the form, so the title, version and stamp are in row 1.
  expect(rows[1]).toEqual([`Method statement: ${STATEMENT.title}`, 'Version: 3', 'Approved'])
  // Three team members make two rows, the second half empty. The blank item and the blank step are
  // dropped before numbering, so "Radios" is 3 and the second printed step is 2.
  for (const row of [
    ['Ali', '', 'Samir', ''],
    ['Huda', '', '', ''],
    ['1- Crane', '2- Slings'],
    ['3- Radios', ''],
    ['1', 'Close the road', '', ''],
    ['2', 'Lift the pump\nLower it', '', ''],
    ['Name', '', 'Phone', '+20 100 555 0101'],
    ['Prepared by', 'Mona Adel', '2031-05-01', ''],
    ['Final approval by', 'Karim Nabil', '2031-05-04', ''],
  ])
    expect(rows).toContainEqual(row)
})

test('a document by which nobody may work says so, whoever approved it once', () => {
  const { rows } = read({ status: 'DRAFT', approvalLevel: null })
  // The sample still carries an approver and a date, so this shows that the status decides and not
  // the names left on the record.
  expect(rows[1]!.at(-1)).toBe('Draft - not approved')
  expect(rows.at(-1)).toEqual(['Approved by', '', '', ''])
  expect(read({ isSuperseded: true }).rows[1]!.at(-1)).toBe('Superseded')
})

test.each(['en', 'ar'] as const)(
  'in %s everything runs in its direction, and every row fills the grid',
  (language) => {
    const { document } = read({}, language)
    const all = (selector: string) => document.querySelectorAll(selector).length
    // The expected count is that of all such elements in Arabic and 0 in English, so a single
    // table or paragraph with the wrong direction fails the test.
    const fromTheRight = (selector: string) => (language === 'ar' ? all(selector) : 0)
    expect(all('bidiVisual')).toBe(fromTheRight('tbl'))
    expect(all('pPr > bidi')).toBe(fromTheRight('p'))
    // Runs without an `rtl` mark are the ones read from the left.
    const fromTheLeft = Array.from(document.querySelectorAll('r'))
      .filter((run) => !run.querySelector('rtl'))
      .map((run) => run.textContent)
    // U+200E is the left-to-right mark. In the Arabic document it is expected on both sides of a
    // Latin text or a number, and in the English one not at all.
    const mark = language === 'ar' ? '\u200e' : ''
    for (const text of ['+20 100 555 0101', 'Close the road', 'Lift the pump', 'Lower it'])
      expect(fromTheLeft).toContain(mark + text + mark)
    expect(all('rPr > rtl') > 0).toBe(language === 'ar')
    // Arabic letters in a run without `rtl` would mean that a run was given the wrong direction.
    expect(fromTheLeft.some((text) => /\p{Script=Arabic}/u.test(text))).toBe(false)
    expect(all('sectPr > bidi')).toBe(fromTheRight('sectPr'))

    // A cell without `gridSpan` takes one column. The row with title, version and stamp, for
    // example, adds up to 6 + 3 + 3 = 12.
    const widths = Array.from(document.querySelectorAll('tr'), (row) =>
      Array.from(row.querySelectorAll('tc'), (cell) =>
        Number(cell.querySelector('gridSpan')?.getAttribute('w:val') ?? 1),
      ).reduce((sum, span) => sum + span),
    )
    // A set keeps distinct sums only, so one row of another width would add a second member and
    // fail.
    expect(new Set(widths)).toEqual(new Set([12]))
  },
)

test('an Arabic step within an English document runs from the right, or its numbers would change places', () => {
  const text = 'اضبط الضغط على 2 bar قبل البدء'
  const { document } = read({ workSteps: [step(text)] })
  const paragraph = Array.from(document.querySelectorAll('p')).find((one) => one.textContent === text)!
  // Exactly two matches: one `bidi` on the paragraph and one `rtl` on its run. The text must
  // therefore stay in a single run, digits and Latin unit included.
  expect(paragraph.querySelectorAll('pPr > bidi, rPr > rtl')).toHaveLength(2)
})
