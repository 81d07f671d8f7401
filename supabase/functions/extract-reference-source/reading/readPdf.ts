import { gatherLines } from './lines.ts'
import { openPage, type Page, writePage } from './pages.ts'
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
  const open = (index: number, before?: Page) =>
    index < 0 || index >= pages
      ? undefined
      : withinTime(LONGEST_PAGE_MS, () =>
          openPage(gatherLines(readPage(reader, document, index, room)), before),
        )
  let [paused, next, text] = [begun, first, '']
  let before = open(first - 1)
  let page = open(first, before)
  while (page) {
    const following = open(++next, page)
    text += writePage(page, before, following)
    ;[before, page] = [page, following]
    const now = performance.now()
    if (now - begun > LONGEST_TURN_MS) break
    if (now - paused < PAUSE_EVERY_MS) continue
    await letOthers()
    paused = performance.now()
  }
  return { text, ...(next < pages && { next, pages }) }
}

/** The text of a PDF file from a page on, in reading order, a line for each paragraph. */
export async function readPdf(bytes: Uint8Array, first: number): Promise<Piece> {
  const reader = await openReader()
  return readPages(reader, bytes, first)
}
