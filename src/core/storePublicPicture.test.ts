/*
 * Checks which pictures are made smaller before storing, by the size of the blob that reaches the
 * upload. The client and the shrinking are replaced, so neither a network nor a canvas is needed.
 */
import { expect, test, vi } from 'vitest'
import { backendClient } from './backendClient'
import { backendService } from './backendService'
import { ok } from './serviceResult'
import { storePublicPicture } from './storePublicPicture'

vi.mock('./shrinkPicture', () => ({
  shrinkPicture: async () => new Blob(['smaller'], { type: 'image/jpeg' }),
}))

const MEGABYTE = 1024 * 1024

// The limit of 5 MB is inclusive and concerns JPEGs alone: 7 MB becomes the 7 bytes of 'smaller',
// exactly 5 MB stays, and a PNG of 7 MB is sent whole.
test.each([
  ['a large photo of a camera', 'image/jpeg', 7, 'smaller'.length],
  ['a small one', 'image/jpeg', 5, 5 * MEGABYTE],
  ['a large picture that may be transparent', 'image/png', 7, 7 * MEGABYTE],
])('stores %s (%s, %i MB) in %i bytes', async (_, type, megabytes, bytes) => {
  const upload = vi.fn(async (_path: string, _file: Blob) => ({ data: {}, error: null }))
  const place = { upload, getPublicUrl: () => ({ data: { publicUrl: 'https://pictures.example/me' } }) }
  const client = { storage: { from: () => place } }
  vi.spyOn(backendClient, 'getClient').mockReturnValue(client as never)
  const file = new File([new Uint8Array(megabytes * MEGABYTE)], 'me', { type })
  const picture = { file, bucket: 'user-avatars', name: 'me', show: async () => ok() }
  await storePublicPicture(backendService({ unavailable: '' }), picture)
  expect(upload.mock.lastCall![1].size).toBe(bytes)
})
