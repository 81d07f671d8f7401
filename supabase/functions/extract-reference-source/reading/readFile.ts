import { readPdf } from './readPdf.ts'
import { readWord } from './readWord.ts'
import { NeedsOcr, Unreadable } from './unreadable.ts'
import { withinTime } from './withinTime.ts'

/** A PDF file may begin with a few bytes of something else. */
const PDF_BEGINS_WITHIN = 1024

const isPdf = (bytes: Uint8Array) =>
  new TextDecoder('latin1').decode(bytes.subarray(0, PDF_BEGINS_WITHIN)).includes('%PDF-')

/** What a database cannot keep as text, and what shows nothing: a mark between a value and its unit would hide it. */
const UNPRINTABLE = /[^\P{C}\n\t\u200c\u200d]/gu

const LONGEST_MS = 3000

/** What a reader stumbles over is the file's fault, and so is what it cannot come to an end with. */
async function read(bytes: Uint8Array): Promise<string | null> {
  try {
    return isPdf(bytes) ? await readPdf(bytes) : withinTime(LONGEST_MS, () => readWord(bytes))
  } catch (error) {
    throw error instanceof Unreadable ? error : new Unreadable(undefined, { cause: error })
  }
}

/** The text of a file in reading order, a line for each paragraph. Goes by what the file is, whatever its name says. */
export async function readFile(bytes: Uint8Array, type: string): Promise<string> {
  if (type.startsWith('image/')) throw new NeedsOcr()
  const text = await read(bytes)
  if (text === null) throw new Unreadable('Only the text of PDF and Word (.docx) files can be read.')
  const printable = text.replace(UNPRINTABLE, '').trim()
  if (!printable) throw new NeedsOcr()
  return printable
}
