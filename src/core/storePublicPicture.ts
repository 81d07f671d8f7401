import type { backendService } from './backendService'
import { ok, type ServiceResult } from './serviceResult'
import { storedFileName } from './storedFileName'

interface Picture {
  file: File
  bucket: string
  /** The path in the bucket. The time is added to it, because browsers keep showing an old picture of the same name. */
  name: string
  /** Tells the backend the picture's new address. */
  show: (address: string) => Promise<ServiceResult<unknown>>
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
    const stored = await backend.ask(() =>
      place.upload(path, file, { contentType: file.type, upsert: false }),
    )
    if (!stored.success) return stored
    const { publicUrl } = place.getPublicUrl(path).data
    const shown = await show(publicUrl)
    return shown.success ? ok(publicUrl) : shown
  })
}
