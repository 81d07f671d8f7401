import { statSync } from 'node:fs'
import { relative } from 'node:path'
import type { Browser, Page } from 'playwright-core'
import { SIGNED_IN_PAGES } from '../src/app/signedInPages'
import type { StartedApplication } from '../tests/startApplication'
import { documentPackages, type Script, scriptsOf, textsIn } from './contents'
import { openSignIn, usableAfter } from './device'
import type { Measure } from './measure'

const LANGUAGES = ['en', 'ar']

const sizeOf = (scripts: Script[]) => scripts.reduce((sum, { size }) => sum + size, 0)

async function signIn(page: Page, password: string) {
  await page.locator('[name=email]').fill('owner@demo.example')
  await page.locator('[name=password]').fill(password)
  await page.locator('[type=submit]').click()
  await page.waitForURL('**/dashboard')
}

/** Opens a page on which nothing is done yet. One about a record loads as much for a record that is not there. */
async function open(page: Page, path: string) {
  await page.goto(path.replaceAll(/:\w+/g, '0'))
  return { path, scripts: await scriptsOf(page) }
}

/** What each page behind the sign-in adds to what is there already, the first with the frame around it. */
async function visitPages(page: Page, known: Script[]) {
  const first = await open(page, '/dashboard')
  const visits: (typeof first)[] = []
  const paths = Object.keys(SIGNED_IN_PAGES).values()
  // Several tabs share the way through the pages.
  const tabs = await Promise.all(Array.from({ length: 6 }, () => page.context().newPage()))
  await Promise.all(
    tabs.map(async (tab) => {
      for (const path of paths) visits.push(await open(tab, path))
    }),
  )
  const added = ({ path, scripts }: typeof first, before: Script[]) => {
    const files = new Set(before.map(({ file }) => file))
    return { path, scripts, added: sizeOf(scripts.filter(({ file }) => !files.has(file))) }
  }
  return [added(first, known), ...visits.map((visit) => added(visit, [...known, ...first.scripts]))]
}

async function weigh(browser: Browser, { address, password }: StartedApplication, language: string) {
  const page = await openSignIn(browser, address, { locale: language })
  const time = await usableAfter(page)
  const first = await scriptsOf(page)
  await signIn(page, password)
  const visits = await visitPages(page, first)
  await page.context().close()

  const all = [first, ...visits.map(({ scripts }) => scripts)].flat()
  if (textsIn(language, all).length === 0) throw new Error(`No texts found for ${language}.`)
  return {
    beforeForm: sizeOf(first.filter(({ startTime }) => startTime < time)),
    heaviest: visits.toSorted((a, b) => b.added - a.added)[0]!,
    foreignTexts: LANGUAGES.filter((other) => other !== language).flatMap((other) => textsIn(other, all)),
    documentPackages: documentPackages(all),
  }
}

/** What a browser loads, in each language. */
export async function measureWeight(application: StartedApplication, browser: Browser): Promise<Measure[]> {
  const weights = await Promise.all(LANGUAGES.map((language) => weigh(browser, application, language)))
  const { heaviest } = weights.toSorted((a, b) => b.heaviest.added - a.heaviest.added)[0]!
  const foreignTexts = [...new Set(weights.flatMap((weight) => weight.foreignTexts))]
  const packages = new Set(weights.flatMap((weight) => weight.documentPackages))
  return [
    {
      what: 'script before the sign-in form',
      measured: Math.max(...weights.map(({ beforeForm }) => beforeForm)),
      unit: 'KiB',
      budget: 250,
    },
    {
      what: `script of the heaviest page, ${heaviest.path}`,
      measured: heaviest.added,
      unit: 'KiB',
      budget: 50,
    },
    {
      what: 'texts of a language not in use',
      measured: foreignTexts.reduce((sum, file) => sum + statSync(file).size, 0) / 1024,
      unit: 'KiB',
      // For the sentences that must be there when nothing else can be fetched.
      budget: 1,
      cause: foreignTexts.map((file) => relative('.', file)).join(', '),
    },
    {
      what: 'libraries for documents before one is made',
      measured: packages.size,
      unit: 'packages',
      budget: 0,
      cause: [...packages].join(', '),
    },
  ]
}
