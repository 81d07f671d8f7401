import type { Browser, Page } from 'playwright-core'

declare global {
  /** When the sign-in form could be used, in milliseconds after the page was asked for. */
  var usableAfter: number | undefined
}

/** In bytes a second and milliseconds. */
const NETWORKS = {
  /** What the browser's own tools call "Slow 3G". */
  slow: { downloadThroughput: 50_000, uploadThroughput: 50_000, latency: 2000 },
  /** A phone between two halls. */
  weak: { downloadThroughput: 50_000, uploadThroughput: 50_000, latency: 600 },
}

interface Device {
  locale?: string
  network?: keyof typeof NETWORKS
}

/** Opens the sign-in page on a device that has never seen it, and waits until the form can be used. */
export async function openSignIn(browser: Browser, address: string, { locale = 'en', network }: Device = {}) {
  const context = await browser.newContext({ locale, baseURL: address })
  const page = await context.newPage()
  await page.addInitScript({ path: 'bench/watchForm.js' })
  if (network) {
    const tools = await context.newCDPSession(page)
    await tools.send('Network.emulateNetworkConditions', { offline: false, ...NETWORKS[network] })
  }
  await page.goto('/login', { waitUntil: 'commit' })
  await page.waitForFunction(() => globalThis.usableAfter)
  return page
}

export const usableAfter = (page: Page) => page.evaluate(() => globalThis.usableAfter!)

export async function signIn(page: Page, password: string) {
  await page.locator('[name=email]').fill('owner@demo.example')
  await page.locator('[name=password]').fill(password)
  await page.locator('[type=submit]').click()
}
