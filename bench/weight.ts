/*
 * Measures how much script a browser loads in each language and sets the results against budgets.
 * For each language one browser context opens the sign-in form, signs in and visits the pages
 * behind it, noting at each step which scripts are there. A page counts only with what earlier
 * steps had not loaded, so the sign-in must come before the visits. The figures of the languages
 * are then merged, by the larger one or by joining names without duplicates.
 */
import { statSync } from 'node:fs'
import { relative } from 'node:path'
import type { Browser, Page } from 'playwright-core'
import type { StartedApplication } from '../tests/startApplication'
import { documentPackages, type Script, scriptsOf, textsIn } from './contents'
import { openSignIn, signIn, usableAfter } from './device'
import type { Measure } from './measure'
import { addressesOfPages, visit, without } from './visits'

const LANGUAGES = ['en', 'ar']

const sizeOf = (scripts: Script[]) => scripts.reduce((sum, { size }) => sum + size, 0)

/** Each page behind the sign-in, with what it adds to what is there already: the first with the frame around it. */
async function visitPages(page: Page, application: StartedApplication, known: Script[], language: string) {
  const context = page.context()
  const addresses = (await addressesOfPages(application)).values()
  // This visit has to end before the tabs start, because what it needed is taken off what they
  // add. If a later page needs 60 KiB, of which 45 came with the sign-in or this page, it adds 15.
  const first = await visit(context, addresses.next().value!, language)
  const visits = [{ ...first, added: sizeOf(without(first.needed, known)) }]
  // Several tabs share the way through the pages.
  const tabs = Array.from({ length: 6 }, async () => {
    // The tabs draw from one iterator, and taking an address involves no waiting, so no two tabs
    // get the same one. A tab with light pages simply visits more.
    for (const address of addresses) {
      const visited = await visit(context, address, language)
      visits.push({ ...visited, added: sizeOf(without(visited.needed, [...known, ...first.needed])) })
    }
  })
  await Promise.all(tabs)
  return visits
}

async function weigh(browser: Browser, application: StartedApplication, language: string) {
  const page = await openSignIn(browser, application.address, { locale: language })
  const time = await usableAfter(page)
  // The list is read when the network rests, so it also holds what came after the form was usable;
  // `beforeForm` leaves that out by its start time.
  await page.waitForLoadState('networkidle')
  const first = await scriptsOf(page)
  await signIn(page, application.password)
  await page.waitForURL('**/dashboard')
  const visits = await visitPages(page, application, first, language)
  await page.context().close()

  const all = [first, ...visits.flatMap(({ needed, later }) => [needed, later])].flat()
  // Finding none of the language's own texts would mean that texts are not recognised, and then 0
  // foreign ones would prove nothing.
  if (textsIn(language, all).length === 0) throw new Error(`No texts found for ${language}.`)
  return {
    beforeForm: sizeOf(first.filter(({ startTime }) => startTime < time)),
    heaviest: visits.toSorted((a, b) => b.added - a.added)[0]!,
    later: Math.max(...visits.map(({ later }) => sizeOf(later))),
    late: visits.flatMap((visited) => visited.late),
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
  // What is late in both languages reads the same, path and name, and so counts as one fetch.
  const late = new Set(weights.flatMap((weight) => weight.late))
  return [
    {
      what: 'script before the sign-in form',
      measured: Math.max(...weights.map(({ beforeForm }) => beforeForm)),
      unit: 'KiB',
      budget: 250,
    },
    {
      what: `script until the heaviest page can be used, ${heaviest.path}`,
      measured: heaviest.added,
      unit: 'KiB',
      budget: 50,
    },
    {
      what: 'script fetched when a page is there, for what may follow',
      measured: Math.max(...weights.map(({ later }) => later)),
      unit: 'KiB',
      budget: 175,
    },
    {
      what: 'texts and records fetched after the code of their page',
      measured: late.size,
      unit: 'fetches',
      budget: 0,
      cause: `name them in src/app/signedInPages.ts. ${[...late].join(', ')}`,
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
