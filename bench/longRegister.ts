import type { Browser, Page } from 'playwright-core'
import type { StartedApplication } from '../tests/startApplication'
import { openSignIn, signIn } from './device'
import { type Measure, usual } from './measure'

const ROUNDS = 5
const LIST = '**/list_norva_site_safety_medical_exams'

declare global {
  /** The longest that the page has answered nobody, in milliseconds. */
  var longestHold: number
}

/** Answers with so many examinations, made of those that there are. */
const answerWith = (page: Page, count: number) =>
  page.route(LIST, async (route) => {
    const response = await route.fetch()
    const exams = await response.json()
    const json = Array.from({ length: count }, (_, place) => ({
      ...exams[place % exams.length],
      id: crypto.randomUUID(),
      workerId: crypto.randomUUID(),
    }))
    await route.fulfill({ response, json })
  })

/** Opens the register from the dashboard, sees it again and searches in it. Answers how long that held up the page at most. */
async function use(page: Page, count: number) {
  await answerWith(page, count)
  await page.evaluate(() => (globalThis.longestHold = 0))
  await page.locator('nav a[href="/medical-exams"]').click()
  await page.locator('main article').first().waitFor()
  const seenAgain = page.waitForResponse(LIST)
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')))
  await seenAgain
  await page.waitForTimeout(300)
  await page.locator('main [type=search]').press('w')
  await page.waitForTimeout(300)
  const hold = await page.evaluate(() => globalThis.longestHold)
  await page.goBack()
  await page.waitForTimeout(300)
  return hold
}

/** Whether a register with the records of years can be used like a small one. */
export async function measureLongRegister(
  application: StartedApplication,
  browser: Browser,
): Promise<Measure[]> {
  const page = await openSignIn(browser, application.address)
  await signIn(page, application.password)
  await page.waitForURL('**/dashboard')
  await page.evaluate(() => {
    let last = performance.now()
    setInterval(() => {
      const now = performance.now()
      globalThis.longestHold = Math.max(globalThis.longestHold, now - last)
      last = now
    })
  })
  // The first time is slower, until the page's code is there.
  await use(page, 50)
  const short = []
  const long = []
  for (let round = 0; round < ROUNDS; round += 1) {
    short.push(await use(page, 50))
    long.push(await use(page, 7500))
  }
  await page.context().close()

  const few = usual(short)
  return [
    { what: 'the longest that a register of 50 records holds up its page', ...few, unit: 'ms' },
    {
      what: 'the same with 7,500',
      ...usual(long),
      unit: 'ms',
      budget: 5 * few.measured,
      cause: 'opening it, searching in it or seeing it again does too much for each record',
    },
  ]
}
