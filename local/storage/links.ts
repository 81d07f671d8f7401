/*
 * Makes and honours links that carry their own permission: a sealed grant in the token names one
 * address and an end. To share, the caller's rights are tried first, by reading the rows as them
 * or by trying the row of an upload, and only then is the grant sealed. To use a link, the address
 * is built again from the request and must equal the sealed one, so both sides have to go through
 * the same address function. A download then goes on whoever asks, while an upload runs as the
 * giver.
 */
import { json, readJson } from '../http.ts'
import type { Caller } from '../postgres/database.ts'
import { downloadUnchecked } from './download.ts'
import { type Grant, readGrant, sealGrant } from './grant.ts'
import type { Asked } from './place.ts'
import { refuseMissing, refuseRequest } from './refusal.ts'
import { storeFile, tryRow } from './upload.ts'

const LONGEST_LINK_SECONDS = 60 * 60
const UPLOAD_LINK_SECONDS = 2 * 60 * 60

/**
 * The two beginnings differ, so a grant to read a file never matches the address for storing it.
 */
const fileAddress = (bucket: string, name: string) => `/object/sign/${bucket}/${name}`
const uploadAddress = (bucket: string, name: string) => `/object/upload/sign/${bucket}/${name}`

export async function shareFile(asked: Asked): Promise<Response> {
  const { expiresIn } = (await readJson(asked.request)) as { expiresIn: number }
  const [link] = await linksTo(asked, [asked.name], expiresIn)
  if (!link?.signedURL) throw refuseMissing()
  return json({ signedURL: link.signedURL })
}

export async function shareFiles(asked: Asked): Promise<Response> {
  const { expiresIn, paths } = (await readJson(asked.request)) as { expiresIn: number; paths: string[] }
  return json(await linksTo(asked, paths, expiresIn))
}

/** One link for each name that the caller may read, and the reason in place of each other. */
async function linksTo({ local, caller, bucket }: Asked, names: string[], seconds: number) {
  // Written as a negation so that a missing value or NaN is refused too; `seconds <= 0` would let
  // both through.
  if (!(seconds > 0)) throw refuseRequest('expiresIn must be a positive number of seconds')
  const found = await local.database.as(caller, (transaction) =>
    transaction.query<{ name: string }>(
      'select name from storage.objects where bucket_id = $1 and name = any ($2)',
      [bucket, names],
    ),
  )
  const readable = new Set(found.rows.map((row) => row.name))
  // Asked for 7200 seconds, this takes 3600 and ends 3,600,000 ms from now.
  const until = Date.now() + Math.min(seconds, LONGEST_LINK_SECONDS) * 1000
  // Goes through the names asked for, not the rows found, so the answer keeps their order and any
  // duplicates.
  return names.map((path) => {
    if (!readable.has(path)) {
      const error = 'Either the object does not exist or you do not have access to it'
      return { path, error, signedURL: null }
    }
    const address = fileAddress(bucket, path)
    return { path, error: null, signedURL: `${address}?token=${sealGrant(local, { address, until })}` }
  })
}

export async function downloadByLink(asked: Asked): Promise<Response> {
  readGrant(asked.local, asked.request, fileAddress(asked.bucket, asked.name))
  return downloadUnchecked(asked)
}

/** What the holder of an upload link may do: what its giver may do by then. */
interface UploadGrant extends Grant {
  caller: Caller
  overwrite: boolean
}

export async function shareUpload(asked: Asked): Promise<Response> {
  const { caller, local, request } = asked
  const overwrite = request.headers.get('x-upsert') === 'true'
  await tryRow(asked, overwrite)
  const address = uploadAddress(asked.bucket, asked.name)
  const grant: UploadGrant = {
    address,
    until: Date.now() + UPLOAD_LINK_SECONDS * 1000,
    caller: { role: caller.role, claims: { role: caller.role, sub: caller.claims.sub } },
    overwrite,
  }
  return json({ url: `${address}?token=${sealGrant(local, grant)}` })
}

export async function uploadByLink(asked: Asked): Promise<Response> {
  const address = uploadAddress(asked.bucket, asked.name)
  const { caller, overwrite } = readGrant<UploadGrant>(asked.local, asked.request, address)
  // The giver's caller must come after the spread to replace the holder's. Whether to overwrite is
  // also taken from the grant, not from a header of this request.
  return storeFile({ ...asked, caller }, overwrite)
}
