/*
 * Fills in the planning form for each activity in English and in Arabic, and compares what the
 * server accepted with the example jobs. Two signed-in devices are opened once and used again for
 * all activities; a listener on each collects the accepted requests, and the collection is emptied
 * before each job. Both languages are expected to give the same context and results, although the
 * numbers are typed with different digits. The remaining tests open pages of their own for a lost
 * network, a late answer and slips in typing.
 */
import type { Page } from 'playwright-core'
import { test } from 'vitest'
import { ACTIVITY_KEYS, newTaskPath } from '@/work/activities'
import { EXAMPLE_JOBS } from '@/tasks/forms/exampleJobs'
import { connectAs } from './connectAs'
import { DESK, expectUsable, PHONE, signIn, TEXTS, visit } from './visitor'

/**
 * Changes digits and the decimal point, so '1.5' becomes '١٫٥'; other signs stay as they are.
 */
const toArabicDigits = (text: string) =>
  text.replace(/[\d.]/g, (sign) => (sign === '.' ? '٫' : '٠١٢٣٤٥٦٧٨٩'[Number(sign)]!))

/** Fills a control as its user does: with the keyboard of their language. */
async function enter(page: Page, language: 'en' | 'ar', name: string, value: string | true) {
  const control = page.locator(`[name="${name}"]`)
  if (value !== true && (await control.evaluate(({ tagName }) => tagName)) === 'SELECT') {
    await control.selectOption(value)
  } else if (value !== true) {
    await control.fill('')
    // Typed key by key, because filling in the whole value at once would skip the key events that
    // the form may handle. Clearing comes first, so a default does not mix with the entry.
    await control.pressSequentially(language === 'ar' ? toArabicDigits(value) : value)
  } else if (name in TEXTS.en.tasks) {
    // A name that is also a key of the task texts belongs to a control whose visible label is
    // clicked; the rest are checked directly.
    await page.getByText(TEXTS[language].tasks[name as 'wallOpeningsLabel']).click()
  } else {
    await control.check()
  }
}

/** What the backend was sent and took: the task's context, then the inputs of each result by its kind. */
function listen(page: Page) {
  const taken: unknown[] = []
  page.on('requestfinished', async (request) => {
    if (!/rpc\/(create|record)_norva_site_safety_(task|calculation)$/.test(request.url())) return
    // The place is reserved before the answer is awaited, so the order is that of the finished
    // requests even if a later answer is read sooner. Push returns the new length, hence the 1
    // taken off. If reading the answer fails, 'refused' stays and the comparison shows it.
    const place = taken.push('refused') - 1
    const answer = await (await request.response())!.json()
    const { p_context, p_outputs, p_inputs } = request.postDataJSON()
    // A request that creates a task carries a context; a calculation has none and is noted as its
    // kind and inputs. A rejected one leaves its whole answer, which then appears in the failure
    // message.
    taken[place] = answer.success ? (p_context ?? [p_outputs.kind, p_inputs]) : answer
  })
  return taken
}

/** A supervisor's device for each language, on which they stay signed in. */
const openDevices = () =>
  Promise.all(
    (
      [
        ['en', DESK],
        ['ar', PHONE],
      ] as const
    ).map(async ([language, viewport]) => {
      const page = await visit('/tasks/new/excavation', { language, viewport, theme: 'light' })
      await signIn(page, 'supervisor')
      await page.locator('[name=title]').waitFor()
      return { language, page, taken: listen(page) }
    }),
  )

type Devices = Awaited<ReturnType<typeof openDevices>>

/**
 * Holds the promise, not the finished devices, so the tests for the separate activities share one
 * sign-in for each language.
 */
let devices: Promise<Devices> | undefined

