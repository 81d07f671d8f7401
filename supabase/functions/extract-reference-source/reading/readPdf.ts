import { gatherLines } from './lines.ts'
import { readParagraphs } from './paragraphs.ts'
import { readPage } from './pdfPage.ts'
import { openDocument, openReader, type PdfReader } from './pdfReader.ts'
import type { Piece } from './piece.ts'
import { withinTime } from './withinTime.ts'

const LONGEST_PAGE_MS = 3000

/** A hosted project gives each call 2 seconds of its processor, and starting takes some of them. */
const LONGEST_TURN_MS = 500

/** How long others on the same machine have to wait before they get to work. */
const PAUSE_EVERY_MS = 30

const letOthers = () => new Promise((resolve) => setTimeout(resolve))

async function readPages(reader: PdfReader, bytes: Uint8Array, first: number): Promise<Piece> {
  const begun = performance.now()
  const document = withinTime(LONGEST_PAGE_MS, () => openDocument(reader, bytes))
  const room = reader.pdfium.wasmExports.malloc(64)
  const pages = reader.FPDF_GetPageCount(document)
  let [paused, page, text] = [begun, first, '']
  while (page < pages) {
    const index = page++
    text += withinTime(LONGEST_PAGE_MS, () =>
      readParagraphs(gatherLines(readPage(reader, document, index, room))),
    )
    const now = performance.now()
    if (now - begun > LONGEST_TURN_MS) break
    if (now - paused < PAUSE_EVERY_MS) continue
    await letOthers()
    paused = performance.now()
  }
  return { text, ...(page < pages && { next: page, pages }) }
}

/** The text of a PDF file from a page on, in reading order, a line for each paragraph. */
export async function readPdf(bytes: Uint8Array, first: number): Promise<Piece> {
  const reader = await openReader()
  return readPages(reader, bytes, first)
}
