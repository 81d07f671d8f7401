import { openDocument, openReader } from '../supabase/functions/extract-reference-source/reading/pdfReader'

/** Every line of dots on the pages of a PDF, from top to bottom: whether there is ink on it. One dot is a point. */
export async function printedPages(file: Uint8Array): Promise<boolean[][]> {
  const reader = await openReader()
  const document = openDocument(reader, file)
  return Array.from({ length: reader.FPDF_GetPageCount(document) }, (_, index) => {
    const page = reader.FPDF_LoadPage(document, index)
    const [width, height] = [reader.FPDF_GetPageWidth(page), reader.FPDF_GetPageHeight(page)].map(Math.round)
    const bitmap = reader.FPDFBitmap_Create(width!, height!, 0)
    reader.FPDFBitmap_FillRect(bitmap, 0, 0, width!, height!, 0xffffffff)
    reader.FPDF_RenderPageBitmap(bitmap, page, 0, 0, width!, height!, 0, 0)
    const lineLength = reader.FPDFBitmap_GetStride(bitmap)
    const start = reader.FPDFBitmap_GetBuffer(bitmap)
    return Array.from({ length: height! }, (_line, line) =>
      reader.pdfium.HEAPU8.subarray(start + line * lineLength, start + (line + 1) * lineLength).some(
        (value, place) => place % 4 < 3 && value < 200,
      ),
    )
  })
}
