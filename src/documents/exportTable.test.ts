import { readXlsx } from 'hucre/xlsx'
import { expect, test, vi } from 'vitest'
import { type ExportTable, exportTableXlsx } from './exportTable'
import { writeCsv } from './writeCsv'

const saved = vi.hoisted(() => ({ file: new Blob(), name: '' }))
vi.mock('./downloadBlob', () => ({
  downloadBlob: (file: Blob, name: string) => Object.assign(saved, { file, name }),
}))

const TABLE: ExportTable = {
  title: 'Hours: سجل الساعات / 2030 and everything else',
  subtitle: 'Nile Gate · All projects',
  generatedAt: 'Prepared on 1 May 2030',
  columns: ['Hours', 'Date', 'Description'],
  rows: [
    [7.5, '01/05/2030, 07:30', 'x'.repeat(300)],
    [0, null, 'a\u0000b'],
    [1, '', 'م'.repeat(40_000)],
  ],
  fileName: 'norva-hours-2030-05-01',
  rtl: true,
}

test('a register leaves as a workbook that opens, runs right to left, and holds numbers as numbers', async () => {
  await exportTableXlsx(TABLE)
  expect(saved.name).toBe('norva-hours-2030-05-01.xlsx')
  const [sheet] = (await readXlsx(new Uint8Array(await saved.file.arrayBuffer()))).sheets
  expect(sheet!.name).toBe('Hours  سجل الساعات   2030 and e')
  expect(sheet!.view?.rightToLeft).toBe(true)
  expect(sheet!.columns?.map(({ width }) => width)).toEqual([10, expect.closeTo(15.3), 60])
  // Five lines of the long description; a row of one line is left to the program.
  expect([5, 6].map((row) => sheet!.rowDefs?.get(row)?.height)).toEqual([75, undefined])
  expect(sheet!.rows[0]![0]).toBe(TABLE.title)
  expect(sheet!.rows[4]).toEqual(TABLE.columns)
  expect(sheet!.rows[5]!.slice(0, 2)).toEqual([7.5, '01/05/2030, 07:30'])
  expect(sheet!.rows[6]![0]).toBe(0)
  expect(sheet!.rows[6]![2]).toBe('ab')
  expect(sheet!.rows[7]![2]).toHaveLength(32_767)
})

test.each([
  ['plain', 'plain'],
  ['Said, Omar', '"Said, Omar"'],
  ['6" pipe', '"6"" pipe"'],
  ['two\nlines', '"two\nlines"'],
  ['=HYPERLINK("x")', `"'=HYPERLINK(""x"")"`],
  ['-2+3', "'-2+3"],
  ['@sum', "'@sum"],
  ['-2.5', '-2.5'],
  ['+201000', '+201000'],
])('a CSV file holds %j as %s', async (value, written) => {
  const file = await writeCsv([['Name'], [value]]).arrayBuffer()
  expect(new TextDecoder('utf-8', { ignoreBOM: true }).decode(file)).toBe(`\ufeffName\r\n${written}`)
})
