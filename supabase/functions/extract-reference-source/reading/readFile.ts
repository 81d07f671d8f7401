import type { Before, Piece } from './piece.ts'
import { readPdf } from './readPdf.ts'
import { readWord } from './readWord.ts'
import { MOST_TEXT, NeedsOcr, Unreadable } from './unreadable.ts'
import { withinTime } from './withinTime.ts'

/** A PDF file may begin with a few bytes of something else. */
const PDF_BEGINS_WITHIN = 1024

const isPdf = (bytes: Uint8Array) =>
  new TextDecoder('latin1').decode(bytes.subarray(0, PDF_BEGINS_WITHIN)).includes('%PDF-')

/** What a database cannot keep as text, and what shows nothing: a mark between a value and its unit would hide it. */
const UNPRINTABLE = /[^\P{C}\n\t\u200c\u200d]/gu

const LONGEST_MS = 3000

/** What a reader stumbles over is the file's fault, and so is what it cannot come to an end with. */
async function read(bytes: Uint8Array, first: number): Promise<Piece> {
  try {
    if (isPdf(bytes)) return await readPdf(bytes, first)
    const text = withinTime(LONGEST_MS, () => readWord(bytes))
    if (text === null) throw new Unreadable('Only the text of PDF and Word (.docx) files can be read.')
    return { text }
  } catch (error) {
    throw error instanceof Unreadable ? error : new Unreadable(undefined, { cause: error })
  }
}

const FROM_THE_BEGINNING: Before = { page: 0, letters: 0 }

/**
 * The next piece of a file's text in reading order, a line for each paragraph. Goes by what the file is, whatever its
 * name says.
 */
export async function readFile(
  bytes: Uint8Array,
  type: string,
  before: Before = FROM_THE_BEGINNING,
): Promise<Piece> {
  if (type.startsWith('image/')) throw new NeedsOcr()
  const piece = await read(bytes, before.page)
  const text = piece.text.replace(UNPRINTABLE, '').trim()
  const letters = before.letters + text.length
  if (letters > MOST_TEXT) throw new Unreadable()
  if (letters === 0 && !piece.next) throw new NeedsOcr()
  return { ...piece, text }
}
