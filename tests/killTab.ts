import type { BrowserContext, Page } from 'playwright-core'

/** Ends the tab's process, as a phone does that runs out of memory: nothing in the page can finish or tidy up. */
export async function kill(page: Page) {
  const context = page.context()
  await Promise.all(context.pages().map((tab) => tab.waitForFunction(() => navigator.onLine)))
  const session = await context.newCDPSession(page)
  session.send('Page.crash').catch(() => {})
}

/** Kills the tab that first asks for `address`: before the server hears of it, or after it has done it. */
export const killAtRequest = (address: string, isTaken: boolean) => async (context: BrowserContext) => {
  let isKilling = false
  await context.route(address, async (route) => {
    if (isKilling) return route.continue()
    isKilling = true
    if (isTaken) await route.fetch()
    await kill(route.request().frame().page())
  })
}
