/** The row of `storage.objects`, as far as sending the file needs it. */
export interface StoredFile {
  name: string
  version: string
  size: number
  type: string
  cacheControl: string
  changedAt: Date
}

/**
 * Shown as they are. Everything else, a page or an SVG drawing above all, could run scripts as our user.
 * Of several types with commas between them a browser takes the last, so one alone counts.
 */
const HARMLESS = /^(image\/(?!svg)|video\/|audio\/|application\/pdf)[^,]*$/i

export function headersFor(file: StoredFile, request: Request, isPublic: boolean): Headers {
  const headers = new Headers({
    'accept-ranges': 'bytes',
    // What a link opened shall not open again from the device once the link has ended.
    'cache-control': isPublic ? file.cacheControl : 'private, no-store',
    'content-type': file.type,
    'last-modified': file.changedAt.toUTCString(),
    'x-content-type-options': 'nosniff',
    etag: `"${file.version}"`,
  })
  if (!HARMLESS.test(file.type)) {
    headers.set('content-security-policy', "default-src 'none'; style-src 'unsafe-inline'; sandbox")
  }
  const name = new URL(request.url).searchParams.get('download')
  if (name !== null)
    headers.set('content-disposition', attachmentNamed(decoded(name) || lastPartOf(file.name)))
  return headers
}

/** The client library encodes the name in a signed link twice. */
function decoded(name: string): string {
  try {
    return decodeURIComponent(name)
  } catch {
    return name
  }
}

const lastPartOf = (name: string) => name.slice(name.lastIndexOf('/') + 1)

/** The plain name is for old programs; the encoded one carries Arabic. */
function attachmentNamed(name: string): string {
  const plain = name.replaceAll(/[^\w .()-]/g, '_')
  const encoded = encodeURIComponent(name).replaceAll(
    /['()*]/g,
    (sign) => `%${sign.charCodeAt(0).toString(16)}`,
  )
  return `attachment; filename="${plain}"; filename*=UTF-8''${encoded}`
}

/** Players and PDF viewers ask for one part at a time. Whatever else is asked for is answered with the whole. */
export function partOf(
  file: StoredFile,
  request: Request,
): { start: number; end: number } | 'whole' | 'outside' {
  const [, first = '', last = ''] = /^bytes=(\d*)-(\d*)$/.exec(request.headers.get('range') ?? '') ?? []
  const version = request.headers.get('if-range')
  if ((!first && !last) || (version && version !== `"${file.version}"`)) return 'whole'
  const start = first ? Number(first) : Math.max(0, file.size - Number(last))
  const end = first && last ? Math.min(Number(last), file.size - 1) : file.size - 1
  return start > end ? 'outside' : { start, end }
}
