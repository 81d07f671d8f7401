/*
 * Tries the storage endpoint on one running server, through the client library and, for links and
 * public addresses, with plain `fetch`. The tests share that server, its two buckets and a counter
 * for names, so files stored by one are still there for the next; checks on kept bytes therefore
 * compare with a listing taken earlier in the same test. Row security gives a signed-in user the
 * folder that bears their id: files are stored as `ME`, and tests of access ask as `STRANGER` or
 * without an account.
 */
import { mkdir, readdir, rmdir, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { type TestServer, openTestServer } from '../testServer.ts'
import { removeUnclaimedBytes } from './bytes.ts'
import { seedFiles } from './seedFiles.ts'

const MEGABYTE = 1024 * 1024
const ME = '11111111-1111-4111-8111-111111111111'
const STRANGER = '22222222-2222-4222-8222-222222222222'

/** Everyone reads and writes a folder of their own. */
const SQL = `
  insert into storage.buckets (id, name, public, file_size_limit, allowed_mime_types) values
    ('papers', 'papers', false, ${10 * MEGABYTE}, '{image/*, application/pdf, text/html}'),
    ('faces', 'faces', true, null, null);
  create policy "own folder" on storage.objects to authenticated
    using ((storage.foldername(name))[1] = auth.uid()::text);`

let server: TestServer
beforeAll(async () => {
  server = await openTestServer(SQL)
})
afterAll(() => server.close())

/**
 * `papers` is the private bucket, with a limit of 10 MB and a list of types; `faces` is public and
 * has neither.
 */
const filesOf = (who: string, bucket = 'papers') => server.device(server.tokenOf(who)).storage.from(bucket)
/**
 * A folder that cannot be read, as when nothing has created it yet, counts as empty.
 */
const keptBytes = () => readdir(join(server.folder, 'files')).catch(() => [])

/**
 * The Arabic name belongs to the picked file only. The path it is stored under is chosen apart
 * from it, and there such a name would be refused. The default content is 8 bytes long, which the
 * listing test counts on.
 */
const pdf = (content: BlobPart = 'a permit') => new File([content], 'تصريح.pdf', { type: 'application/pdf' })

let uploads = 0
async function uploaded(file: File = pdf(), bucket = 'papers'): Promise<string> {
  // The counter gives each upload a path of its own, such as `4-application.pdf`, so that none
  // meets an existing file by accident.
  const path = `${ME}/${(uploads += 1)}-${file.type.replaceAll(/\W/g, '.')}`
  expect(await filesOf(ME, bucket).upload(path, file)).toMatchObject({ error: null, data: { path } })
  return path
}

async function linkTo(path: string, seconds = 60, options?: { download: string | boolean }): Promise<string> {
  const { data, error } = await filesOf(ME).createSignedUrl(path, seconds, options)
  expect(error).toBeNull()
  return data!.signedUrl
}

test.each([
  ['a picked file', pdf()],
  ['bare bytes', new TextEncoder().encode('a permit')],
  ['an empty file', pdf('')],
])('gives back %s as it was sent', async (_, body) => {
  // Spaces, brackets, an apostrophe and an ampersand are all allowed in a name, but have to
  // survive the way through a URL.
  const path = `${ME}/PTW-0001 (${(uploads += 1)}) it's signed & closed.pdf`
  const files = filesOf(ME)
  expect((await files.upload(path, body, { contentType: 'application/pdf' })).error).toBeNull()
  const { data } = await files.download(path)
  expect(data!.type).toBe('application/pdf')
  expect(await data!.text()).toBe(await new Response(body).text())
})

test('overwrites a file only when told to, and keeps no bytes of the old one', async () => {
  const path = await uploaded(pdf('first'))
  // Taken after the first upload, so an equal number at the end means that the old bytes went when
  // the new ones came.
  const before = await keptBytes()
  const again = await filesOf(ME).upload(path, pdf('second'))
  // The 409 stands in the body; the response itself is a 400, like other refusals.
  expect(again.error).toMatchObject({ message: 'The resource already exists', statusCode: '409' })
  expect(await (await fetch(await linkTo(path))).text()).toBe('first')

  expect((await filesOf(ME).upload(path, pdf('second'), { upsert: true })).error).toBeNull()
  expect(await (await fetch(await linkTo(path))).text()).toBe('second')
  expect(await keptBytes()).toHaveLength(before.length)
})

/** 40 MB that nobody knows the length of beforehand. */
const endless = () => {
  let megabytes = 0
  return new ReadableStream({
    pull(stream) {
      // Forty pulls give a megabyte each and the next one closes the stream, so the 10 MB limit
      // must stop it on the way.
      if ((megabytes += 1) > 40) stream.close()
      else stream.enqueue(new Uint8Array(MEGABYTE))
    },
  })
}

// Names are refused by `placeOf`, foreign folders by the row policy. A slash written as `%2f`
// keeps URL parsing from resolving the `..` before it is sent. `%5c` is a backslash, `%00` a zero
// byte, and `%ff` cannot be decoded as text.
test.each([
  ['11 MB of bytes', `${ME}/a.pdf`, () => new Uint8Array(11 * MEGABYTE), /exceeded the maximum allowed size/],
  [
    'a picked file of 11 MB',
    `${ME}/a.pdf`,
    () => pdf(new Uint8Array(11 * MEGABYTE)),
    /exceeded the maximum allowed size/,
  ],
  ['too much without a stated length', `${ME}/a.pdf`, endless, /exceeded the maximum allowed size/],
  [
    'a type that the bucket does not take',
    `${ME}/a.zip`,
    () => new File(['x'], 'a', { type: 'application/zip' }),
    /mime type application\/zip is not supported/,
  ],
  ['a file in a stranger’s folder', `${STRANGER}/a.pdf`, pdf, /row-level security/],
  ['a file outside of every folder', 'a.pdf', pdf, /row-level security/],
  ['an Arabic name', `${ME}/تصريح.pdf`, pdf, /^Invalid key/],
  ['a way up', `${ME}/..%2f${STRANGER}/a.pdf`, pdf, /^Invalid key/],
  ['a way to the root', `${ME}%2f%2fetc/passwd`, pdf, /^Invalid key/],
  ['a way out on Windows', `${ME}/..%5c..%5ca.pdf`, pdf, /^Invalid key/],
  ['a name with a zero byte', `${ME}/a.pdf%00.png`, pdf, /^Invalid key/],
  ['a broken name', `${ME}/%ff`, pdf, /^Invalid key/],
])('refuses %s and keeps nothing of it', async (_, path, body, reason) => {
  const before = await keptBytes()
  // Each body is made by a call, since a stream serves only once. The stated type is one that the
  // bucket takes, so bare bytes that are too many fail for their size and not for their type.
  const { error } = await filesOf(ME).upload(path, body(), { contentType: 'application/pdf' })
  expect(error?.message).toMatch(reason)
  expect(await keptBytes()).toEqual(before)
})

test('keeps nothing of an upload that breaks off', async () => {
  const before = await keptBytes()
  const broken = new ReadableStream({
    async pull(stream) {
      stream.enqueue(new Uint8Array(MEGABYTE))
      // Gives the first megabyte time to reach the server, so that there is something to clear
      // away.
      await wait(20)
      stream.error(new Error('the network is gone'))
    },
  })
  const { error } = await filesOf(ME).upload(`${ME}/broken.pdf`, broken, { contentType: 'application/pdf' })
  expect(error).not.toBeNull()
  // Polled, because the client may learn of the break before the server has finished clearing up.
  await expect.poll(keptBytes).toEqual(before)
  expect((await filesOf(ME).exists(`${ME}/broken.pdf`)).data).toBe(false)
})

test('clears away bytes that no file names any more, unless other records may name them', async () => {
  const path = await uploaded()
  // These plain files stay in place to the end, where the clearing still has to work: they do not
  // count as other records.
  for (const name of ['installation.json', 'records', 'records.key', 'in-use-by-1-at-2-x'])
    await writeFile(join(server.folder, name), '')
  // Clears what earlier tests may have left, so that the listing after it holds claimed bytes
  // only.
  await removeUnclaimedBytes(server)
  const before = await keptBytes()
  await writeFile(join(server.folder, 'files', 'left-by-a-crash'), 'half a fi')
  // Any one of these folders alone must hold the clearing back. Each is removed again before the
  // next, so that none is covered by another.
  for (const name of ['records-until-yesterday', 'records.zip', 'backup']) {
    const others = join(server.folder, name)
    await mkdir(others)
    await removeUnclaimedBytes(server)
    expect(await keptBytes(), name).toContain('left-by-a-crash')
    await rmdir(others)
  }
  // With the folders gone the same call takes the stray file, and the bytes of the stored one
  // remain.
  await removeUnclaimedBytes(server)
  expect(await keptBytes()).toEqual(before)
  expect(await (await fetch(await linkTo(path))).text()).toBe('a permit')
})

test('shows a stranger nothing, whatever they ask with', async () => {
  const path = await uploaded()
  const strange = filesOf(STRANGER)
  const nobody = server.device().storage.from('papers')
  // Row security hides the rows, so removing and listing answer with nothing found instead of an
  // error, and a single link is refused as if the file did not exist.
  for (const files of [strange, nobody]) {
    expect((await files.download(path)).error).not.toBeNull()
    expect((await files.createSignedUrl(path, 60)).error?.message).toBe('Object not found')
    expect((await files.createSignedUrls([path], 60)).data?.[0]?.signedUrl).toBeNull()
    expect((await files.createSignedUploadUrl(path, { upsert: true })).error).not.toBeNull()
    expect((await files.upload(path, pdf('mine now'), { upsert: true })).error).not.toBeNull()
    expect((await files.remove([path])).data).toEqual([])
    expect((await files.list(ME)).data).toEqual([])
    // The bucket is not public, so its public address is refused even though the file is there.
    expect((await fetch(files.getPublicUrl(path).data.publicUrl)).status).toBe(400)
  }
  // The owner still reads the first content, so neither the overwriting nor the removal above had
  // an effect.
  expect(await (await fetch(await linkTo(path))).text()).toBe('a permit')
})

test('opens a link without an account, for its file and its time only', async () => {
  const [path, other] = [await uploaded(), await uploaded()]
  const link = await linkTo(path)
  expect((await fetch(link)).status).toBe(200)
  const { searchParams } = new URL(link)
  // Before the dot stands the grant as JSON in base64url, which anyone can read; after it the
  // signature that guards it.
  const [content = '', signature = ''] = searchParams.get('token')!.split('.')
  // Moves the end far into the future but keeps the old signature, which no longer fits the
  // content.
  const longer = Buffer.from(
    Buffer.from(content, 'base64url')
      .toString()
      .replace(/"until":\d+/, '"until":9999999999999'),
  ).toString('base64url')
  const withToken = (token: string) => link.replace(/token=.*/, `token=${token}`)
  // The first has a sound token at the wrong address and fails on the comparison in `readGrant`.
  // The session is genuine for signing in, yet must open no file.
  const forged = {
    'for another file': link.replace(path, other),
    'with a later end': withToken(`${longer}.${signature}`),
    'without a signature': withToken(`${content}.`),
    'with a session in place of a link': withToken(server.tokenOf(ME)),
    'without a token': link.replace(/\?.*/, ''),
  }
  for (const [how, address] of Object.entries(forged)) {
    expect((await fetch(address)).status, how).toBe(400)
  }
  // That is 10 ms, over once the 20 ms of waiting have passed.
  const short = await linkTo(path, 0.01)
  await wait(20)
  expect((await fetch(short)).status).toBe(400)
  await filesOf(ME).remove([path])
  // This link has most of its minute left, so the refusal comes from the missing file and not from
  // its end.
  expect((await fetch(link)).status).toBe(400)
})

test('opens no link for longer than an hour, whatever is asked', async () => {
  // A hundred years are asked for, and the server cuts them to 3600 seconds.
  const token = new URL(await linkTo(await uploaded(), 3_153_600_000)).searchParams.get('token')!
  const { until } = JSON.parse(Buffer.from(token.split('.')[0]!, 'base64url').toString())
  // The clock is read after the link was made, so what is left can only be less than the full hour
  // or equal to it.
  expect(until - Date.now()).toBeLessThanOrEqual(3_600_000)
})

test('makes many links at once, and says which files there are none for', async () => {
  const path = await uploaded()
  const { data } = await filesOf(ME).createSignedUrls([path, `${STRANGER}/x.pdf`], 60)
  // Answers come in the order of the names asked for, and one without a link does not spoil the
  // others.
  expect(data).toMatchObject([
    { path, error: null },
    { signedUrl: null, error: expect.any(String) },
  ])
  expect(await (await fetch(data![0]!.signedUrl!)).text()).toBe('a permit')
})

test('lets whoever holds an upload link store that one file', async () => {
  const path = `${ME}/sent-by-a-contractor.pdf`
  // Made without `upsert`, so the grant does not allow overwriting.
  const { data } = await filesOf(ME).createSignedUploadUrl(path)
  const nobody = server.device().storage.from('papers')
  expect((await nobody.uploadToSignedUrl(`${ME}/another.pdf`, data!.token, pdf())).error).not.toBeNull()
  expect((await nobody.uploadToSignedUrl(path, data!.token, pdf())).error).toBeNull()
  // The link has not ended and still fits the address, but the file now exists and the grant may
  // not replace it.
  expect((await nobody.uploadToSignedUrl(path, data!.token, pdf('changed'))).error?.message).toMatch(/exists/)
})

// The file has ten bytes, 0 to 9. `-2` starts at 10 - 2 = 8, and an end of 99 is cut to 9. A start
// of 10 lies behind the last byte and gives 416. Two ranges at once do not fit the pattern in
// `partOf`, so the whole file is sent.
test.each([
  ['bytes=0-3', 206, '0123', 'bytes 0-3/10'],
  ['bytes=4-', 206, '456789', 'bytes 4-9/10'],
  ['bytes=-2', 206, '89', 'bytes 8-9/10'],
  ['bytes=8-99', 206, '89', 'bytes 8-9/10'],
  ['bytes=10-', 416, '', 'bytes */10'],
  ['bytes=0-1,4-5', 200, '0123456789', null],
])('answers a player that asks for %s', async (range, status, content, stated) => {
  const response = await fetch(await linkTo(await uploaded(pdf('0123456789'))), { headers: { range } })
  expect(response.status).toBe(status)
  expect(response.headers.get('content-range')).toBe(stated)
  expect(await response.text()).toBe(content)
})

test('names a download as asked, also in Arabic', async () => {
  const path = await uploaded()
  const nameOf = async (download: string | boolean) =>
    (await fetch(await linkTo(path, 60, { download }))).headers.get('content-disposition')
  // `true` asks for a download without giving a name, so the last part of the stored path is used.
  expect(await nameOf(true)).toContain(`filename="${path.split('/')[1]}"`)
  // In the plain name the five Arabic letters and both quotation marks turn into underscores; the
  // encoded one keeps them.
  expect(await nameOf('تصريح "1".pdf')).toBe(
    `attachment; filename="_____ _1_.pdf"; filename*=UTF-8''${encodeURIComponent('تصريح "1".pdf')}`,
  )
})

// The fourth type begins like a harmless picture, but a browser would take the last one after the
// comma, so it has to be caged as well.
test.each([
  ['text/html', true],
  ['image/svg+xml', true],
  ['application/xhtml+xml', true],
  ['image/png,text/html', true],
  ['image/png', false],
  ['application/pdf', false],
])('sends %s so that no script in it can act for its reader', async (contentType, isCaged) => {
  // This bucket has no list of types, so each of them can be stored.
  const files = filesOf(ME, 'faces')
  const path = `${ME}/${(uploads += 1)}`
  expect((await files.upload(path, '<script>', { contentType })).error).toBeNull()
  const { headers } = await fetch(files.getPublicUrl(path).data.publicUrl)
  expect(headers.get('x-content-type-options')).toBe('nosniff')
  // Without the header the result is false, as pictures and PDF files expect.
  expect(headers.get('content-security-policy')?.endsWith('sandbox') ?? false).toBe(isCaged)
})

test('lists one folder with the folders in it', async () => {
  const files = filesOf(ME)
  // Stored out of order, so that the sorting shows. The two drawings must come back as one folder,
  // with no id.
  for (const path of ['b.pdf', 'a.pdf', 'drawings/1.pdf', 'drawings/2.pdf']) {
    expect((await files.upload(`${ME}/plans/${path}`, pdf())).error).toBeNull()
  }
  const { data } = await files.list(`${ME}/plans`)
  expect(data).toMatchObject([
    { name: 'a.pdf', metadata: { size: 8, mimetype: 'application/pdf' } },
    { name: 'b.pdf' },
    { name: 'drawings', id: null },
  ])
})

test('keeps a public picture on the device, and a private file nowhere', async () => {
  const path = await uploaded(pdf(), 'faces')
  const address = filesOf(ME, 'faces').getPublicUrl(path).data.publicUrl
  const shown = await fetch(address)
  // The hour comes from the form around the picked file, where `readForm` turns the cache time
  // into `max-age`.
  expect(shown.headers.get('cache-control')).toBe('max-age=3600')
  // Sends back the tag just received; as the file is unchanged, the answer is a 304.
  const again = await fetch(address, { headers: { 'if-none-match': shown.headers.get('etag')! } })
  expect(again.status).toBe(304)
  // Stored with the same cache time, but opened by a link, where `headersFor` puts `no-store` in
  // its place.
  const file = await fetch(await linkTo(await uploaded()))
  expect(file.headers.get('cache-control')).toBe('private, no-store')
})

test("the demonstration's files are there from the first start", async () => {
  const project = join(server.folder, 'project')
  // The project folder does not exist yet, and this call must pass quietly.
  await seedFiles(server, project)
  await mkdir(join(project, 'supabase/seed/papers', ME), { recursive: true })
  await writeFile(join(project, 'supabase/seed/papers', ME, 'seeded.pdf'), 'a permit')
  await seedFiles(server, project)
  // The type was worked out from the ending of the name. `ME` may read the file although it was
  // stored by the service role, because the policy goes by the folder and not by who stored it.
  const { data } = await filesOf(ME).download(`${ME}/seeded.pdf`)
  expect([data!.type, await data!.text()]).toEqual(['application/pdf', 'a permit'])
})
