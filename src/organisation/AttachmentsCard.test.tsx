/*
 * Tests the card of a record's files, and the removal of files in the media centre, against
 * simulated answers and an IndexedDB in memory, which the first import puts in place. Photos go
 * through the input with the capture attribute and may wait on the device; several tests unmount
 * the card and show it again to see what has been kept. Answers given as functions are worked out
 * at each request, so a test can change the network or the list while it runs. Paths are
 * predictable because the tests fix the random ids.
 */
import 'fake-indexeddb/auto'
import { File as StoredFile } from 'node:buffer'
import { cleanup, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, expect, test, vi } from 'vitest'
import { AttachmentsCard } from './AttachmentsCard'
import type { AttachmentItem } from './attachmentsRepository'
import { MediaCenterPage } from './MediaCenterPage'
import { showTo } from '@/testing/showTo'

const LIST = 'list_norva_site_safety_attachments'
const ATTACH = 'attach_norva_site_safety_file'
const REMOVE = 'delete_norva_site_safety_attachment'

// Takes back the stubbed fetch and the fixed ids, which would otherwise reach the next test.
// IndexedDB is not emptied here: the tests that end with a photo still waiting use the tasks t2
// and t3, so that it does not appear in the others.
afterEach(() => {
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

/**
 * The id serves as title too, so a test can find a file on the page by the id it gave. With
 * removable false a file stays for everybody, whatever their role.
 */
const item = (id: string, capturedBy: string, removable = true): AttachmentItem => ({
  id,
  title: id,
  path: `org/TASK/t1/${id}`,
  fileKind: 'DOCUMENT',
  capturedBy,
  capturedByName: capturedBy,
  capturedAt: '2026-03-05T10:00:00Z',
  removable,
})

/**
 * The path expected for a card with the prefix T-7: on 5 March 2026, pathOf('a.png', 1) ends in
 * T-7-2026-03-05-a1b2c3d1-a.png. The day is taken in UTC, and of the random id just the part
 * before its first hyphen appears.
 */
const pathOf = (name: string, id = 4) =>
  `org/TASK/t1/T-7-${new Date().toISOString().slice(0, 10)}-a1b2c3d${id}-${name}`
/** The simulated browser's own files cannot be kept on the device. */
const fileOf = (content: BlobPart, name: string, type = 'image/png') =>
  new StoredFile([content as string], name, { type }) as unknown as File

/** Each file has an id of its own. */
function countIds() {
  let ids = 0
  // The counter goes up before it is used, so the first id is a1b2c3d1-0-0-0-0 and the second
  // a1b2c3d2-0-0-0-0.
  vi.spyOn(crypto, 'randomUUID').mockImplementation(() => `a1b2c3d${(ids += 1)}-0-0-0-0`)
}

/**
 * The address a file is uploaded to, under which a test gives the storage's answer or looks for
 * the request.
 */
const storing = (name: string, id?: number) => `/storage/v1/object/task-evidence/${pathOf(name, id)}`

// Four files meet four fates: a.png and c.pdf are attached, b.pdf is one byte over 10 MiB, and the
// storage refuses d.pdf. Neither failure may stop the files after it.
test('attaches what it can of several files, and names each that it cannot', async () => {
  countIds()
  const attached: unknown[] = []
  const onChanged = vi.fn()
  const card = <AttachmentsCard entity="TASK" entityId="t1" prefix="T-7" onChanged={onChanged} />
  const asked = await showTo({}, card, {
    [LIST]: [],
    [storing('a.png', 1)]: { Id: '1', Key: 'a' },
    [storing('c.pdf', 3)]: { Id: '1', Key: 'c' },
    [storing('d.pdf', 4)]: Response.json({ statusCode: '403', message: 'Not allowed' }, { status: 400 }),
    [ATTACH]: ({ body }: { body: unknown }) => {
      attached.push(body)
      return { success: true }
    },
  })
  const picker = document.querySelector<HTMLInputElement>('[type=file]')!
  await userEvent.upload(picker, [
    fileOf('a', 'a.png'),
    fileOf(new Uint8Array(10 * 1024 * 1024 + 1), 'b.pdf', 'application/pdf'),
    fileOf('c', 'c.pdf', 'application/pdf'),
    fileOf('d', 'd.pdf', 'application/pdf'),
  ])
  // One dialog names both failures, each with its file, so it is read once and searched twice.
  const { textContent: said } = await screen.findByRole('alertdialog')
  expect(said).toContain('b.pdf: The file is too large.')
  expect(said).toContain('d.pdf: You do not have permission')
  // The file that is too large is turned away before any upload. It has used up the id 2 all the
  // same, which is why c.pdf is expected under 3.
  expect(asked).not.toContain(storing('b.pdf', 2))
  expect(attached).toMatchObject([
    { p_title: 'T-7 - a.png', p_path: pathOf('a.png', 1), p_file_kind: 'PHOTO', p_category: null },
    { p_title: 'T-7 - c.pdf', p_path: pathOf('c.pdf', 3), p_file_kind: 'DOCUMENT' },
  ])
  // Once for the whole selection, not once per file.
  expect(onChanged).toHaveBeenCalledOnce()
})

// Without a network the two photos fail at different points. scene.png is stored and its record
// reaches the backend, but the answer is lost; crane.png does not get past the storage. Both have
// to be offered again afterwards.
test('keeps photos that were taken without a network while their record is folded, and sends each once', async () => {
  countIds()
  // A set, because scene.png may be reported twice. The same capture id both times leaves one
  // entry, which is how the backend can tell a repetition from a new photo.
  const attached = new Set<unknown>()
  let hasNetwork = false
  const show = () =>
    showTo({}, <AttachmentsCard entity="TASK" entityId="t1" prefix="T-7" />, {
      [LIST]: [],
      [storing('scene.png', 1)]: { Id: '1', Key: 'scene' },
      // A function, so that the network is looked at when the request is made and not when the
      // card is shown.
      [storing('crane.png', 2)]: () => {
        if (!hasNetwork) throw new TypeError('Failed to fetch')
        return { Id: '2', Key: 'crane' }
      },
      // It arrives, and its answer is lost.
      [ATTACH]: ({ body }: { body: { p_capture_id: string } }) => {
        attached.add(body.p_capture_id)
        if (!hasNetwork) throw new TypeError('Failed to fetch')
        return { success: true }
      },
    })
  await show()
  const picker = document.querySelector<HTMLInputElement>('[capture]')!
  await userEvent.upload(
    picker,
    ['scene.png', 'crane.png'].map((name) => fileOf('a', name)),
  )
  await screen.findByText('scene.png · crane.png')
  // Unmounting stands for folding the record. What the card shows next has to come from outside
  // the component.
  cleanup()
  hasNetwork = true
  await show()
  await userEvent.click(await screen.findByRole('button', { name: 'Try again' }))
  // The ids are those given when the photos were taken: a retry must not draw new ones.
  await waitFor(() => expect([...attached]).toEqual(['a1b2c3d1-0-0-0-0', 'a1b2c3d2-0-0-0-0']))
  // The button goes once nothing is left to send.
  await waitFor(() => expect(screen.queryByRole('button', { name: 'Try again' })).toBeNull())
})

test('keeps a photo that is on its way when its record is opened again and another one is taken', async () => {
  let fail!: (reason: Error) => void
  // A request that stays open until the test calls fail, so both photos can be on their way at the
  // same time.
  const silence = new Promise<Response>((_, reject) => {
    fail = reject
  })
  const ask = vi.fn<typeof fetch>(() => silence)
  const take = async (name: string) => {
    cleanup()
    await showTo({}, <AttachmentsCard entity="TASK" entityId="t2" />, { [LIST]: [] })
    // Stubbed after the card is shown, so that it replaces the fetch in use by then and the upload
    // that follows hangs.
    vi.stubGlobal('fetch', ask)
    const picker = document.querySelector<HTMLInputElement>('[capture]')!
    await userEvent.upload(picker, fileOf('a', name))
  }
  await take('scene.png')
  // The first photo must really be on its way before the record is opened again, or the test would
  // not cover the overlap.
  await waitFor(() => expect(ask).toHaveBeenCalled())
  await take('crane.png')
  // All requests share the one promise, so this fails both photos together. Neither may have
  // pushed the other out of the list.
  fail(new TypeError('Failed to fetch'))
  expect(await screen.findByText('scene.png · crane.png')).toBeTruthy()
})

test('shows a photo that has arrived while its record was closed, and does not offer to send it again before', async () => {
  // One photo needs one id, and this one ends in the 4 that pathOf takes by default.
  vi.spyOn(crypto, 'randomUUID').mockReturnValue('a1b2c3d4-0-0-0-0')
  let arrive!: () => void
  const arrival = new Promise<void>((resolve) => {
    arrive = resolve
  })
  const stored: AttachmentItem[] = []
  const show = () =>
    showTo({}, <AttachmentsCard entity="TASK" entityId="t1" prefix="T-7" />, {
      // Read anew at each request, so the list contains the photo as soon as attaching has put it
      // there.
      [LIST]: () => stored,
      [storing('scene.png')]: { Id: '1', Key: 'scene' },
      // Holds back the answer until arrive is called, which leaves time to close the record and
      // open it again in between.
      [ATTACH]: async () => {
        await arrival
        stored.push(item('scene.png', 'me'))
        return { success: true }
      },
    })
  await show()
  const picker = document.querySelector<HTMLInputElement>('[capture]')!
  await userEvent.upload(picker, fileOf('a', 'scene.png'))
  cleanup()
  await show()
  await screen.findByText('scene.png')
  // The photo is listed as waiting, yet a second sending is not offered while the first is still
  // under way.
  expect(screen.queryByRole('button', { name: 'Try again' })).toBeNull()
  arrive()
  // A waiting photo is plain text, a stored one a button with its title. Finding the button
  // therefore shows that the list was read again after the arrival.
  await screen.findByRole('button', { name: 'scene.png' })
  // The list can show it a moment before the device knows that it has arrived.
  await waitFor(() => expect(screen.getAllByText('scene.png')).toHaveLength(1))
})

// The answer session_not_found says that the session is gone although the device still holds it.
// The page closes, which the missing main region shows, and the photo has to be there when the
// card is shown again.
test('keeps a photo for its author whose session has ended elsewhere', async () => {
  const show = () => showTo({}, <AttachmentsCard entity="TASK" entityId="t3" />, answers)
  const answers: Record<string, unknown> = {
    [LIST]: [],
    '/auth/v1/user': Response.json({ error_code: 'session_not_found' }, { status: 403 }),
  }
  await show()
  const picker = document.querySelector<HTMLInputElement>('[capture]')!
  await userEvent.upload(picker, fileOf('a', 'scene.png'))
  await waitFor(() => expect(screen.queryByRole('main')).toBeNull())
  cleanup()
  await show()
  await screen.findByText('scene.png')
})

// Each row gives the viewer, the kind of record, whether files can be added, and which can be
// removed. The work supervisor shows that rights depend on the record: none on a task, but adding
// and removing their own on a permit. The file "signed" is in no row, since it is not removable
// even for the one who added it.
test.each([
  [{ role: 'viewer' }, 'TASK', false, []],
  [{ role: 'work_supervisor' }, 'TASK', false, []],
  [{ role: 'work_supervisor' }, 'PERMIT', true, ['mine']],
  [{ role: 'employee' }, 'TASK', true, ['mine']],
  [{ role: 'admin' }, 'TASK', true, ['mine', 'theirs']],
  [{ role: 'employee', isOwner: true }, 'TASK', true, ['mine', 'theirs']],
] as const)('lets %o change the files of a %s: %s', async (viewer, entity, adds, removes) => {
  await showTo(viewer, <AttachmentsCard entity={entity} entityId="t1" />, {
    [LIST]: [item('mine', 'me'), item('theirs', 'somebody'), item('signed', 'me', false)],
  })
  const lines = await screen.findAllByRole('listitem')
  expect(Boolean(screen.queryByRole('button', { name: 'Upload file' }))).toBe(adds)
  const removable = lines.filter((line) => line.querySelector('[aria-label=Remove]'))
  // The first button of a line carries the file's title, so the titles tell which lines have a
  // bin.
  expect(removable.map((line) => line.querySelector('button')!.textContent)).toEqual(removes)
})

test('takes a file away for good at the second press', async () => {
  const asked = await showTo({}, <AttachmentsCard entity="TASK" entityId="t1" />, {
    [LIST]: [item('scene.png', 'me')],
    [REMOVE]: { success: true },
  })
  // Looks through the requests afresh at each call, so the same check serves before and after the
  // second press.
  const isAsked = () => asked.some((path) => path.endsWith(REMOVE))
  const bin = await screen.findByRole('button', { name: 'Remove' })
  await userEvent.click(bin)
  // The question names the file, and so far nothing has been sent.
  expect(screen.getByRole('alert').textContent).toContain('Remove: scene.png')
  expect(isAsked()).toBe(false)
  await userEvent.click(bin)
  await waitFor(() => expect(isAsked()).toBe(true))
})

test('lets people take from the media centre what they added', async () => {
  // The two files differ in id and in who added them. An employee may remove their own, so two
  // lines are expected but a single bin.
  const file = { family: 'MEDIA', title: 'Plan', fileKind: 'DOCUMENT', at: '2026-03-05T10:00:00Z' }
  await showTo({ role: 'employee' }, <MediaCenterPage />, {
    list_norva_site_safety_library_files: ['me', 'somebody'].map((capturedBy) => ({
      ...file,
      id: capturedBy,
      capturedBy,
    })),
  })
  expect(await screen.findAllByRole('listitem')).toHaveLength(2)
  expect(screen.getAllByRole('button', { name: 'Remove' })).toHaveLength(1)
})

test('saves a link only with an address that can be opened', async () => {
  const attach = vi.fn<(request: { body: unknown }) => unknown>(() => ({ success: true }))
  await showTo({}, <AttachmentsCard entity="TASK" entityId="t1" />, { [LIST]: [], [ATTACH]: attach })
  const user = userEvent.setup()
  await user.click(screen.getByRole('button', { name: 'Add link' }))
  const save = screen.getByRole<HTMLButtonElement>('button', { name: 'Save link' })
  const address = screen.getByLabelText('Address')
  // An address without a host, one with another protocol, one with a blank in its host, and a
  // script: none of them may be saved.
  for (const wrong of ['https://', 'ftp://site.example', 'https://site .example', 'javascript:alert(1)']) {
    await user.clear(address)
    await user.type(address, wrong)
    // The second argument names the address in the message when the check fails.
    expect(save.disabled, wrong).toBe(true)
  }
  await user.clear(address)
  // Blanks around an address are cut off and capitals in its protocol accepted as typed. Without a
  // title of its own the link takes the address as one.
  await user.type(address, ' HTTPS://site.example ')
  await user.click(save)
  // The form closes after the saving, so the request can be examined from here on.
  await waitFor(() => expect(screen.queryByLabelText('Address')).toBeNull())
  expect(attach.mock.lastCall![0].body).toMatchObject({
    p_path: 'HTTPS://site.example',
    p_title: 'HTTPS://site.example',
    p_file_kind: 'LINK',
  })
})
