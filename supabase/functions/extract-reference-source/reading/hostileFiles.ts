import { strToU8, zipSync, zlibSync } from 'fflate'

/** For tests: a PDF file of these objects, numbered from 1. The first is its catalogue. */
export function makePdf(objects: (string | Uint8Array)[]): Uint8Array {
  const parts = objects.flatMap((object, index) => [`${index + 1} 0 obj\n`, object, '\nendobj\n'])
  // Without a table of contents: readers then look through the file, as they do with damaged ones.
  const all = ['%PDF-1.7\n', ...parts, 'trailer << /Root 1 0 R >>\n%%EOF']
  const bytes = all.map((part) => (typeof part === 'string' ? strToU8(part) : part))
  return Uint8Array.from(bytes.flatMap((part) => [...part]))
}

const stream = (content: string, entries = '') => {
  const packed = zlibSync(strToU8(content), { level: 9 })
  const head = strToU8(`<< /Length ${packed.length} /Filter /FlateDecode ${entries} >>\nstream\n`)
  return Uint8Array.from([...head, ...packed, ...strToU8('\nendstream')])
}

const page = (content: string, ...objects: (string | Uint8Array)[]) =>
  makePdf([
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 600 800] /Contents 4 0 R
        /Resources << /Font << /F 5 0 R >> /XObject << /X 6 0 R >> >> >>`,
    stream(content),
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
    ...objects,
  ])

/** A law of this many pages, each with its number in the first line of many. */
export function law(pages: number): Uint8Array {
  const numbers = Array.from({ length: pages }, (_, index) => index + 1)
  const lines = 'T* (The employer shall protect each employee from falling from 1.8 m or more.) Tj '.repeat(
    45,
  )
  return makePdf([
    '<< /Type /Catalog /Pages 2 0 R >>',
    `<< /Type /Pages /Count ${pages} /Kids [${numbers.map((number) => `${2 * number + 2} 0 R`).join(' ')}]
        /MediaBox [0 0 600 800] /Resources << /Font << /F 3 0 R >> >> >>`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
    ...numbers.flatMap((number) => [
      `<< /Type /Page /Parent 2 0 R /Contents ${2 * number + 3} 0 R >>`,
      stream(`BT /F 11 Tf 50 760 Td 15 TL (Article ${number}) Tj ${lines} ET`),
    ]),
  ])
}

const FORM = '/Type /XObject /Subtype /Form /BBox [0 0 600 800]'

/** A picture of a page, on which the scanner printed its name. */
export const scan = () =>
  page(
    'q 600 0 0 800 0 0 cm /X Do Q BT /F 8 Tf 400 10 Td (Scanned with a phone) Tj ET',
    stream(
      '\0',
      '/Type /XObject /Subtype /Image /Width 1 /Height 1 /ColorSpace /DeviceGray /BitsPerComponent 8',
    ),
  )

/** Draws a drawing that draws itself, ten times each time. */
export const drawingOfItself = () =>
  page('/X Do', stream('/X Do '.repeat(10), `${FORM} /Resources << /XObject << /X 6 0 R >> >>`))

/** Has a long drawing drawn so often that it would take an hour. */
export const drawingWithoutEnd = () => page('/X Do '.repeat(10_000), stream('q Q '.repeat(4_000_000), FORM))

/** A Word document with this markup. */
export const makeWord = (markup: string) => zipSync({ 'word/document.xml': strToU8(markup) }, { level: 9 })
