import { mkdtemp, rm } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import type { Browser } from 'playwright-core'
import { build } from 'vite'
import { startApplication } from '../tests/startApplication'
import { openSignIn, usableAfter } from './device'
import { type Measure, usual } from './measure'

/** A page of the same framework with nothing but the form, built and served as the application is. */
async function startEmptyPage() {
  const built = await mkdtemp(join(tmpdir(), 'empty-page-'))
  process.env.NODE_ENV = 'production'
  await build({
    root: 'bench/emptyPage',
    configFile: 'vite.config.ts',
    logLevel: 'warn',
    build: { outDir: built, emptyOutDir: true },
  })
  const { address, end } = await startApplication(['bench/emptyPage/serve.mjs', built])
  return { address, end: () => end().then(() => rm(built, { recursive: true })) }
}

async function timeToForm(browser: Browser, address: string, isSlow: boolean) {
  const page = await openSignIn(browser, address, isSlow ? { network: 'slow' } : {})
  const time = await usableAfter(page)
  await page.context().close()
  return time
}

const repeated = (rounds: number) => Array.from({ length: rounds })

/** How long people wait for the sign-in form, next to the least that any page of the framework takes. */
export async function measureOpening(application: { address: string }, browser: Browser): Promise<Measure[]> {
  const empty = await startEmptyPage()
  const both = async (isSlow: boolean) => {
    const form = await timeToForm(browser, application.address, isSlow)
    return { form, page: await timeToForm(browser, empty.address, isSlow) }
  }
  try {
    await both(false) // The servers compress at the first request.
    // What waits for the network leaves the machine idle, so these can go on at the same time.
    const slow = await Promise.all(repeated(6).map(() => both(true)))
    const fast = []
    for (const _ of repeated(25)) fast.push(await both(false))
    return [...compare('on a slow network', slow), ...compare('on this machine', fast)]
  } finally {
    await empty.end()
  }
}

function compare(where: string, rounds: { form: number; page: number }[]): Measure[] {
  const form = usual(rounds.map((round) => round.form))
  const page = usual(rounds.map((round) => round.page))
  const { varies } = usual(rounds.map((round) => round.form / round.page))
  return [
    { what: `time to the sign-in form ${where}`, ...form, unit: 'ms' },
    { what: `time to an empty page ${where}`, ...page, unit: 'ms' },
    {
      what: 'the form against the empty page',
      measured: form.measured / page.measured,
      varies,
      unit: 'times',
      budget: 2,
    },
  ]
}
