import { type Cell, LONGEST_NAME, readTable } from './tables.ts'
import { MOST_TEXT, NeedsPassword } from './unreadable.ts'
import { unzipText } from './unzip.ts'

/** Most of it says how the text looks. */
const MOST_MARKUP = 10 * MOST_TEXT

/** A tag with its name and what ends it, or the words between two tags. */
const PARTS = /<(\/?[\w:]+)(?=[\s/>])[^<>]*>|[^<]+/g

/** What some tags are in plain text. */
const BREAKS: Record<string, string> = {
  'w:tab': '\t',
  'w:br': '\n',
  'w:cr': '\n',
  'w:noBreakHyphen': '-',
  '/w:p': '\n',
}

const ENTITIES: Record<string, string> = { lt: '<', gt: '>', quot: '"', apos: "'", amp: '&' }

const decode = (text: string) =>
  text.replace(
    /&(?:#x([\da-f]{1,6})|#(\d{1,7})|(\w+));/gi,
    (entity, hex?: string, decimal?: string, name = '') => {
      const code = hex ? parseInt(hex, 16) : Number(decimal)
      return ENTITIES[name] ?? (code <= 0x10ffff ? String.fromCodePoint(code) : entity)
    },
  )

/** A table that has begun: its rows, and how many columns its next cell takes. */
interface Table {
  rows: Cell[][]
  span: number
}

/** Cells stand on one line, so that a limit stays beside its name. Some documents lay their whole text out in a table. */
function asCell(text: string): string {
  const lines = text.split('\n').flatMap((line) => line.trim() || [])
  return lines.join(lines.every((line) => line.length <= LONGEST_NAME) ? ' ' : '\n')
}

/** The words of a Word document's markup, a line for each paragraph and for each row of a table. */
function readMarkup(markup: string): string {
  /** What has been read of the document, and of each cell that is open in it. */
  const texts: string[][] = [[]]
  const tables: Table[] = []
  let [isText, isRepeated] = [false, false]
  for (const [part, tag] of markup.matchAll(PARTS)) {
    const text = texts.at(-1)!
    const table = tables.at(-1)
    if (!tag) {
      if (isText && !isRepeated) text.push(decode(part))
      continue
    }
    isText = tag === 'w:t' && !part.endsWith('/>')
    // Drawings come a second time, for programs that do not know the first.
    if (tag.endsWith('mc:Fallback')) isRepeated = tag[0] !== '/'
    if (isRepeated) continue
    if (Object.hasOwn(BREAKS, tag)) text.push(BREAKS[tag]!)
    else if (tag === 'w:tbl') tables.push({ rows: [], span: 1 })
    else if (tag === 'w:tr') table?.rows.push([])
    else if (tag === 'w:gridSpan' && table) table.span = Number(/w:val="(\d+)"/.exec(part)?.[1] ?? 1)
    else if (tag === 'w:tc') texts.push([])
    else if (tag === '/w:tc' && texts.length > 1) {
      const row = table?.rows.at(-1)
      const start = row?.at(-1)?.end ?? 0
      row?.push({ text: asCell(texts.pop()!.join('')), start, end: start + table!.span })
      table!.span = 1
    } else if (tag === '/w:tbl' && tables.pop()) text.push(`${readTable(table!.rows).lines.join('\n')}\n`)
  }
  return texts.flat().join('')
}

/** Office programs put a document with a password into a file of their older kind, under this name. */
const isLocked = (bytes: Uint8Array) =>
  bytes[0] === 0xd0 && new TextDecoder('utf-16le').decode(bytes).includes('EncryptedPackage')

/** The text of a Word document (.docx), or null when the file is none. */
export function readWord(bytes: Uint8Array): string | null {
  if (isLocked(bytes)) throw new NeedsPassword()
  const markup = unzipText(bytes, 'word/document.xml', MOST_MARKUP)
  if (markup === null) return null
  const lines = readMarkup(markup).split('\n')
  return lines.flatMap((line) => line.trim() || []).join('\n')
}
