/*
 * Opens the pages in several languages, themes and window widths and measures what a reader would
 * notice: text that is cut off, parts that run out of the window, and things that move while the
 * page loads. Much of the measuring runs inside the browser, on boxes and computed styles, and
 * returns plain values. These are often polled, because fonts, data and layout settle after the
 * load. Where movement is tested, a route holds requests back until the early state stands, so
 * that a fast backend cannot hide it.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { NAV_ITEMS } from '@/shell/navigation'
import { connectAs } from './connectAs'
import { DESK, expectUsable, PHONE, signIn, TEXTS, visit } from './visitor'

/**
 * Four of the eight possible combinations, chosen so that each pair still occurs: either language
 * with either theme, either language with either window, and either theme with either window.
 * Changing a single row breaks that.
 */
const DEVICES = [
  { language: 'en', theme: 'light', viewport: PHONE },
  { language: 'ar', theme: 'light', viewport: DESK },
  { language: 'ar', theme: 'dark', viewport: PHONE },
  { language: 'en', theme: 'dark', viewport: DESK },
] as const

const ACCOUNT_PAGES = ['/welcome', '/login', '/forgot-password', '/reset-password', '/accept-invitation']

test.each(DEVICES)(
  'everyone can read and use every page: $language, $theme, $viewport.width',
  async (device) => {
    const page = await visit('/', device)
    // These come before the sign-in, while the visitor is still a stranger.
    for (const path of ACCOUNT_PAGES) {
      await page.goto(path)
      await page.getByRole('heading', { level: 1 }).waitFor()
      await expectUsable(page)
    }
    await page.goto('/tasks')
    await signIn(page, 'supervisor')
    await page.getByLabel(TEXTS[device.language].tasks.searchLabel).waitFor()
    await expectUsable(page)
    await page.goto('/dashboard')
    await page.getByText(TEXTS[device.language].dashboard.sec.noStarScore).waitFor()
    await expectUsable(page)
    // The mouse still rests on the line that it has opened.
    await page.goto('/permits')
    await page.locator('article > button').first().click()
    await expectUsable(page, 4.5)
  },
)

test('links on amber can be read in the dark', async () => {
  const supervisor = await connectAs('supervisor')
  // The observation and the permit get the same area, and the permit's warning then links to the
  // observation by its description.
  const [area, description] = ['Hall 5', 'The lamp flickers']
  await supervisor.rpc('report_norva_site_safety_observation', {
    p_fields: { category: 'ELECTRICAL', location: area, description },
  })
  const { data } = await supervisor.rpc('create_norva_site_safety_permit', {
    p_fields: {
      permitType: 'GENERAL',
      description: 'Paint it',
      area,
      validFrom: new Date().toISOString(),
      validTo: new Date(Date.now() + 60 * 60 * 1000).toISOString(),
      details: {},
    },
  })
  // The permit's id in the address brings up the one just created, whatever else the list holds.
  const page = await visit(`/permits?focus=${data.permitId}`, { theme: 'dark' })
  await signIn(page, 'supervisor')
  await page.locator('[data-tone=warning]').getByRole('link', { name: description }).waitFor()
  await expectUsable(page, 4.5)
})

/** What is longer or wider than its window, what runs out of its cell, and days and numbers that a line breaks. */
const findOverflow = (page: Page) =>
  page.evaluate(() => {
    const { scrollWidth, scrollHeight, clientWidth, clientHeight } = document.documentElement
    const main = document.querySelector('main')!
    // Pixels by which the content exceeds its box: 395 in a window of 390 gives 5. The document
    // may not scroll either way, but main may scroll downwards, so only its width is measured.
    const beyond = [
      scrollWidth - clientWidth,
      scrollHeight - clientHeight,
      main.scrollWidth - main.clientWidth,
    ]
    const cut = [...main.querySelectorAll<HTMLElement>('td :is(button, span)')].filter((part) => {
      // Hidden and empty parts cannot be cut, and text that may wrap grows downwards instead of
      // out of its cell.
      if (!part.offsetWidth || !part.innerText || getComputedStyle(part).whiteSpace !== 'nowrap') return false
      const [own, cell] = [part, part.closest('td')!].map((one) => one.getBoundingClientRect())
      // One pixel of tolerance, since boxes have fractions.
      return own!.left < cell!.left - 1 || own!.right > cell!.right + 1
    })
    const broken: string[] = []
    const texts = document.createTreeWalker(main, NodeFilter.SHOW_TEXT)
    const range = document.createRange()
    while (texts.nextNode()) {
      const text = texts.currentNode as Text
      // Finds days such as 12 March 2025 and numbers such as AB-2025. It looks at one text node at
      // a time, so a day put together from several nodes is not seen.
      for (const { 0: whole, index } of text.data.matchAll(/\d+\s[A-Z][a-z]+\s\d{4}|[A-Z]{2,}-\d{4,}/g)) {
        range.setStart(text, index)
        range.setEnd(text, index + whole.length)
        // A range gives a box for each line that it touches. Two different tops mean that the text
        // was broken; several boxes side by side share one top and count once.
        if (new Set([...range.getClientRects()].map(({ top }) => top)).size > 1) broken.push(whole)
      }
    }
    // Pixels and texts together, so that a failed poll shows what was too wide or broken. An empty
    // list means that nothing was found.
    return [...beyond.filter((pixels) => pixels > 0), ...cut.map(({ innerText }) => innerText), ...broken]
  })

