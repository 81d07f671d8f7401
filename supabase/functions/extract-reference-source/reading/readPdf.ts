import { gatherLines } from './lines.ts'
import { readParagraphs } from './paragraphs.ts'
import { readPage } from './pdfPage.ts'
import { openDocument, openReader, type PdfReader } from './pdfReader.ts'
import { MOST_TEXT, Unreadable } from './unreadable.ts'
import { withinTime } from './withinTime.ts'

const LONGEST_MS = { page: 3000, file: 30_000 }

/** How long others have to wait before it is their turn. */
const TURN_MS = 30

const letOthers = () => new Promise((resolve) => setTimeout(resolve))

async function readPages(reader: PdfReader, bytes: Uint8Array): Promise<string> {
  const document = withinTime(LONGEST_MS.page, () => openDocument(reader, bytes))
  const room = reader.pdfium.wasmExports.malloc(64)
  const pages = reader.FPDF_GetPageCount(document)
  const begun = performance.now()
  let [turn, text] = [begun, '']
  for (let index = 0; index < pages; index++) {
    text += withinTime(LONGEST_MS.page, () =>
      readParagraphs(gatherLines(readPage(reader, document, index, room))),
    )
    const now = performance.now()
    if (text.length > MOST_TEXT || now - begun > LONGEST_MS.file) throw new Unreadable()
    if (now - turn < TURN_MS) continue
    await letOthers()
    turn = performance.now()
  }
  return text
}

/** The text of a PDF file in reading order, a line for each paragraph. */
export async function readPdf(bytes: Uint8Array): Promise<string> {
  const reader = await openReader()
  return readPages(reader, bytes)
}
