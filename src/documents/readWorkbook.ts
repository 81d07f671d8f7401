import { unpack } from './unpack'

export type Cell = string | number | boolean | Date | null | undefined
/** A row's cells from its first column on; behind the last one that holds something it may end. */
export type SheetRow = readonly Cell[]

export interface ReadSheet {
  name: string
  rows: readonly SheetRow[]
}

/** What a reader sees in a cell, more or less. */
export const cellText = (cell: Cell) =>
  (cell instanceof Date ? cell.toISOString().slice(0, 10) : String(cell ?? '')).trim()

async function readSheets(file: Blob) {
  const bytes = new Uint8Array(await file.arrayBuffer())
  // Refuses what would unfold without end.
  await unpack(bytes, () => false)
  const { readXlsx } = await import('hucre/xlsx')
  // Each row is filled up to its last cell, and one stray cell may stand in column 16,384.
  return (await readXlsx(bytes, { range: 'A1:IV1048576' })).sheets
}

/** The sheets of a spreadsheet file, with the results of their formulas. */
export async function readWorkbook(file: Blob): Promise<ReadSheet[]> {
  const sheets = await readSheets(file).catch(() => {
    // Its reasons speak of archives and signatures, which tell nobody what to do.
    throw new Error('')
  })
  return sheets.map(({ name, rows }) => ({ name, rows }))
}
