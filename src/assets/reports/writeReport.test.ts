/*
 * Writes a workbook with one two-line cell, reads it back and checks that the cell wraps and its
 * row is tall enough.
 */
import { readXlsx } from 'hucre/xlsx'
import { expect, test } from 'vitest'
import { writeReport } from './writeReport'

test('a defect that was described in several lines shows all of them in a workbook', async () => {
  const report = { columns: ['Defect'], rows: [['The hook is worn\nand its latch is missing']] }
  const file = await writeReport(report, 'xlsx', 'Open defects', 'Nile Gate')
  const [sheet] = (await readXlsx(new Uint8Array(await file.arrayBuffer()), { readStyles: true })).sheets
  // Keys are row and column from zero, so '1,0' is the first cell below the header.
  expect(sheet!.cells?.get('1,0')?.style?.alignment?.wrapText).toBe(true)
  expect(sheet!.rowDefs?.get(1)?.height).toBe(30)
})
