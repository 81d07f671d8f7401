import axe from 'axe-core'
import { chromium, type Browser, type BrowserContextOptions, type Locator, type Page } from 'playwright-core'
import { afterAll, beforeAll, expect } from 'vitest'
import arabic from '@/locales/ar'
import english from '@/locales/en'
import type { LanguageCode } from '@/core/translations'
import { application } from './application'

export const TEXTS = { en: english, ar: arabic }

export const PHONE = { width: 360, height: 740 }
export const DESK = { width: 1400, height: 900 }

const PNG = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
)
/** What a camera would give. */
export const photo = (name: string) => ({ name, mimeType: 'image/png', buffer: PNG })

let browser: Browser

beforeAll(async () => {
  browser = await chromium.launch({
    executablePath: process.env.CHROMIUM_PATH ?? '/usr/bin/chromium',
    args: ['--disable-background-networking', '--disable-component-update', '--disable-sync'],
  })
})

afterAll(() => browser.close())

interface Visit extends BrowserContextOptions {
  language?: LanguageCode
  theme?: 'light' | 'dark'
}

/** A person with a device of their own, at a path of the application. */
export async function visit(
  path: string,
  { language = 'en', theme = 'dark', ...device }: Visit = {},
): Promise<Page> {
  const context = await browser.newContext({
    viewport: DESK,
    baseURL: application.address,
    // A device on site shows the site's time.
    timezoneId: 'Africa/Cairo',
    ...device,
  })
  await context.addInitScript(
    ([chosenLanguage, chosenTheme]) => {
      localStorage.norva_site_safety_language ??= chosenLanguage
      localStorage.norva_site_safety_theme ??= chosenTheme
    },
    [language, theme] as const,
  )
  // Only what fails waits so long; a busy machine may need it.
  context.setDefaultTimeout(60_000)
  const page = await context.newPage()
  await page.goto(path)
  return page
}

/** Fills the sign-in form that the page shows; `person` is the part of the address before "@demo.example". */
export async function signIn(page: Page, person: string, password = application.password) {
  const { login } = TEXTS[(await page.locator('html').getAttribute('lang')) as LanguageCode].auth
  await page.locator('[name=email]').fill(person.includes('@') ? person : `${person}@demo.example`)
  await page.locator('[name=password]').fill(password)
  await page.getByRole('main').getByRole('button', { name: login.submitAction, exact: true }).click()
}

/** Opens the user menu and presses what it offers by this name. */
export async function choose(page: Page, action: string) {
  const { shell } = TEXTS[(await page.locator('html').getAttribute('lang')) as LanguageCode]
  await page.getByRole('button', { name: shell.openUserMenu }).click()
  await page.getByRole('button', { name: action }).click()
}

/** Draws a signature, also where the pad still moves. */
export const drawOn = (pad: Locator) =>
  pad.dragTo(pad, { sourcePosition: { x: 30, y: 30 }, targetPosition: { x: 150, y: 90 } })

/** The palette's quietest pairs of text and surface lie at 4.3; what is paler is hard to read in the sun. */
const LOWEST_CONTRAST = 4.3

/** What fades in is paler on its way. What turns for ever, or moves with scrolling, has no end to wait for. */
const comeToRest = (page: Page) =>
  page.evaluate(async () => {
    const ending = document
      .getAnimations()
      .filter(
        ({ effect, timeline }) =>
          timeline === document.timeline && effect?.getComputedTiming().endTime !== Infinity,
      )
    await Promise.allSettled(ending.map(({ finished }) => finished))
  })

/** Rules that the page breaks badly enough to shut somebody out. */
async function obstaclesOn(page: Page, contrast: number) {
  await comeToRest(page)
  await page.evaluate(axe.source)
  const { violations } = await page.evaluate(() => (globalThis as unknown as { axe: typeof axe }).axe.run())
  return violations
    .filter(({ impact }) => impact === 'serious' || impact === 'critical')
    .flatMap(({ id, nodes }) => nodes.map((node) => ({ id, node })))
    .filter(({ id, node }) => id !== 'color-contrast' || !(node.any[0]?.data?.contrastRatio >= contrast))
    .map(({ id, node }) => `${id}: ${node.html} ${node.failureSummary}`)
}

/** Fails when the page shuts somebody out, or is wider than its window, also once all of it has arrived. */
export async function expectUsable(page: Page, contrast = LOWEST_CONTRAST) {
  const findBeyond = () => page.evaluate(() => document.documentElement.scrollWidth - innerWidth)
  await expect.poll(findBeyond).toBeLessThanOrEqual(0)
  await expect.poll(() => obstaclesOn(page, contrast)).toEqual([])
}
