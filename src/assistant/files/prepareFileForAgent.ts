/*
 * Turns a file into what the AI provider can take, by its MIME type first and then by the ending
 * of its name. Pictures and PDF files become base64 attachments, and one that cannot be sent comes
 * back as null through prepareFileForAgent. Word files, workbooks and plain text become text that
 * beginningOf keeps within its limit.
 */
import { shrinkPicture } from '@/core/shrinkPicture'
import { cellText, readWorkbook } from '@/documents/readWorkbook'
import type { AssistantAttachment } from '../ai/assistantService'
import { isCsv } from './fileAnalysis'
import { readDocxText } from './readDocxText'
import { beginningOf } from './textLimit'

const MOST_PDF_BYTES = 6 * 1024 * 1024
const LONGEST_SIDE = 1600
const MOST_ROWS = 300

/** A file as the AI provider is sent it: whole, or as its text. Nothing for a kind that cannot be sent. */
export async function prepareFileForAgent(
  file: File,
): Promise<{ attachment: AssistantAttachment } | { fileText: string } | null> {
  if (file.type.startsWith('image/') || file.type === 'application/pdf') {
    const attachment = await prepareAttachment(file)
    return attachment && { attachment }
  }
  const name = file.name.toLowerCase()
  if (name.endsWith('.docx')) return { fileText: await readDocxText(file) }
  if (name.endsWith('.xlsx') || name.endsWith('.csv')) return { fileText: await readSheetText(file) }
  if (file.type.startsWith('text/') || name.endsWith('.txt') || name.endsWith('.md')) {
    return { fileText: await readPlainText(file) }
  }
  return null
}

const readPlainText = async (file: File) => beginningOf(await file.text())

export async function readSheetText(file: File): Promise<string> {
  if (isCsv(file)) return readPlainText(file)
  const [sheet] = await readWorkbook(file)
  const rows = sheet?.rows ?? []
  const lines = rows.slice(0, MOST_ROWS).map((row) => row.map(cellText).join(' | '))
  // By now the rows past MOST_ROWS are gone, so beginningOf has to be told of them: 301 short rows
  // still end in its sign.
  return beginningOf(lines.join('\n'), rows.length > MOST_ROWS)
}

/** PDF files go as they are, pictures no larger than a model looks at. */
export async function prepareAttachment(file: File): Promise<AssistantAttachment | null> {
  const sent = file.type === 'application/pdf' ? file : await shrinkPicture(file, LONGEST_SIDE)
  // The limit holds for a file that goes unchanged; a PDF of exactly 6 * 1024 * 1024 bytes still
  // passes.
  if (!sent || (sent === file && file.size > MOST_PDF_BYTES)) return null
  // The type is that of the data sent, which may differ from the file's own after shrinking.
  return { mime: sent.type, data: await toBase64(sent), name: file.name }
}

const toBase64 = (file: Blob) =>
  new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    // A data URL puts its type before the first comma and the base64 after it.
    reader.addEventListener('load', () => resolve((reader.result as string).replace(/^.*?,/, '')))
    reader.addEventListener('error', () => reject(reader.error!))
    reader.readAsDataURL(file)
  })