test.for(ACTIVITY_KEYS)('a supervisor plans a job, in both languages: %s', async (activity, { expect }) => {
  const { entries, context, results = {} } = EXAMPLE_JOBS[activity]
  devices ??= openDevices()
  const plan = async ({ language, page, taken }: Devices[number]) => {
    // Emptied in place, because the listener keeps pushing into this same array; a new one would
    // stay empty.
    taken.length = 0
    await page.goto(newTaskPath(activity))
    await page.locator('[name=title]').fill(activity)
    for (const [name, value] of Object.entries(entries)) await enter(page, language, name, value)
    await expectUsable(page)
    await page.getByRole('button', { name: TEXTS[language].tasks.submitAction }).click()
    await page.waitForURL(/\/tasks\/[\da-f-]{36}$/)
    // The whole sequence has to match: the context first, then one pair for each result in the
    // order of the example. A result sent twice or out of turn fails.
    await expect.poll(() => taken).toEqual([context, ...Object.entries(results)])
  }
  // Both languages run side by side, each on its own page with its own list.
  await Promise.all((await devices).map(plan))
})

test('when the network goes after the first result, all others arrive later, each once', async ({
  expect,
}) => {
  const { entries, results } = EXAMPLE_JOBS.EXCAVATION
  const page = await visit('/tasks/new/excavation')
  await signIn(page, 'supervisor')
  await page.locator('[name=title]').fill('Trench for the water main')
  for (const [name, value] of Object.entries(entries)) await enter(page, 'en', name, value)

  let sent = 0
  await page.route('**/rpc/record_norva_site_safety_calculation', async (route) => {
    // The first result passes untouched. For the second, the server does its work, but the page
    // sees a broken connection, so it has to send that result again without creating another row.
    if (++sent !== 2) return route.continue()
    // The second result reaches the server, but its answer no longer reaches the site.
    await route.fetch()
    await page.context().setOffline(true)
    return route.abort('internetdisconnected')
  })
  await page.getByRole('button', { name: TEXTS.en.tasks.submitAction }).click()
  await page.waitForURL(/\/tasks\/[\da-f-]{36}$/)
  // The network returns only after the task's page has opened, which shows that planning does not
  // wait for the missing results.
  await page.context().setOffline(false)
  const taskId = page.url().split('/').at(-1)
  const server = await connectAs('supervisor')
  await expect
    .poll(async () => {
      const { data } = await server.from('safety_calculations').select('outputs').eq('task_id', taskId)
      // Sorting makes the order of arrival irrelevant, while a repeated kind would still lengthen
      // the list and fail.
      return data!.map(({ outputs }) => outputs.kind).toSorted()
    })
    .toEqual(Object.keys(results!).toSorted())
})

test('a form stays where it opens when the limits above it arrive', async ({ expect }) => {
  const page = await visit('/tasks/new/working-at-height', { viewport: PHONE })
  await signIn(page, 'supervisor')
  const title = page.locator('[name=title]')
  await title.waitFor()
  // As over a weak network: the page stands before they do.
  await page.route('**/rpc/list_norva_site_safety_policy_rules', async (route) => {
    await page.getByRole('heading', { level: 1 }).waitFor()
    await route.continue()
  })
  await page.reload()
  await title.waitFor()
  const place = await title.boundingBox()
  await page.getByText(/^Work at height procedure/).waitFor()
  // The whole box is compared, so a change in width or height counts as well as a shift.
  expect(await title.boundingBox()).toEqual(place)
})

test('a slip of the finger that leaves no number keeps the task from being created', async ({ expect }) => {
  const page = await visit('/tasks/new/excavation', { language: 'ar' })
  await signIn(page, 'supervisor')
  await page.locator('[name=title]').fill('حفر')
  const depth = page.locator('[name=depthM]')
  // '3e' is the beginning of a number such as 3e2, but no number by itself. The cursor must return
  // to this field, and the address must still be that of the form.
  await depth.pressSequentially('3e')
  await page.getByRole('button', { name: TEXTS.ar.tasks.submitAction }).click()
  await expect.poll(() => depth.evaluate((field) => field === document.activeElement)).toBe(true)
  expect(new URL(page.url()).pathname).toBe('/tasks/new/excavation')
})

test('a number typed with gloves takes the place of the one that stood there', async ({ expect }) => {
  const page = await visit('/tasks/new/lifting', { language: 'ar', viewport: PHONE, hasTouch: true })
  await signIn(page, 'supervisor')
  const legs = page.locator('[name=legs]')
  await legs.tap()
  // Typed at the cursor, without clearing the field first. Had the tap not marked the old number
  // for replacement, the new digit would stand beside it.
  await page.keyboard.type('١')
  expect(await legs.inputValue()).toBe('١')
})
