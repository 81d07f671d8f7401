/*
 * Takes an asset inspection through the browser while the network is cut, a tab is killed or the
 * queue is made older, and then checks what reached the backend. The tests begin with
 * newExcavator, so what arrived counts belongs to one new asset. The page helpers answer the
 * checklist, add photos and finish it, while ageQueue and hasChecklist go past the page to its
 * IndexedDB. The order around the network matters: pages and checklists load before it goes, and
 * traps for requests and crashes are set before the step that springs them.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { connectAs } from './connectAs'
import { kill, killAtRequest } from './killTab'
import { drawOn, expectUsable, PHONE, photo, signIn, TEXTS, visit } from './visitor'

const { assetPages, assets, hseRegisters, shell } = TEXTS.ar

/**
 * In milliseconds, as Date.now() and Date.parse() count: 24 × 60 × 60 × 1000.
 */
const DAY = 86_400_000

/**
 * Hands back the new asset's id with arrived, which closes over that id and the same signed-in
 * client. Two tests use the same name, so assets are told apart by id; a test that looks for its
 * line by name has to pass a unique one.
 */
async function newExcavator(name: string) {
  const client = await connectAs('supervisor')
  const { data: type } = await client.from('safety_asset_types').select('id').eq('code', 'EXCAVATOR').single()
  const { data } = await client.rpc('create_norva_site_safety_asset', {
    p_asset_type_id: type!.id,
    p_name: name,
  })
  const id: string = data.equipmentId
  /** What the backend has of its inspections. */
  async function arrived() {
    const inspections = await client
      .from('safety_equipment_inspections')
      .select('inspected_at, signature_path, safety_findings(id)')
      .eq('equipment_id', id)
    const photos = await client.from('safety_evidence').select('related_finding_id').eq('entity_id', id)
    // Lists rather than single values, so that an inspection sent twice shows as [3, 3] instead of
    // [3]. Rounding absorbs the time that the test itself takes: three days and two minutes are
    // 3.001 days, hence 3. The set counts distinct findings among the photos: two photos of one
    // and one of another give photos 3 and withPhotos 2.
    return {
      daysAgo: inspections.data!.map(({ inspected_at: at }) =>
        Math.round((Date.now() - Date.parse(at)) / DAY),
      ),
      signed: inspections.data!.map(({ signature_path: path }) => Boolean(path)),
      findings: inspections.data!.flatMap(({ safety_findings: findings }) => findings).length,
      photos: photos.data!.length,
      withPhotos: new Set(photos.data!.map(({ related_finding_id: finding }) => finding)).size,
    }
  }
  return { id, arrived }
}

/**
 * Direct children, so that a list inside an item does not shift the places, which count from 0.
 */
const itemsOn = (page: Page) => page.getByRole('main').locator('ol > li')

const fail = (page: Page, place: number) =>
  itemsOn(page).nth(place).getByRole('button', { name: assets.result.FAIL, exact: true }).click()

/**
 * Gives the names in one call, because setInputFiles replaces what the field held before.
 */
const photograph = (page: Page, place: number, names: string[]) =>
  itemsOn(page).nth(place).locator('input[type=file][multiple]').setInputFiles(names.map(photo))

/** Passes what has no answer yet, signs and finishes. */
async function finish(page: Page) {
  // all() takes the items that are there at this moment and does not wait, so callers first wait
  // for an item or for the note that a draft was resumed.
  for (const item of await itemsOn(page).all()) {
    const isAnswered = await item.locator('[aria-pressed=true]').count()
    const pass = item.getByRole('button', { name: assets.result.PASS, exact: true })
    // Without the first check a pass would overwrite the failures that a test has set. An item
    // without a pass button is left as it is.
    if (!isAnswered && (await pass.count())) await pass.click()
  }
  await page.locator('[name=jobTitle]').fill('فني فحص')
  await page.locator('[name=declaration]').check()
  // A drawn signature waits on the phone as a picture.
  await page.locator('[name=mine-inspection]').uncheck()
  await drawOn(page.getByRole('img', { name: hseRegisters.inspection.signature }))
  await page.getByRole('button', { name: assetPages.inspection.submitAction }).click()
}

