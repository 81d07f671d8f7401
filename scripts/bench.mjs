// Measures what the application costs whoever opens it, next to what it is compared with, in one run.
import { spawn } from 'node:child_process'
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { installBrowser, installPackages, root } from './ready.mjs'

installPackages()
const executablePath = installBrowser()
const { chromium } = await import('playwright-core')
const { build } = await import('vite')
const { PGlite } = await import('@electric-sql/pglite')
const { pgcrypto } = await import('@electric-sql/pglite/contrib/pgcrypto')

mkdirSync(join(root, 'dist'), { recursive: true })
const scratch = mkdtempSync(join(root, 'dist/bench-'))
process.once('exit', () => rmSync(scratch, { recursive: true, force: true }))
const password = crypto.randomUUID()
const FUNCTION = 'whoami_norva_site_safety_portal'

/** Starts a server and waits until it says where it is. */
async function start(name, args) {
  const port = 20_000 + Math.floor(Math.random() * 10_000)
  const env = { ...process.env, PORT: port, DATA_DIR: join(scratch, name), DEMO_PASSWORD: password }
  const server = spawn(process.execPath, args, { cwd: root, env, stdio: ['ignore', 'pipe', 'inherit'] })
  await new Promise((resolve) =>
    server.stdout.on('data', (said) => `${said}`.includes('password') && resolve()),
  )
  const end = () => new Promise((resolve) => server.once('exit', resolve) && server.kill())
  return { address: `http://127.0.0.1:${port}`, end }
}

/** A page of the same framework with nothing but one field, served by the same server. */
async function startEmptyPage() {
  const page = join(scratch, 'page')
  mkdirSync(page)
  writeFileSync(
    join(page, 'index.html'),
    '<!doctype html><div id="root"></div><script type="module" src="/main.js"></script>',
  )
  writeFileSync(
    join(page, 'main.js'),
    `import { createElement } from 'react'
     import { createRoot } from 'react-dom/client'
     createRoot(document.getElementById('root')).render(createElement('input', { name: 'email' }))`,
  )
  await build({ root: page, configFile: false, logLevel: 'warn', build: { outDir: join(page, 'built') } })
  const server = JSON.stringify(join(root, 'dist/local/server/main.js'))
  const script = `import(${server}).then(({ start }) => start(${JSON.stringify(root)}, ${JSON.stringify(join(page, 'built'))}))`
  return start('empty', ['-e', script])
}

const median = (values) => values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)]

const browser = await chromium.launch({ executablePath })

/** Opens the page on a device that has never seen it. */
async function visit(address) {
  const page = await (await browser.newContext()).newPage()
  await page.addInitScript(() => {
    new MutationObserver(() => {
      if (document.querySelector('[name=email]')) globalThis.usableAfter ??= performance.now()
    }).observe(document, { childList: true, subtree: true })
  })
  await page.goto(address)
  await page.locator('[name=email]').waitFor()
  return page
}

const usableAfter = (page) => page.evaluate(() => globalThis.usableAfter)

/** The compressed script that a page has loaded so far, in KiB. */
const scriptOf = (page) =>
  page.evaluate(() => {
    const scripts = performance.getEntriesByType('resource').filter(({ name }) => name.endsWith('.js'))
    return scripts.reduce((sum, { encodedBodySize }) => sum + encodedBodySize, 0) / 1024
  })

/** The usual time of something, once it has run often enough for the engine to have made it quick. */
async function timeOf(work) {
  const times = []
  for (let round = 0; round < 4000; round += 1) {
    const started = performance.now()
    await work()
    times.push(performance.now() - started)
  }
  return median(times.slice(3000))
}

const application = await start('application', ['scripts/start.mjs'])
const empty = await startEmptyPage()

const loads = { application: [], empty: [] }
for (let round = 0; round < 9; round += 1) {
  for (const [name, { address }] of Object.entries({ application, empty })) {
    const page = await visit(`${address}/login`)
    loads[name].push(await usableAfter(page))
    await page.context().close()
  }
}
const page = await visit(`${application.address}/login`)
const first = await scriptOf(page)
await page.locator('[name=email]').fill('owner@demo.example')
await page.locator('[name=password]').fill(password)
await page.locator('[type=submit]').click()
await page.waitForURL('**/dashboard')
await page.waitForLoadState('networkidle')
const further = (await scriptOf(page)) - first
await browser.close()
await empty.end()

const post = async (path, body, token) => {
  const headers = { authorization: `Bearer ${token}`, 'content-type': 'application/json' }
  const response = await fetch(application.address + path, {
    method: 'POST',
    headers,
    body: JSON.stringify(body),
  })
  return response.json()
}
const signIn = { email: 'owner@demo.example', password }
const { access_token, user } = await post(
  '/auth/v1/token?grant_type=password',
  signIn,
  'sb_publishable_bench',
)
const whole = await timeOf(() => post(`/rest/v1/rpc/${FUNCTION}`, {}, access_token))
await application.end()

const database = await PGlite.create({
  dataDir: join(scratch, 'application/records'),
  extensions: { pgcrypto },
})
await database.query(`select set_config('request.jwt.claims', $1, false)`, [JSON.stringify({ sub: user.id })])
await database.exec('set role authenticated')
const direct = await timeOf(() => database.query(`select ${FUNCTION}()`))
await database.close()

const ratio = median(loads.application) / median(loads.empty)
const measures = [
  { what: 'script before the sign-in form', measured: first, unit: 'KiB', budget: 250 },
  { what: 'script of the first page behind it', measured: further, unit: 'KiB', budget: 50 },
  { what: 'time to the sign-in form', measured: median(loads.application), unit: 'ms' },
  { what: 'compared with an empty page', measured: ratio, unit: 'times', budget: 2 },
  { what: 'a function through the whole way', measured: whole, unit: 'ms' },
  { what: 'compared with the database alone', measured: whole / direct, unit: 'times' },
]
const isKept = ({ measured, budget = Infinity }) => measured <= budget
console.table(
  measures.map((measure) => ({
    ...measure,
    measured: Number(measure.measured.toFixed(1)),
    kept: measure.budget ? isKept(measure) : undefined,
  })),
)
process.exit(measures.every(isKept) ? 0 : 1)
