import type { Browser, Page } from 'playwright-core'

declare global {
  /** When the sign-in form could be used, in milliseconds after the page was asked for. */
  var usableAfter: number | undefined
}

/** What the browser's own tools call "Slow 3G"; bytes a second and milliseconds. */
const SLOW_3G = { offline: false, downloadThroughput: 50_000, uploadThroughput: 50_000, latency: 2000 }

interface Device {
  locale?: string
  isSlow?: boolean
}

/** Opens the sign-in page on a device that has never seen it, and waits until the form can be used. */
export async function openSignIn(browser: Browser, address: string, { locale = 'en', isSlow }: Device = {}) {
  const context = await browser.newContext({ locale, baseURL: address })
  const page = await context.newPage()
  await page.addInitScript({ path: 'bench/watchForm.js' })
  if (isSlow) {
    const tools = await context.newCDPSession(page)
    await tools.send('Network.emulateNetworkConditions', SLOW_3G)
  }
  await page.goto('/login', { waitUntil: 'commit' })
  await page.waitForFunction(() => globalThis.usableAfter)
  return page
}

export const usableAfter = (page: Page) => page.evaluate(() => globalThis.usableAfter!)
