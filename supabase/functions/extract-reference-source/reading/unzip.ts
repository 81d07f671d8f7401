import { Unzip, UnzipInflate } from 'fflate'
import { Unreadable } from './unreadable.ts'

/** A packed file can unfold to a thousand times its size: it is opened bit by bit, and left when it grows too large. */
const BIT = 8192

/** The text of one file inside a ZIP file, or null when it is not there. */
export function unzipText(zip: Uint8Array, name: string, most: number): string | null {
  const decoder = new TextDecoder()
  let text: string | null = null
  const unzip = new Unzip((file) => {
    if (file.name !== name) return
    text = ''
    file.ondata = (error, bytes, isLast) => {
      if (error) throw error
      text += decoder.decode(bytes, { stream: !isLast })
      if (text!.length > most) throw new Unreadable()
    }
    file.start()
  })
  unzip.register(UnzipInflate)
  for (let place = 0; place < zip.length; place += BIT) {
    unzip.push(zip.subarray(place, place + BIT), place + BIT >= zip.length)
  }
  return text
}