test('every page keeps to its window, cuts nothing off, and has a name of its own', async () => {
  const page = await visit('/login', { theme: 'light' })
  await signIn(page, 'owner')
  await page.waitForURL('**/dashboard')
  const titles = new Map<string, string>()
  const waiting = NAV_ITEMS.map(({ path }) => path)
  // Each tab takes the next page while others still load theirs.
  async function lookOn(tab: Page) {
    // The tabs share one list. No await stands between taking a path and testing it, so no two
    // tabs get the same one, and each stops when the list is empty.
    for (let path = waiting.pop(); path; path = waiting.pop()) {
      // Set anew for each path, since the round before ended at the phone's size.
      await tab.setViewportSize({ width: 1280, height: 800 })
      await tab.goto(path, { waitUntil: 'networkidle' })
      await tab.getByRole('main').getByRole('heading').first().waitFor()
      await expect.poll(() => findOverflow(tab), { message: `${path} at a desk` }).toEqual([])
      await tab.setViewportSize(PHONE)
      await expect.poll(() => findOverflow(tab), { message: `${path} on a phone` }).toEqual([])
      const title = await tab.title()
      // Looked up and stored without an await in between; otherwise two tabs with the same title
      // could both find it free.
      expect(titles.get(title), `${path}, which is called ${title}, too`).toBeUndefined()
      titles.set(title, path)
    }
  }
  // Tabs of the same context share the session, so the new ones need no sign-in.
  const others = await Promise.all([1, 2, 3].map(() => page.context().newPage()))
  await Promise.all([page, ...others].map(lookOn))
})

test("what was chosen is marked in the system's contrast colours, too", async () => {
  const page = await visit('/observations', { forcedColors: 'active' })
  await signIn(page, 'owner')
  const views = page.getByRole('main').getByRole('group').first().getByRole('button')
  await views.first().waitFor()
  const findGrounds = () =>
    views.evaluateAll((all) => all.map((one) => getComputedStyle(one).backgroundColor))
  // Exactly two grounds: one for the chosen view and one for the rest. If the forced colours wiped
  // out the difference, the set would hold one.
  await expect.poll(async () => new Set(await findGrounds()).size).toBe(2)
})

test('in the search a translated title stands beside its sign', async () => {
  const page = await visit('/help')
  await signIn(page, 'owner')
  const { search } = TEXTS.en.assistant
  await page.getByRole('banner').getByRole('button', { name: search.title }).click()
  await page.getByRole('combobox', { name: search.placeholder }).fill('مضخة')
  const title = page.getByRole('option').locator('[data-translated]').first()
  const [sign, text] = [title.locator('svg'), title.locator('bdi')]
  // A sign that stood on a line of its own above the text would have the smaller y. Beside it,
  // being smaller than the line is high, it starts a little lower.
  expect((await sign.boundingBox())!.y).toBeGreaterThan((await text.boundingBox())!.y)
})

