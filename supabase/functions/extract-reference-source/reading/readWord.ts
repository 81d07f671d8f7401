import { MOST_TEXT, NeedsPassword } from './unreadable.ts'
import { unzipText } from './unzip.ts'

/** Most of it says how the text looks. */
const MOST_MARKUP = 10 * MOST_TEXT

/** A tag with its name and what ends it, or the words between two tags. */
const PARTS = /<(\/?[\w:]+)(?=[\s/>])[^<>]*>|[^<]+/g

/** What some tags are in plain text. Cells of a table stand on one line, so that a limit stays beside its name. */
const BREAKS: Record<string, string> = {
  'w:tab': '\t',
  'w:br': '\n',
  'w:cr': '\n',
  'w:noBreakHyphen': '-',
  '/w:p': '\n',
  '/w:tc': '\t',
  '/w:tr': '\n',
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

/** The words of a Word document's markup, a line for each paragraph. */
function readMarkup(markup: string): string {
  const text: string[] = []
  let [isText, isRepeated] = [false, false]
  for (const [part, tag] of markup.matchAll(PARTS)) {
    if (!tag) {
      if (isText && !isRepeated) text.push(decode(part))
      continue
    }
    isText = tag === 'w:t' && !part.endsWith('/>')
    // Drawings come a second time, for programs that do not know the first.
    if (tag.endsWith('mc:Fallback')) isRepeated = tag[0] !== '/'
    if (isRepeated) continue
    // The last paragraph of a cell ends with it.
    if (tag === '/w:tc' && text.at(-1) === '\n') text.pop()
    if (Object.hasOwn(BREAKS, tag)) text.push(BREAKS[tag]!)
  }
  return text.join('')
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