/** As if the phone had lain in a drawer since. */
const ageQueue = (page: Page, by: number) =>
  page.evaluate(async (ms) => {
    const { name } = (await indexedDB.databases()).find((known) => known.name?.includes('offline'))!
    await new Promise<unknown>((resolve) => {
      // Opened without a version, the database keeps the one it has, and no upgrade runs in the
      // page's place.
      const opening = indexedDB.open(name!)
      opening.addEventListener('success', () => {
        const change = opening.result.transaction('pendingInspections', 'readwrite')
        const store = change.objectStore('pendingInspections')
        const reading = store.getAll()
        reading.addEventListener('success', () => {
          for (const queued of reading.result) {
            const { performer } = queued
            performer.capturedAt = new Date(Date.parse(performer.capturedAt) - ms).toISOString()
            // Put from within the reading's own event, while the transaction is still active. The
            // changed performer is part of the queued record, and its key stays the same, so this
            // replaces the entry and adds none.
            store.put(queued)
          }
        })
        // Resolves when the writes are committed, not when they are asked for; otherwise the
        // network could come back to entries that still bear the old time.
        change.addEventListener('complete', resolve)
        // Closing lets the running transaction finish first, and leaves no connection behind that
        // could block an upgrade by the page.
        opening.result.close()
      })
    })
  }, by)

const hasChecklist = (page: Page, asset: string) =>
  page.evaluate(async (id) => {
    const found = (await indexedDB.databases()).find(({ name }) => name?.includes('offline'))
    // Opening a name that does not exist would create an empty database, so a missing one answers
    // false, and the caller can poll until the page has made its own.
    if (!found) return false
    return new Promise<boolean>((resolve) => {
      const opening = indexedDB.open(found.name!)
      opening.addEventListener('success', () => {
        const reading = opening.result.transaction('checklists').objectStore('checklists').count(id)
        reading.addEventListener('success', () => resolve(reading.result === 1))
        opening.result.close()
      })
    })
  }, asset)

// Each row stops the sending at another request. The server has already done that one when the tab
// dies, so whoever sends next finds the work half done and must not do it twice.
test.each([
  ['recorded', '**/rpc/record_norva_site_safety_asset_inspection'],
  ['given a photo', '**/rpc/record_norva_site_safety_defect_photo'],
  ['signed', '**/rpc/record_norva_site_safety_inspection_signature'],
])(
  'an inspection that waited three days arrives once and whole from two tabs, though one is killed as it is %s',
  async (_, address) => {
    const { id, arrived } = await newExcavator('حفار')
    const page = await visit('/login', { language: 'ar', viewport: PHONE })
    const context = page.context()
    await signIn(page, 'supervisor')
    await page.waitForURL('**/dashboard')
    await page.goto(`/assets/${id}/inspect`)
    // A second tab of the same context shares the stored queue. It has to be up before the network
    // goes, so that both can send when it returns.
    const other = await context.newPage()
    await other.goto('/assets')
    await other.getByRole('main').getByRole('heading').first().waitFor()
    await page.bringToFront()
    await itemsOn(page).first().waitFor()
    await expectUsable(page)

    await context.setOffline(true)
    await fail(page, 0)
    await photograph(page, 0, ['a.png', 'فرامل.png'])
    await fail(page, 1)
    await photograph(page, 1, ['c.png'])
    await finish(page)
    await page.getByText(assetPages.detail.inspectionQueued).waitFor()
    await page.getByText(assetPages.detail.blockedNotice).waitFor()
    await ageQueue(page, 3 * DAY)

    await killAtRequest(address, true)(context)
    // Either tab may be the first to send, so both are watched, and from before the network is
    // back: a crash in between would otherwise go unnoticed.
    const killed = Promise.race([page.waitForEvent('crash'), other.waitForEvent('crash')])
    await context.setOffline(false)
    await killed
    const reopened = await context.newPage()
    await reopened.goto(`/assets/${id}`)
    // Three days from ageQueue, two failed items, and 2 + 1 photos spread over both of them.
    await expect
      .poll(arrived)
      .toEqual({ daysAgo: [3], signed: [true], findings: 2, photos: 3, withPhotos: 2 })
    await reopened.getByText(assets.status.BLOCKED).first().waitFor()
  },
)

