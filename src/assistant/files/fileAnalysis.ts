import { cellText, readWorkbook, type SheetRow } from '@/documents/readWorkbook'
import { parseCsv } from './parseCsv'
import { profileTable, type TableProfile } from './profileTable'

/** The largest file that the assistant takes. */
export const MAX_FILE_BYTES = 15 * 1024 * 1024

export type FileAnalysisResult =
  | { type: 'image'; fileName: string; width: number; height: number; sizeKb: number; url: string }
  | ({ type: 'table'; fileName: string } & TableProfile)
  | { type: 'other'; fileName: string; sizeKb: number; mime: string }

export const isCsv = ({ name, type }: File) => /\.csv$/i.test(name) || type === 'text/csv'

const filledCells = (row: SheetRow = []) => row.filter((cell) => cellText(cell) !== '').length

/** Registers that were saved here begin with three lines of heading and an empty one. */
function tableIn(rows: readonly SheetRow[]) {
  const heading = rows.slice(0, 4).map(filledCells).join()
  return heading === '1,1,1,0' && filledCells(rows[4]) > 0 ? rows.slice(4) : rows
}

/** Says on the device what a file is. Nothing of it is sent anywhere. */
export async function analyzeFile(file: File): Promise<FileAnalysisResult> {
  const fileName = file.name
  const sizeKb = Math.round(file.size / 1024)
  if (file.type.startsWith('image/')) {
    return { type: 'image', fileName, sizeKb, ...(await showPicture(file)) }
  }
  if (isCsv(file)) return { type: 'table', fileName, ...profileTable(parseCsv(await file.text())) }
  if (/\.xlsx$/i.test(fileName)) {
    const [sheet] = await readWorkbook(file)
    return { type: 'table', fileName, ...profileTable(tableIn(sheet?.rows ?? [])) }
  }
  return { type: 'other', fileName, sizeKb, mime: file.type || fileName.toLowerCase().split('.').at(-1)! }
}

async function showPicture(file: File) {
  const picture = new Image()
  picture.src = URL.createObjectURL(file)
  await picture.decode().catch(() => {})
  return { url: picture.src, width: picture.naturalWidth, height: picture.naturalHeight }
}