test("the header keeps every button on screen and the product's name whole, however wide the window is", async () => {
  const page = await visit('/dashboard', { viewport: PHONE })
  await signIn(page, 'owner')
  // evaluateAll does not wait, and a header without buttons would pass as one with nothing beyond
  // the edge.
  await page.getByRole('button', { name: TEXTS.en.shell.notificationsLabel }).waitFor()
  const buttons = page.getByRole('banner').getByRole('button')
  const name = page.getByRole('banner').getByText(TEXTS.en.common.appName)
  const findCut = () => name.evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth)
  const findBeyond = () =>
    buttons.evaluateAll((all) =>
      all
        .filter((button) => {
          const { left, right } = button.getBoundingClientRect()
          return left < 0 || right > innerWidth
        })
        .map((button) => button.ariaLabel),
    )
  // Goes up in steps of 40 pixels, so that widths between the two devices are tried as well. The
  // width is copied out of PHONE, which itself stays unchanged.
  for (let { width } = PHONE; width <= DESK.width; width += 40) {
    await page.setViewportSize({ ...DESK, width })
    await expect.poll(findBeyond, { message: `${width} pixels` }).toEqual([])
    await expect.poll(findCut, { message: `${width} pixels` }).toBe(0)
  }
})

test.each([768, 1400])('the emergency button keeps its place while the header fills: %i', async (width) => {
  const page = await visit('/help', { viewport: { ...DESK, width } })
  await signIn(page, 'owner')
  const header = page.getByRole('banner')
  const button = header.getByRole('button', { name: TEXTS.en.shell.emergencyQuick.action })
  await button.waitFor()
  let place: Awaited<ReturnType<typeof button.boundingBox>> | undefined
  // As over a weak network: the header stands before its names and the weather do.
  await page.route(/organizations\?|WeatherWidget/, async (route) => {
    // Measured while the request is held, before its answer can fill the header; later requests
    // keep the first measurement. If none matched, place would stay undefined and the comparison
    // at the end would fail.
    place ??= await button.boundingBox()
    await route.continue()
  })
  await page.reload()
  await header.getByTitle(TEXTS.en.shell.weather.retryLocation).waitFor()
  if (width === DESK.width) await header.getByText('Nile Gate Construction').waitFor()
  expect(await button.boundingBox()).toEqual(place)
})

test('the menu shows where one is, and keeps its place under whoever presses twice', async () => {
  const page = await visit('/help')
  await signIn(page, 'owner')
  const { navigationLabel, items } = TEXTS.en.shell
  const menu = page.getByRole('navigation', { name: navigationLabel })
  const list = (await menu.boundingBox())!
  const entry = (await menu.getByRole('link', { name: items.help }).boundingBox())!
  // The entry's lower edge must lie within the menu's box, so the menu has scrolled to the current
  // page by itself.
  expect(entry.y + entry.height).toBeLessThanOrEqual(list.y + list.height)

  // Its last pixels are in sight.
  await menu.getByRole('link', { name: items.liftPlans }).evaluate((link, top) => {
    // Scrolls until the link ends 8 pixels below the top of the menu: with its bottom at 700 and
    // the top at 100 it moves by 592, which leaves the bottom at 108.
    link.closest('nav')!.scrollTop += link.getBoundingClientRect().bottom - top - 8
  }, list.y)
  // Four pixels down is inside that strip of 8. If the first click made the menu scroll, the
  // second would hit another entry and open the wrong page.
  await page.mouse.dblclick(100, list.y + 4)
  await page.getByRole('heading', { level: 1, name: items.liftPlans }).waitFor()
  expect(await menu.locator('[aria-current]').allInnerTexts()).toEqual([items.liftPlans])
})

test.each([PHONE, DESK])('the dashboard keeps its place while it loads: $width', async (viewport) => {
  const page = await visit('/dashboard', { viewport })
  await signIn(page, 'owner')
  const isComplete = page.getByText(TEXTS.en.dashboard.sec.noStarScore)
  await isComplete.waitFor()
  // As over a weak network: the page stands before its figures do.
  await page.route(/rpc\/.*dashboard/, async (route) => {
    // The figures wait until the page stands without them, so whatever they push aside counts as a
    // shift.
    await page.getByText(TEXTS.en.dashboard.quick.title).waitFor()
    await route.continue()
  })
  await page.reload()
  await isComplete.waitFor()
  const moved = await page.evaluate(() => {
    const observer = new PerformanceObserver(() => {})
    // buffered also brings the shifts from before this observer existed, and takeRecords hands
    // them over at once. The reload began a new document, so those of the first load are not among
    // them.
    observer.observe({ type: 'layout-shift', buffered: true })
    const shifts = observer.takeRecords() as (PerformanceEntry & { value: number })[]
    return shifts.reduce((sum, { value }) => sum + value, 0)
  })
  expect(moved).toBeLessThan(0.1)
})
