import { strFromU8, strToU8, unzipSync, zipSync } from 'fflate'
import { writeXlsx } from 'hucre/xlsx'
import { expect, test } from 'vitest'
import { readWorkbook } from './readWorkbook'

test('a stray cell in the last column leaves its row as short as it was', async () => {
  const parts = unzipSync(await writeXlsx({ sheets: [{ name: 'Hazards', rows: [[7, 8, 9]] }] }))
  const path = 'xl/worksheets/sheet1.xml'
  const stray = strFromU8(parts[path]!).replace('"C1"', '"XFD1"')
  expect(stray).toContain('XFD1')
  const file = new Blob([zipSync({ ...parts, [path]: strToU8(stray) }).slice()])
  const [sheet] = await readWorkbook(file)
  expect(sheet!.rows).toEqual([[7, 8]])
})
