import type { backendService } from './backendService'
import { ok, type ServiceResult } from './serviceResult'
import { shrinkPicture } from './shrinkPicture'
import { storedFileName } from './storedFileName'

const MOST_BYTES = 5 * 1024 * 1024
const LONGEST_SIDE = 2000

interface Picture {
  file: File
  bucket: string
  /** The path in the bucket. The time is added to it, because browsers keep showing an old picture of the same name. */
  name: string
  /** Tells the backend the picture's new address. */
  show: (address: string) => Promise<ServiceResult<unknown>>
}

/** A camera's photo can be larger than the backend takes. Other kinds of picture may be transparent, which no JPEG is. */
async function fitting(file: File) {
  const isTaken = file.size <= MOST_BYTES || file.type !== 'image/jpeg'
  return isTaken ? file : ((await shrinkPicture(file, LONGEST_SIDE)) ?? file)
}

/** Stores a picture that everyone may see, in place of an earlier one. Answers its public address. */
export function storePublicPicture(
  backend: ReturnType<typeof backendService>,
  { file, bucket, name, show }: Picture,
): Promise<ServiceResult<string>> {
  return backend.attempt(async (client) => {
    const extension = storedFileName(file.name.split('.').at(-1) || 'png')
    const path = `${name}-${Date.now()}.${extension}`
    const place = client.storage.from(bucket)
    const sent = await fitting(file)
    const stored = await backend.ask(() =>
      place.upload(path, sent, { contentType: sent.type, upsert: false }),
    )
    if (!stored.success) return stored
    const { publicUrl } = place.getPublicUrl(path).data
    const shown = await show(publicUrl)
    return shown.success ? ok(publicUrl) : shown
  })
}
