/*
 * Matches a request's method and path prefix against an ordered table and hands it to the first
 * operation that fits. What follows the prefix is split into a bucket and a name, and a row fits
 * only if it wants a name and there is one, or wants none and there is none. Whatever is thrown on
 * the way, by an operation too, passes through `refusalOf` before it leaves.
 */
import type { Endpoint } from '../http.ts'
import { download, downloadPublic } from './download.ts'
import { downloadByLink, shareFile, shareFiles, shareUpload, uploadByLink } from './links.ts'
import { listFiles } from './list.ts'
import { type Asked, placeOf } from './place.ts'
import { refusalOf, refuseRequest } from './refusal.ts'
import { removeFiles } from './remove.ts'
import { overwrite, upload } from './upload.ts'

/** The first that fits: what follows the path is a bucket, or a file in one. */
const OPERATIONS: [
  method: string,
  path: string,
  about: 'bucket' | 'file',
  (asked: Asked) => Promise<Response>,
][] = [
  ['POST', '/object/upload/sign/', 'file', shareUpload],
  ['PUT', '/object/upload/sign/', 'file', uploadByLink],
  ['POST', '/object/sign/', 'file', shareFile],
  ['POST', '/object/sign/', 'bucket', shareFiles],
  ['GET', '/object/sign/', 'file', downloadByLink],
  ['GET', '/object/public/', 'file', downloadPublic],
  ['GET', '/object/authenticated/', 'file', download],
  ['POST', '/object/list/', 'bucket', listFiles],
  ['GET', '/object/', 'file', download],
  ['POST', '/object/', 'file', upload],
  ['PUT', '/object/', 'file', overwrite],
  ['DELETE', '/object/', 'bucket', removeFiles],
]

/** Files, `/storage/v1`. Who may read, add and remove them is decided by the row security of `storage.objects`. */
export const storage: Endpoint = async (request, path, caller, local) => {
  try {
    // HEAD finds the row for GET; the operation still gets the request with its own method.
    const method = request.method === 'HEAD' ? 'GET' : request.method
    for (const [wanted, start, about, operation] of OPERATIONS) {
      if (method !== wanted || !path.startsWith(start)) continue
      const place = placeOf(path.slice(start.length))
      // POST `/object/sign/papers` has no name, so it passes by `shareFile` and reaches
      // `shareFiles`. Without the `await` a failing operation would slip past the catch below.
      if ((about === 'file') === (place.name !== ''))
        return await operation({ ...place, request, caller, local })
    }
    throw refuseRequest('Nothing is offered at this address')
  } catch (error) {
    throw refusalOf(error)
  }
}
