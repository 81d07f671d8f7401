/*
 * Unpacks the one part of a .docx that holds its body and strips the XML down to text.
 */
import { unpack } from '@/documents/unpack'
import { beginningOf } from './textLimit'

const DOCUMENT = 'word/document.xml'

const ENTITIES: Record<string, string> = { lt: '<', gt: '>', quot: '"', apos: "'", amp: '&' }

/** The text of a Word document (.docx), a line for each paragraph. */
export async function readDocxText(file: Blob): Promise<string> {
  const { [DOCUMENT]: document } = await unpack(
    new Uint8Array(await file.arrayBuffer()),
    (name) => name === DOCUMENT,
  )
  if (!document) throw new Error('no document part')
  // Paragraph ends and tabs are replaced before the tags go, or they would vanish with them.
  // Entities come after, so a typed &lt;b&gt; survives as text.
  return beginningOf(
    new TextDecoder()
      .decode(document)
      .replaceAll('</w:p>', '\n')
      .replaceAll('<w:tab/>', '\t')
      .replace(/<[^>]*>/g, '')
      .replace(/&(lt|gt|quot|apos|amp);/g, (_, name: string) => ENTITIES[name]!)
      .replace(/\n{3,}/g, '\n\n')
      .trim(),
  )
}
