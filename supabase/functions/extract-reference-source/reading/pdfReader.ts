import type { WrappedPdfiumModule } from '@embedpdf/pdfium'
import { NeedsPassword, Unreadable } from './unreadable.ts'

/** A small file can be made to unfold without end. */
const MOST_MEMORY = 128 * 1024 * 1024
const MEMORY_PAGE = 65_536

const WRONG_PASSWORD = 4

/** The reader with its memory, which its own types leave out. */
export type PdfReader = WrappedPdfiumModule & {
  pdfium: {
    HEAPU8: Uint8Array
    HEAPF32: Float32Array
    HEAPF64: Float64Array
    wasmExports: { memory: WebAssembly.Memory }
  }
}

/** Each file gets a reader of its own: one that ran out of memory cannot be used again. */
export async function openReader(): Promise<PdfReader> {
  const { init } = await import('@embedpdf/pdfium')
  const silent = { print: () => {}, printErr: () => {} }
  const reader = (await init(silent as object)) as PdfReader
  const { memory } = reader.pdfium.wasmExports
  const grow = memory.grow.bind(memory)
  memory.grow = (pages) => {
    if (memory.buffer.byteLength + pages * MEMORY_PAGE > MOST_MEMORY)
      throw new RangeError('The file unfolds too far.')
    return grow(pages)
  }
  reader.PDFiumExt_Init()
  return reader
}

/** Answers by what name the reader knows the document. */
export function openDocument(reader: PdfReader, bytes: Uint8Array): number {
  const place = reader.pdfium.wasmExports.malloc(bytes.length)
  if (!place) throw new Unreadable()
  reader.pdfium.HEAPU8.set(bytes, place)
  const document = reader.FPDF_LoadMemDocument(place, bytes.length, '')
  if (document) return document
  throw reader.FPDF_GetLastError() === WRONG_PASSWORD ? new NeedsPassword() : new Unreadable()
}
