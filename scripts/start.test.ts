/*
 * Runs `scripts/start.mjs` as a process of its own and talks to it over HTTP, to see what it
 * prints, when it refuses to start, and whether answered writes outlive a SIGKILL. Both tests
 * share one data folder, so the second goes on with the records that the first left. Processes
 * that still run are kept in a set, and are killed before the folder is removed.
 */
import { type ChildProcess, spawn } from 'node:child_process'
import { once } from 'node:events'
import { mkdtemp, readFile, rm } from 'node:fs/promises'
import { createServer } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { freePort } from '../tests/freePort.ts'

let folder: string
const running = new Set<ChildProcess>()

beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'start-'))
})
afterAll(async () => {
  for (const process of running) process.kill('SIGKILL')
  await rm(folder, { recursive: true })
})

/** Runs `npm start` until it has said where it is, or why it is nowhere. */
async function start(port: number) {
  const env = { ...process.env, PORT: String(port), DATA_DIR: folder }
  const application = spawn(process.execPath, ['scripts/start.mjs'], { env, stdio: 'pipe' })
  running.add(application)
  // Leaves the set by itself once the process has exited, so that the cleanup kills only what is
  // left over.
  const ended = once(application, 'exit').finally(() => running.delete(application))
  let said = ''
  const ready = new Promise<void>((resolve) => {
    application.stdout.on('data', (text: Buffer) => {
      said += text.toString()
      if (said.includes('password')) resolve()
    })
    application.stderr.on('data', (text: Buffer) => (said += text.toString()))
  })
  // A start that fails never gets as far as the password, so its exit ends the wait instead.
  await Promise.race([ready, ended])
  return {
    said,
    address: `http://127.0.0.1:${port}`,
    end: (signal: NodeJS.Signals) => application.kill(signal) && ended,
  }
}

/**
 * Creates an account with the service key that the installation keeps in its data folder. Gives
 * 'opened' or the backend's error code, and rejects when no answer arrives.
 */
async function open(address: string, email: string): Promise<string> {
  const { serviceKey } = JSON.parse(await readFile(join(folder, 'installation.json'), 'utf8'))
  const headers = { apikey: serviceKey }
  const body = JSON.stringify({ email })
  const response = await fetch(`${address}/auth/v1/admin/users`, { method: 'POST', headers, body })
  return ((await response.json()) as { error_code?: string }).error_code ?? 'opened'
}

test('says where it is and who can sign in, and why a second one does not start', async () => {
  const port = await freePort()
  const first = await start(port)
  expect(first.said).toContain(first.address)
  const [, password] = /password: (.+)/.exec(first.said)!
  const body = JSON.stringify({ email: /\S+@\S+/.exec(first.said)![0], password })
  const signIn = await fetch(`${first.address}/auth/v1/token?grant_type=password`, {
    method: 'POST',
    headers: { apikey: 'sb_publishable_x' },
    body,
  })
  expect(signIn.status).toBe(200)

  // The port is another one but the data folder is the same, so the refusal can only be about the
  // folder.
  const second = await start(await freePort())
  expect(second.said).toMatch(/^.+ is in use by process \d+\. .+\n$/)
  await first.end('SIGTERM')

  // The first has ended by now and the folder is free again, so here only the port stands in the
  // way.
  const blocked = createServer().listen(port, '127.0.0.1')
  await once(blocked, 'listening')
  expect((await start(port)).said).toMatch(/^Port \d+ .+ cannot be used .+\n$/)
  blocked.close()
}, 300_000)

test('keeps every answered write when it is killed while people write', async () => {
  const answered: string[] = []
  const port = await freePort()
  for (let round = 0; round < 3; round += 1) {
    const { address, end } = await start(port)
    const killed = new AbortController()
    // Each writer waits for its answer before it writes again, and notes an address only then.
    // Requests that the kill cuts off are not noted, since nothing was promised for them.
    const writers = Array.from({ length: 8 }, async (_, writer) => {
      for (let count = 0; !killed.signal.aborted; count += 1) {
        const email = `person${round}-${writer}-${count}@site.example`
        await open(address, email).then(
          () => answered.push(email),
          () => {},
        )
      }
    })
    // At any moment, once they are well under way.
    await expect.poll(() => answered.length, { timeout: 120_000 }).toBeGreaterThan(10 * (round + 1))
    // Up to 300 ms more, so that each round cuts the writes off at a different point.
    await new Promise((resolve) => setTimeout(resolve, Math.random() * 300))
    await end('SIGKILL')
    killed.abort()
    await Promise.all(writers)
  }
  const { address, end } = await start(port)
  // An account that survived is refused as a duplicate; 'opened' would mean that an answered write
  // was lost. The address stands in the pair so that a failure names it.
  for (const email of answered) expect([email, await open(address, email)]).toEqual([email, 'email_exists'])
  await end('SIGTERM')
}, 300_000)
