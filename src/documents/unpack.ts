/** Office files are ZIP files, and a small one can unfold to gigabytes. */
const MOST_UNPACKED_BYTES = 64 * 1024 * 1024

/** The packed files with these names. Fails for what is no ZIP file, and for what would grow too large. */
export async function unpack(zip: Uint8Array, wanted: (name: string) => boolean) {
  const { unzipSync } = await import('fflate')
  let size = 0
  return unzipSync(zip, {
    filter: ({ name, originalSize }) => {
      size += originalSize
      if (size > MOST_UNPACKED_BYTES) throw new Error('too large')
      return wanted(name)
    },
  })
}
