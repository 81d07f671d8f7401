import { openDocument, openReader } from '../supabase/functions/extract-reference-source/reading/pdfReader'

export interface PagePicture {
  width: number
  height: number
  /** Four bytes for each dot, as a canvas has them. */
  dots: Uint8Array
}

/** The pages of a PDF as pictures, of so many dots to a point. */
export async function picturePages(file: Uint8Array, scale = 1): Promise<PagePicture[]> {
  const reader = await openReader()
  const document = openDocument(reader, file)
  return Array.from({ length: reader.FPDF_GetPageCount(document) }, (_, index) => {
    const page = reader.FPDF_LoadPage(document, index)
    const width = Math.round(reader.FPDF_GetPageWidth(page) * scale)
    const height = Math.round(reader.FPDF_GetPageHeight(page) * scale)
    const bitmap = reader.FPDFBitmap_Create(width, height, 0)
    reader.FPDFBitmap_FillRect(bitmap, 0, 0, width, height, 0xffffffff)
    reader.FPDF_RenderPageBitmap(bitmap, page, 0, 0, width, height, 0, 0)
    const start = reader.FPDFBitmap_GetBuffer(bitmap)
    return { width, height, dots: reader.pdfium.HEAPU8.slice(start, start + width * height * 4) }
  })
}

/** Every line of dots on the pages of a PDF, from top to bottom: whether there is ink on it. One dot is a point. */
export async function printedPages(file: Uint8Array): Promise<boolean[][]> {
  const pages = await picturePages(file)
  return pages.map(({ width, height, dots }) =>
    Array.from({ length: height }, (_, line) =>
      dots
        .subarray(line * width * 4, (line + 1) * width * 4)
        .some((value, place) => place % 4 < 3 && value < 200),
    ),
  )
}
