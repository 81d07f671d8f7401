/*
 * Times one database function twice, first over HTTP with a signed-in person's token, then
 * directly on the records in the application's data folder, and reports both with their ratio. The
 * answer fetched over HTTP is kept, and the direct timing starts only once the database alone has
 * given the same one.
 */
import { join } from 'node:path'
import type { StartedApplication } from '../tests/startApplication'
import { openDatabase } from '../local/postgres/database'
import { type Measure, usual } from './measure'

const FUNCTION = 'whoami_norva_site_safety_portal'

/** The usual time of something, once it has run often enough for the engine to have made it quick. */
async function timeOf(work: () => Promise<unknown>) {
  const times = []
  for (let round = 0; round < 3000; round += 1) {
    const started = performance.now()
    await work()
    times.push(performance.now() - started)
  }
  // Drops the first 2,000 of 3,000 rounds, so the median and its spread come from the last 1,000.
  return usual(times.slice(2000))
}

/**
 * Without a token the key itself is the bearer, as when signing in.
 */
async function post(url: string, body: object, token = 'sb_publishable_bench') {
  const headers = {
    apikey: 'sb_publishable_bench',
    authorization: `Bearer ${token}`,
    'content-type': 'application/json',
  }
  const response = await fetch(url, { method: 'POST', headers, body: JSON.stringify(body) })
  if (!response.ok) throw new Error(await response.text())
  return response.json()
}

/** One function as the application calls it, and the same in the database alone. Ends the application. */
export async function measureFunctionCall(application: StartedApplication): Promise<Measure[]> {
  const { address, dataFolder, password, stop } = application
  const person = { email: 'portal@demo.example', password }
  const { access_token, user } = await post(`${address}/auth/v1/token?grant_type=password`, person)
  const call = () => post(`${address}/rest/v1/rpc/${FUNCTION}`, {}, access_token)
  const answer = await call()
  const whole = await timeOf(call)
  // Every call over HTTP has to be done by now, as the folder's records are opened directly next.
  await stop()

  const { postgres } = await openDatabase(join(dataFolder, 'records'))
  const claims = JSON.stringify({ sub: user.id })
  // With false the claims last for the session, not one transaction, so each later query still has
  // them.
  await postgres.query(`select set_config('request.jwt.claims', $1, false)`, [claims])
  await postgres.exec('set role authenticated')
  const ask = () => postgres.query<{ answer: unknown }>(`select ${FUNCTION}() as answer`)
  const { rows } = await ask()
  // Compares JSON text, so the order of keys counts too. An empty answer fails even if both agree.
  if (!answer || JSON.stringify(rows[0]?.answer) !== JSON.stringify(answer)) {
    throw new Error(`${FUNCTION} answers something else in the database alone.`)
  }
  const direct = await timeOf(ask)
  await postgres.close()
  return [
    { what: 'a function call through the whole way', ...whole, unit: 'ms' },
    { what: 'the same in the database alone', ...direct, unit: 'ms' },
    { what: 'the whole way against the database', measured: whole.measured / direct.measured, unit: 'times' },
  ]
}
