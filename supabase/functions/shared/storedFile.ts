import { asProject } from './projectKey.ts'
import { need, type Settings } from './settings.ts'

/** A file as it lies in a bucket. Nothing when it is gone. */
export async function fetchStoredFile(settings: Settings, bucket: string, path: string) {
  const address = path.split('/').map(encodeURIComponent).join('/')
  const response = await fetch(`${need(settings, 'SUPABASE_URL')}/storage/v1/object/${bucket}/${address}`, {
    headers: asProject(settings),
  })
  if (!response.ok) return null
  const bytes = new Uint8Array(await response.arrayBuffer())
  return { bytes, type: response.headers.get('content-type') ?? '' }
}
