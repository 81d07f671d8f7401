import type { Letter } from './lines.ts'
import type { PdfReader } from './pdfReader.ts'
import { Unreadable } from './unreadable.ts'

const MOST_LETTERS = 300_000

const IMAGE = 3

/** Scanners print a few words of their own onto a page. */
const FEW_LETTERS = 50

type Numbers = [number, number, number, number, number, number]

/** One letter, turned so that its line runs from left to right. `room` is memory for what the reader tells of it. */
function readLetter(reader: PdfReader, text: number, index: number, room: number): Letter {
  reader.FPDFText_GetCharOrigin(text, index, room, room + 8)
  reader.FPDFText_GetLooseCharBox(text, index, room + 16)
  reader.FPDFText_GetMatrix(text, index, room + 32)
  const { HEAPF32, HEAPF64 } = reader.pdfium
  const [x, y] = [HEAPF64[room / 8]!, HEAPF64[room / 8 + 1]!]
  const [left, top, right, bottom, a, b] = HEAPF32.subarray(room / 4 + 4, room / 4 + 10) as unknown as Numbers
  const scale = Math.hypot(a, b) || 1
  const [cos, sin] = [a / scale, b / scale]
  const corners = [left * cos + top * sin, right * cos + bottom * sin]
  return {
    text: String.fromCodePoint(reader.FPDFText_GetUnicode(text, index)),
    start: x * cos + y * sin,
    left: Math.min(...corners),
    end: Math.max(...corners),
    height: y * cos - x * sin,
    size: reader.FPDFText_GetFontSize(text, index) * scale,
  }
}

/** Arabic letters that are bound to the next one, by a stroke that can be drawn out to fill the line. */
const BINDS = /^[بتثجحخسشصضطظعغفقكلمنهيئـ]\p{M}*$/u

/** Some programs do not name the stroke. Without it the word would fall into two. */
const isStroke = (sign: Letter, last?: Letter) =>
  last !== undefined && BINDS.test(last.text) && Math.abs(last.start - sign.end) < sign.size * 0.1

/** The letters of a page; none when the file does not say which letters most of its signs stand for. */
function readLetters(reader: PdfReader, text: number, room: number): Letter[] {
  const count = reader.FPDFText_CountChars(text)
  if (count > MOST_LETTERS) throw new Unreadable()
  const letters: Letter[] = []
  let unknown = 0
  for (let index = 0; index < count; index++) {
    const letter = readLetter(reader, text, index, room)
    // Blanks and breaks that the reader adds by itself have no width.
    if (!(letter.end > letter.start)) continue
    if (!reader.FPDFText_HasUnicodeMapError(text, index)) letters.push(letter)
    else if (isStroke(letter, letters.at(-1))) letters.push({ ...letter, text: 'ـ' })
    else unknown++
  }
  return unknown > letters.length ? [] : letters
}

function holdsImage(reader: PdfReader, page: number): boolean {
  const count = reader.FPDFPage_CountObjects(page)
  for (let index = 0; index < count; index++) {
    if (reader.FPDFPageObj_GetType(reader.FPDFPage_GetObject(page, index)) === IMAGE) return true
  }
  return false
}

/** The letters on a page; none when it is a picture of a page. */
export function readPage(reader: PdfReader, document: number, index: number, room: number): Letter[] {
  const page = reader.FPDF_LoadPage(document, index)
  if (!page) return []
  const text = reader.FPDFText_LoadPage(page)
  const letters = readLetters(reader, text, room)
  const isScan = letters.length < FEW_LETTERS && holdsImage(reader, page)
  reader.FPDFText_ClosePage(text)
  reader.FPDF_ClosePage(page)
  return isScan ? [] : letters
}
