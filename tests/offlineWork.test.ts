/*
 * Checks that work recorded without a network reaches the server exactly once, even when a tab
 * dies halfway. Records are written straight into the application's IndexedDB store, one of two
 * open tabs is killed at a chosen moment while the network returns, and the surviving tab has to
 * finish. The device store is then polled until it is empty, and only after that are the rows and
 * files on the server compared with what was recorded. A last test takes photos through the page
 * itself and leaves that page before the network is back.
 */
import type { BrowserContext, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { connectAs } from './connectAs'
import { kill, killAtRequest } from './killTab'
import { PHONE, photo, signIn, TEXTS, visit } from './visitor'

const CALCULATION = '**/rpc/record_norva_site_safety_calculation'
const FILE = '**/storage/v1/object/task-evidence/**'
const EVIDENCE = '**/rpc/record_norva_site_safety_evidence'

/** What the application keeps on the device for whoever is signed in. */
const openDeviceStore = (page: Page) =>
  page.evaluateHandle(async () => {
    // The database is named after the signed-in user, so this works only after signing in. A
    // connection cannot be copied out of the page, which is why callers get a handle and go on
    // working inside the page with it.
    const { user } = JSON.parse(localStorage.norva_site_safety_session)
    // Without a version number the existing database opens at the version it already has, so no
    // upgrade is set off here.
    const opening = indexedDB.open(`norva_site_safety_offline_${user.id}`)
    await new Promise((resolve) => (opening.onsuccess = resolve))
    return opening.result
  })

/** As the application leaves them on the device when the network is gone. */
async function recordOnDevice(page: Page, taskId: string, organizationId: string) {
  const store = await openDeviceStore(page)
  await store.evaluate(
    async (database, [localTaskId, organization]) => {
      const change = database.transaction(['pendingCalculations', 'pendingEvidence'], 'readwrite')
      // A function and not a constant, so that each record gets an id of its own; with a shared id
      // a later put could replace an earlier one.
      const waiting = () => ({
        id: crypto.randomUUID(),
        localTaskId,
        status: 'pending',
        error: null,
        createdAt: new Date().toISOString(),
      })
      // Two different levels tell the records apart on the server: a lost one would leave [85] or
      // [92], a doubled one would give [85, 85, 92]. The fractions follow from the levels as 0.85
      // and 0.92.
      for (const level of [85, 92]) {
        change.objectStore('pendingCalculations').put({
          ...waiting(),
          calculatorKey: 'noise-exposure',
          calculatorVersion: '1.0.0',
          inputs: { level, segments: [{ levelDba: level, hours: 8 }] },
          outputs: {
            kind: 'noiseExposure',
            exposureFraction: level / 100,
            excludedHoursBelow90: 0,
            exceedsHighestTableLevel: false,
            exposureCompliant: true,
          },
        })
      }
      change.objectStore('pendingEvidence').put({
        ...waiting(),
        organizationId: organization,
        file: new File(['a photo'], 'صورة.png', { type: 'image/png' }),
        fileName: 'صورة.png',
        fileKind: 'PHOTO',
      })
      // The records are certain to be stored only when the transaction completes, so closing and
      // killing have to wait for that.
      await new Promise((resolve) => (change.oncomplete = resolve))
      database.close()
    },
    [taskId, organizationId] as const,
  )
}

async function countOnDevice(page: Page) {
  const store = await openDeviceStore(page)
  return store.evaluate(async (database) => {
    const names = ['pendingCalculations', 'pendingEvidence']
    const reading = database.transaction(names)
    // These are requests, not numbers: their results may be read only once they are done, which
    // the completed transaction guarantees. Two calculations and one photo give 2 + 1 = 3.
    const counts = names.map((name) => reading.objectStore(name).count())
    await new Promise((resolve) => (reading.oncomplete = resolve))
    database.close()
    return counts.reduce((sum, count) => sum + count.result, 0)
  })
}

/** Runs in the page. */
function leaveFirstRecord() {
  // The function is sent to the page as text, so it can use nothing from this module; the original
  // delete is kept in a variable within the page instead.
  const forget = IDBObjectStore.prototype.delete
  IDBObjectStore.prototype.delete = function (key) {
    // Local storage is shared by the tabs of one context, so the mark left by the first tab lets
    // the survivor delete as usual. It has to be set before the kill, or the survivor would be
    // killed as well.
    if (localStorage.isTabKilled) return forget.call(this, key)
    localStorage.isTabKilled = 'yes'
    ;(globalThis as unknown as { killThisTab: () => void }).killThisTab()
    // The caller still gets a genuine request to wait for, while the record itself stays on the
    // device.
    return this.get('nothing') as IDBRequest<undefined>
  }
}

/** Kills the tab that first wants to take a record off the device, before it does. */
async function killBeforeForgetting(context: BrowserContext) {
  // The binding hands over the page that called it, so the tab that dies is the one that was about
  // to delete. It must be exposed before the replaced delete can run.
  await context.exposeBinding('killThisTab', ({ page }) => kill(page))
  await Promise.all(context.pages().map((tab) => tab.evaluate(leaveFirstRecord)))
}

// Each row holds the words for the title, what arms the kill, and whether the browser features
// reserved for secure addresses stay available.
test.each([
  ['before anything is sent', killAtRequest(CALCULATION, false), true],
  ['before a calculation is answered', killAtRequest(CALCULATION, true), false],
  ['before a stored photo is answered', killAtRequest(FILE, true), true],
  ['before a registered photo is answered', killAtRequest(EVIDENCE, true), false],
  ['before what was answered has left the device', killBeforeForgetting, true],
])('a tab killed %s loses nothing and doubles nothing', async (_, killOne, isSecure) => {
  // This client speaks to the server directly, so the task can be made and the outcome read
  // without relying on either tab.
  const client = await connectAs('supervisor')
  const { data: task } = await client.rpc('create_norva_site_safety_task', {
    p_activity_key: 'NOISE',
    p_title: 'Cut steel beams',
  })
  const { data: stored } = await client
    .from('safety_tasks')
    .select('organization_id')
    .eq('id', task.taskId)
    .single()
  const organizationId: string = stored!.organization_id
  const first = await visit('/login')
  const context = first.context()
  // What browsers offer to secure addresses only, the application must do without too.
  if (!isSecure) {
    // An init script takes effect when a page loads, so the first tab is reloaded below, and the
    // second one, opened later in the same context, gets it by itself.
    await context.addInitScript(() => {
      Reflect.deleteProperty(Navigator.prototype, 'locks')
      Reflect.deleteProperty(Crypto.prototype, 'randomUUID')
    })
    await first.reload()
  }
  await signIn(first, 'supervisor')
  await first.waitForURL('**/dashboard')
  const second = await context.newPage()
  await second.goto('/dashboard')
  const tabs = [first, second]
  // Both tabs must stand before the network goes, because a page still loading could not finish
  // without it.
  await Promise.all(tabs.map((tab) => tab.getByRole('navigation').first().waitFor()))

  await context.setOffline(true)
  await Promise.all(tabs.map((tab) => tab.getByText(TEXTS.en.shell.offline.working).waitFor()))
  await recordOnDevice(first, task.taskId, organizationId)
  // Armed after the records are stored and before the network returns, so that the first attempt
  // to send already meets it.
  await killOne(context)
  const senders: Page[] = []
  // Notes which tab finished each sending request, in order. Below, the changes of sender are
  // counted, the first one included: A, A, B, B gives 2 and passes, while A, B, A gives 3 and
  // fails.
  context.on('requestfinished', (request) => {
    if (/rpc\/record_|task-evidence/.test(request.url())) senders.push(request.frame().page())
  })
  // The wait begins before the network returns, since the crash may follow at once. Either tab may
  // be the one that sends, so the survivor is known only from which one crashed.
  const killed = Promise.race(tabs.map((tab) => tab.waitForEvent('crash')))
  await context.setOffline(false)
  const survivor = (await killed) === first ? second : first
  await survivor.evaluate(() => {
    // Several signals in a row invite the survivor to start sending more than once at the same
    // time, which must not double anything.
    for (let times = 0; times < 3; times++) window.dispatchEvent(new Event('online'))
  })

  await expect.poll(() => countOnDevice(survivor)).toBe(0)
  const calculations = await client.from('safety_calculations').select('inputs').eq('task_id', task.taskId)
  expect(calculations.data!.map(({ inputs }) => inputs.level).toSorted()).toEqual([85, 92])
  const evidence = await client.from('safety_evidence').select('file_url').eq('entity_id', task.taskId)
  // The one file in storage must be the one that the one evidence row points to; an upload
  // repeated under another name would show here as a second file.
  const files = await client.storage.from('task-evidence').list(`${organizationId}/TASK/${task.taskId}`)
  expect(evidence.data).toHaveLength(1)
  expect(files.data!.map(({ name }) => name)).toEqual([evidence.data![0]!.file_url.split('/').at(-1)])
  // The tabs never sent side by side: one took over from the other.
  expect(senders.filter((sender, turn) => sender !== senders[turn - 1]).length).toBeLessThanOrEqual(2)
  await survivor.getByRole('button', { name: TEXTS.en.shell.offline.syncing }).waitFor({ state: 'detached' })
})

test('photos that were taken in a dead spot are sent once the network returns, whatever page is open', async () => {
  const client = await connectAs('supervisor')
  const { data: observed } = await client.rpc('report_norva_site_safety_observation', {
    p_fields: { description: 'A board is loose', severity: 'LOW' },
  })
  const page = await visit('/dashboard', { viewport: PHONE })
  await signIn(page, 'supervisor')
  await page.waitForURL('**/dashboard')
  await page.goto(`/observations?focus=${observed.observationId}`)
  const camera = page.locator('[capture]')
  await camera.waitFor({ state: 'attached' })
  await page.context().setOffline(true)
  // The page lists the waiting photos together, so the second round expects both names. The file
  // to add is the last word: 'board.png' first, then 'ladder.png'.
  for (const names of ['board.png', 'board.png · ladder.png']) {
    await camera.setInputFiles(photo(names.split(' ').at(-1)!))
    await page.getByText(names, { exact: true }).waitFor()
  }
  await page.getByText(TEXTS.en.shell.offline.pendingCount.replace('{{count}}', '2')).waitFor()
  // Leaving through a link and waiting until the camera field is gone shows that the sending does
  // not depend on the form that took the photos.
  await page.getByRole('link', { name: TEXTS.en.shell.items.dashboard }).click()
  await camera.waitFor({ state: 'detached' })

  await page.context().setOffline(false)
  const files = async () => {
    const record = { p_entity_type: 'OBSERVATION', p_entity_id: observed.observationId }
    const { data } = await client.rpc('list_norva_site_safety_attachments', record)
    return data.map(({ title }: { title: string }) => title).toSorted()
  }
  await expect.poll(files).toEqual(['board.png', 'ladder.png'])
  // Counted again once the button has gone, so that a photo sent twice would still be noticed
  // after the first match.
  await page.getByRole('button', { name: TEXTS.en.shell.offline.syncNow }).waitFor({ state: 'detached' })
  expect(await files()).toHaveLength(2)
})
