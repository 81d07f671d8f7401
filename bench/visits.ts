import { createClient } from '@supabase/supabase-js'
import { parse } from 'node:path'
import { setTimeout as wait } from 'node:timers/promises'
import type { BrowserContext, Page } from 'playwright-core'
import ws from 'ws'
import { SIGNED_IN_PAGES } from '../src/app/signedInPages'
import type { StartedApplication } from '../tests/startApplication'
import { type Script, scriptsOf, textsIn } from './contents'

declare global {
  /** Lets the page do what it kept for an idle moment. */
  var goOn: () => void
}

/** Where the record in a page's address comes from. */
const RECORDS = {
  taskId: 'safety_tasks',
  assetId: 'safety_equipment',
  methodStatementId: 'safety_method_statements',
  riskAssessmentId: 'safety_risk_assessments',
  referenceId: 'safety_requirements',
}

/** The address of every signed-in page. One about a record speaks of one that is there. */
export async function addressesOfPages({ address, password }: StartedApplication) {
  const device = createClient(address, 'sb_publishable_bench', { realtime: { transport: ws as never } })
  const { error } = await device.auth.signInWithPassword({ email: 'owner@demo.example', password })
  if (error) throw error
  const ids: Record<string, string> = {}
  for (const [name, table] of Object.entries(RECORDS)) {
    const { data } = await device.from(table).select('id').limit(1).single()
    ids[name] = data!.id
  }
  // Pages that are fetched as one file weigh the same.
  const paths = new Map(Object.entries(SIGNED_IN_PAGES).map(([path, { load }]) => [String(load), path]))
  return [...paths.values()].map((path) => ({
    path,
    address: path.replaceAll(/:(\w+)/g, (_, name) => ids[name] ?? '0'),
  }))
}

/** Answers how to wait until the page has asked for nothing for a moment. */
function watchNetwork(page: Page) {
  const seen = { waiting: 0, at: performance.now() }
  const count = (by: number) => () => {
    seen.waiting += by
    seen.at = performance.now()
  }
  page.on('request', count(1)).on('requestfinished', count(-1)).on('requestfailed', count(-1))
  return async () => {
    // What was asked long ago says nothing of what follows now.
    seen.at = performance.now()
    while (seen.waiting > 0 || performance.now() - seen.at < 500) await wait(50)
  }
}

/** Of every page, and fetched with the frame. */
const ALWAYS = ['auth', 'common', 'first', 'pageLoad', 'shell']

/** What a page shows or asks without having said so, which is fetched only when its code is there. */
function unnamed(path: string, language: string, needed: Script[], questions: string[]) {
  const { texts = [], asks = {} } = SIGNED_IN_PAGES[path]!
  const named: string[] = [...ALWAYS, ...texts]
  const shown = textsIn(language, needed).map((file) => parse(file).name)
  const timesAsked = (name: string) => questions.filter((question) => question.endsWith(`/${name}`)).length
  return [
    ...shown.filter((name) => !named.includes(name)),
    // It was asked ahead with other arguments than the page asks with.
    ...Object.keys(asks).filter((name) => timesAsked(name) > 1),
  ].map((name) => `${path}: ${name}`)
}

/** Opens a page in a tab of its own: first what it needs until it can be used, then what it fetches when it is there. */
export async function visit(
  context: BrowserContext,
  { path, address }: { path: string; address: string },
  language: string,
) {
  const page = await context.newPage()
  await page.addInitScript({ path: 'bench/holdBack.js' })
  const questions: string[] = []
  page.on('request', (request) => questions.push(new URL(request.url()).pathname))
  const quiet = watchNetwork(page)
  await page.goto(address)
  await page.locator('main :is(h1, h2)').first().waitFor()
  await quiet()
  const needed = await scriptsOf(page)
  const late = unnamed(path, language, needed, questions)
  await page.evaluate(() => globalThis.goOn())
  await quiet()
  const all = await scriptsOf(page)
  await page.close()
  return { path, needed, later: without(all, needed), late }
}

export function without(scripts: Script[], known: Script[]) {
  const files = new Set(known.map(({ file }) => file))
  return scripts.filter(({ file }) => !files.has(file))
}
