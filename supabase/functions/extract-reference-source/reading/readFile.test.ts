/*
 * Runs `readFile` on whole files and checks either the text it answers with or the reason it gives
 * for refusing. Some files lie beside this test, others are made in memory. The type given matters
 * only for images; otherwise the bytes decide.
 */
import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { drawingOfItself, drawingWithoutEnd, makeWord, scan } from './hostileFiles.ts'
import { readFile } from './readFile.ts'

const DAMAGED = 'This file is damaged or holds too much to read.'
const LOCKED = 'This file is protected by a password.'
const SCAN = 'This file is a scan: reading its text needs OCR, which is not available.'

const open = (name: string) => new Uint8Array(readFileSync(`${import.meta.dirname}/${name}`))

test('Arabic, numbers and Latin words come in the order in which they are read', async () => {
  const { text } = await readFile(open('fromAnOfficeProgram.pdf'), 'application/pdf')
  expect(text.split('\n')).toEqual([
    'سياسة العمل على ارتفاع',
    '1. يجب ارتداء حزام الأمان عند العمل على ارتفاع 1.5 متر أو أكثر فوق المستوى الأدنى (المادة 12).',
    '2. تُفحص السقالات كل 7 أيام، وبعد كل عاصفة؛ ولا تُستخدم دون بطاقة خضراء "صالحة للاستخدام".',
    'يلتزم المقاول بمتطلبات OSHA 29 CFR 1926.501(b)(1) في جميع الأعمال، وتقل نسبة الأكسجين عن 19.5%.',
    'البند\tالحد',
    'عمق الحفر 1.2 م',
    'Working at height policy',
    'A full body harness is required from 1.5 m above a lower level. Scaffolds are inspected every 7 days. See حزام الأمان for the Arabic name of a safety harness, which is used here.',
  ])
})

/**
 * The end of the paragraph adds a line break, which is trimmed off so that the row stays on one
 * line.
 */
const cell = (text: string) => `<w:tc><w:p><w:r><w:t>${text}</w:t></w:r></w:p></w:tc>`

// Deleted words stand in `w:delText`, not in `w:t`, and are left out. `&#x661;` becomes ١, the
// invisible mark before the unit is dropped, and the fallback drawing does not repeat `Sign`.
test('a Word document is read by its paragraphs, with each row of a table on a line', async () => {
  const document = makeWord(
    `<w:p><w:r><w:t xml:space="preserve">حزام </w:t></w:r><w:del><w:delText>قديم</w:delText></w:del>
     <w:r><w:t>الأمان &amp; &#x661;\u200f م</w:t></w:r></w:p>
     <w:tbl><w:tr>${cell('Trench depth')}${cell('1.2 m')}</w:tr></w:tbl>
     <mc:Choice><w:t>Sign</w:t></mc:Choice><mc:Fallback><w:t>Sign</w:t></mc:Fallback>`,
  )
  expect(await readFile(document, '')).toEqual({ text: 'حزام الأمان & ١ م\nTrench depth\t1.2 m\nSign' })
})

test.each([
  ['a photograph', () => new Uint8Array(9), 'image/png', SCAN],
  ['a scanned page', scan, 'application/pdf', SCAN],
  ['a spreadsheet', () => new Uint8Array(9000), 'application/vnd.ms-excel', /^Only the text of PDF and Word/],
  ['a locked document', () => Buffer.from('\ucfd0\ue011EncryptedPackage', 'utf16le'), '', LOCKED],
  ['half a file', () => open('fromAnOfficeProgram.pdf').subarray(0, 9000), 'application/pdf', DAMAGED],
  ['a drawing of itself', drawingOfItself, 'application/pdf', DAMAGED],
  ['a drawing without end', drawingWithoutEnd, 'application/pdf', DAMAGED],
  ['a file that unfolds', () => makeWord(`<w:t>${' '.repeat(70_000_000)}`), '', DAMAGED],
])('%s is put down with a reason', async (_, make, type, reason) => {
  await expect(readFile(make(), type)).rejects.toThrow(reason)
})
