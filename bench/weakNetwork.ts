import type { Browser } from 'playwright-core'
import type { StartedApplication } from '../tests/startApplication'
import { openSignIn, signIn } from './device'
import { type Measure, usual } from './measure'

const ROUNDS = 5

/** Signs in as soon as the form is there, and opens the permits as soon as the dashboard is, so nothing is there before. */
async function firstMinutes(browser: Browser, { address, password }: StartedApplication, locale: string) {
  const page = await openSignIn(browser, address, { locale, network: 'weak' })
  const signedIn = performance.now()
  await signIn(page, password)
  // The list's title counts what stands in it.
  await page.getByRole('heading', { name: /\(\d+\)$/ }).waitFor()
  const pressed = performance.now()
  await page.locator('nav a[href="/permits"]').click()
  // This looks at each frame, and `waitFor` only twice a second.
  await page.waitForFunction(() => document.querySelector('main [id^="permit-"]'))
  const listed = performance.now()
  await page.context().close()
  return { attention: pressed - signedIn, permits: listed - pressed }
}

/** How long people wait where the network is weak, on a device that has never seen the application. */
export async function measureWeakNetwork(
  application: StartedApplication,
  browser: Browser,
): Promise<Measure[]> {
  const rounds = []
  for (let round = 0; round < ROUNDS; round += 1) {
    rounds.push(
      await firstMinutes(browser, application, 'en'),
      await firstMinutes(browser, application, 'ar'),
    )
  }
  return [
    {
      what: 'from the sign-in to what needs attention, on a weak network',
      ...usual(rounds.map(({ attention }) => attention)),
      unit: 'ms',
      budget: 4000,
    },
    {
      what: 'from the press to the list of permits there',
      ...usual(rounds.map(({ permits }) => permits)),
      unit: 'ms',
      budget: 3000,
    },
  ]
}