test('an inspection begins where there never was a network, and outlives its tab', async () => {
  const name = `حفار القبو ${Date.now()}`
  const { id, arrived } = await newExcavator(name)
  const page = await visit('/login', { language: 'ar', viewport: PHONE })
  const context = page.context()
  await signIn(page, 'supervisor')
  await page.waitForURL('**/dashboard')
  // The checklist gets stored while the dashboard is open. Going offline before that would leave
  // nothing to inspect with.
  await expect.poll(() => hasChecklist(page, id)).toBe(true)

  await context.setOffline(true)
  await page.getByRole('button', { name: shell.toggleSidebar }).click()
  await page.locator('a[href="/assets"]').click()
  const line = page.getByRole('listitem').filter({ hasText: name })
  await line.getByRole('button').click()
  await fail(page, 0)
  await photograph(page, 0, ['a.png'])
  await page.locator('[name^=notes-]').first().fill('لا تمسك على المنحدر')
  await expectUsable(page)

  // The network has to return first: kill waits until navigator.onLine is true in the context's
  // tabs, and offline it would wait in vain.
  await context.setOffline(false)
  const killed = page.waitForEvent('crash')
  await kill(page)
  await killed
  const reopened = await context.newPage()
  await reopened.goto(`/assets/${id}/inspect`)
  await reopened.getByText(TEXTS.ar.common.resumedNote).waitFor()
  expect(await reopened.locator('[name^=notes-]').first().inputValue()).toBe('لا تمسك على المنحدر')
  await finish(reopened)
  await reopened.waitForURL(`**/assets/${id}`)
  await expect.poll(arrived).toEqual({ daysAgo: [0], signed: [true], findings: 1, photos: 1, withPhotos: 1 })
  await reopened.goto(`/assets/${id}/inspect`)
  await itemsOn(reopened).first().waitFor()
  // Once sent, the draft is gone. The wait for an item comes first, since count() does not wait
  // and would also be 0 on a page that has not drawn yet.
  expect(await reopened.getByText(TEXTS.ar.common.resumedNote).count()).toBe(0)
})

test('an inspection that the backend refuses days later is corrected, not lost', async () => {
  const { id, arrived } = await newExcavator('حفار')
  const page = await visit('/login', { language: 'ar', viewport: PHONE })
  const context = page.context()
  await signIn(page, 'supervisor')
  await page.waitForURL('**/dashboard')
  await page.goto(`/assets/${id}/inspect`)
  await itemsOn(page).first().waitFor()
  await context.setOffline(true)
  await fail(page, 0)
  await photograph(page, 0, ['a.png'])
  await finish(page)
  await page.getByText(assetPages.detail.inspectionQueued).waitFor()
  await ageQueue(page, 20 * DAY)

  await context.setOffline(false)
  await page.getByRole('button', { name: assetPages.inspection.backToAsset }).click()
  await page.getByRole('button', { name: assetPages.waitingInspection.correct }).click()
  await page.getByText(TEXTS.ar.common.resumedNote).waitFor()
  await finish(page)
  // The age is 0 rather than 20 days, as finishing again gives a new time. The single entry shows
  // that the refused attempt left no inspection behind, and the photo was not chosen a second
  // time.
  await expect.poll(arrived).toEqual({ daysAgo: [0], signed: [true], findings: 1, photos: 1, withPhotos: 1 })
})
